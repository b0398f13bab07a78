/*
 * Shows one offer at a time and moves on after a while. `DisplaySaleOffers` rebuilds the sale
 * items, `SortChildrenByPriority` orders them and picks the first, and `OnUpdate` turns to the
 * next through `ShowItem`. The offer that is also on the shortcut is kept in `repeated` and passed
 * over by automatic turns.
 */
#include "game/shop/sales/screens/OfferCarousel.h"

#include "engine/scene/Layout.h"
#include "game/shop/sales/screens/OfferCarouselItems.h"
#include "game/ui/badges/NotifiableBase.h"

static const engine::Registered<OfferCarousel> registeredOfferCarousel;

void OfferCarousel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("offerChild", offerChild)("nextButton", nextButton);
    f.Method("Next", this, &OfferCarousel::Next);
}

engine::SceneObject& OfferCarousel::AddOffer(const std::string& layout) {
    return *engine::Instantiate(engine::Layout::Template(layout), offerChild.Get());
}

void OfferCarousel::SortChildrenByPriority() {
    auto items = offerChild->GetComponentsInChildren<OfferCarouselItemBase>(true);
    std::ranges::stable_sort(items, std::greater(), &OfferCarouselItemBase::GetPriority);
    // After this, an item's index in `items` is also its place among the children, which
    // `ShowItem` expects.
    for (int place = 0; const OfferCarouselItemBase* item : items) item->object->SetSiblingIndex(place++);

    // If the repeated offer is the only one, nothing is found and the whole carousel is hidden.
    const auto first = std::ranges::find_if(items, [&](const auto* item) { return item->object != repeated.Get(); });
    object->SetActive(first != items.end());
    nextButton->SetActive(items.size() > 1);
    if (first != items.end()) ShowItem(first - items.begin());
}

void OfferCarousel::ShowItem(std::size_t index) {
    const auto items = offerChild->Children();
    // Callers may pass an index past the end: with 3 items, 3 shows item 0. There must be at least
    // one item, or the remainder would divide by zero.
    shownItem = index % items.size();
    nextTurn = engine::Time::Real() + secondsShown;
    auto& newsOfOthers = *nextButton->GetComponent<NotifiableBase>();
    // Rebuilt on each turn, so that the button's badge covers exactly the items that are hidden
    // now.
    newsOfOthers.notifyOptions.clear();
    for (std::size_t i = 0; i < items.size(); ++i) {
        items[i]->SetActive(i == shownItem);
        const auto* news = items[i]->GetComponent<NotifiableBase>();
        if (i != shownItem && news != nullptr) newsOfOthers.Join(*news);
    }
    newsOfOthers.Refresh();
}

void OfferCarousel::OnUpdate() {
    const auto items = offerChild->Children();
    if (items.size() < 2 || engine::Time::Real() < nextTurn) return;
    const std::size_t next = shownItem + 1;
    // With 3 items, item 1 shown and the repeated one at 2, this passes 3, which wraps to 0. With
    // 2 items, the same one stays and its time restarts.
    ShowItem(items[next % items.size()] == repeated.Get() ? next + 1 : next);
}

void OfferCarousel::DisplaySaleOffers(const std::vector<CurrentSale>& sales, const CurrentSale* onShortcut) {
    for (const OfferCarouselItemBase* item : offerChild->GetComponentsInChildren<OfferCarouselItemBase>(true))
        if (item->CanRemove()) engine::Destroy(item->object);
    for (const CurrentSale& sale : sales) {
        engine::SceneObject& item = AddOffer("shop/SaleCarouselItem");
        item.GetComponent<SaleOfferCarouselItem>()->Initialize(sale);
        // Compares addresses, so `onShortcut` must point into `sales`; an equal copy wouldn't be
        // recognized.
        if (&sale == onShortcut) repeated = &item;
    }
    SortChildrenByPriority();
}
