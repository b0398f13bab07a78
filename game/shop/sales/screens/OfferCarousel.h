#pragma once

#include "game/core/singletons/SceneSingleton.h"

struct CurrentSale;

/// Shows offers in one place on the home page, one at a time. The next one follows automatically, or when the player
/// taps the arrow.
class OfferCarousel : public SceneSingleton<OfferCarousel> {
public:
    /// After adding or removing an item, call `SortChildrenByPriority`.
    engine::SceneObject& AddOffer(const std::string& layout);
    void SortChildrenByPriority();
    /// Adds an item for each sale. The sale `onShortcut` is already shown outside the carousel. So the carousel doesn't
    /// start with it, skips it when items change automatically, and is hidden if it has nothing else.
    void DisplaySaleOffers(const std::vector<CurrentSale>& sales, const CurrentSale* onShortcut);

    void Describe(engine::Fields& f) override;
    void OnStart() override { SortChildrenByPriority(); }
    void OnUpdate() override;

private:
    static constexpr double secondsShown = 5;
    void ShowItem(std::size_t index);
    void Next() { ShowItem(shownItem + 1); }

    engine::Ref<engine::SceneObject> offerChild, nextButton, repeated;
    std::size_t shownItem = 0;
    double nextTurn = 0;
};
