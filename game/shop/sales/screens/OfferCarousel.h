#pragma once

#include "game/core/singletons/SceneSingleton.h"

struct CurrentSale;

/// One place on the home page's rail for all offers: it shows the most important, and an arrow turns to the next.
class OfferCarousel : public SceneSingleton<OfferCarousel> {
public:
    /// Whoever adds or removes an item sorts afterwards.
    engine::SceneObject& AddOffer(const std::string& layout);
    void SortChildrenByPriority();
    /// One for each sale. That on the shortcut beside it doesn't come first, and doesn't come alone.
    void DisplaySaleOffers(const std::vector<CurrentSale>& sales, const CurrentSale* onShortcut);

    void Describe(engine::Fields& f) override;
    void OnStart() override { SortChildrenByPriority(); }

private:
    void ShowItem(std::size_t index);
    void Next() { ShowItem(shownItem + 1); }

    engine::Ref<engine::SceneObject> offerChild, nextButton, repeated;
    std::size_t shownItem = 0;
};
