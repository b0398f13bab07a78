#pragma once

#include "game/core/singletons/SceneSingleton.h"

struct CurrentSale;

/// One place on the home page's rail for all offers. It begins with the most important; then they take turns, by
/// themselves or by an arrow.
class OfferCarousel : public SceneSingleton<OfferCarousel> {
public:
    /// Whoever adds or removes an item sorts afterwards.
    engine::SceneObject& AddOffer(const std::string& layout);
    void SortChildrenByPriority();
    /// One for each sale. That on the shortcut beside it doesn't come first, and doesn't come alone.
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
