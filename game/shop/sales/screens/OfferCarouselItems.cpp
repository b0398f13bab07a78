/*
 * Builds three kinds of carousel items and keeps the two feature items in step with their
 * features. A feature calls its static method, which stores the tap callback and then adds or
 * removes its one item. Sale items get their sale through `Initialize` instead, and a tap on one
 * requests that sale's popup.
 */
#include "game/shop/sales/screens/OfferCarouselItems.h"

#include "game/core/time/Calendar.h"
#include "game/shop/sales/screens/OfferCarousel.h"
#include "game/shop/sales/screens/PurchaseSaleButton.h"
#include "game/shop/sales/screens/SaleOffers.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<SaleOfferCarouselItem> registeredSaleOfferCarouselItem;
static const engine::Registered<BattlePassCarouselItem> registeredBattlePassCarouselItem;
static const engine::Registered<CinemaOfferCarouselItem> registeredCinemaOfferCarouselItem;

// Does nothing if the carousel is missing or the item is already in the wanted state, so features
// may call this repeatedly. `item` isn't reset here: the check relies on the reference testing
// false once its object is destroyed.
template <class Item> static void KeepInCarousel(engine::Ref<Item>& item, bool show, const char* layout) {
    if (!OfferCarousel::Available() || show == static_cast<bool>(item)) return;
    if (show) item = OfferCarousel::Instance()->AddOffer(layout).template GetComponent<Item>();
    else engine::Destroy(item->object);
    OfferCarousel::Instance()->SortChildrenByPriority();
}

void OfferCarouselItemBase::OnCreate() {
    GetComponent<NbButton>()->onClick.Subscribe(this, &OfferCarouselItemBase::OnClick);
}

void SaleOfferCarouselItem::Initialize(const CurrentSale& shown) {
    sale = shown;
    const Parts parts(*object);
    if (const auto icon = PurchaseSaleButton::Graphic(sale.item, "_Icon"); !icon.IsEmpty())
        parts.Picture("Picture", icon);
    auto& countdown = parts.Get<CountdownLabel>("Strip/Caption");
    countdown.write = [shown](double) { return shown.GetRemainingTimeString(); };
    countdown.CountTo(sale.End());
}

void SaleOfferCarouselItem::OnClick() { SaleOffers::ShowExistingSalePopup(sale); }

void BattlePassCarouselItem::ShowInCarousel(bool show, std::function<void()> onTap) {
    // Stored before `KeepInCarousel`, which may return early, so that an item already on show gets
    // the new callback too.
    open = std::move(onTap);
    KeepInCarousel(instance, show, "shop/PassCarouselItem");
}

void BattlePassCarouselItem::OnStart() {
    const auto count = [this] { Parts(*object).Get<CountdownLabel>("Strip/Caption").CountTo(Calendar::NextSeason()); };
    Calendar::onNewSeason.Subscribe(this, count);
    count();
}

void CinemaOfferCarouselItem::ShowInCarousel(bool show, std::function<void()> onTap) {
    open = std::move(onTap);
    KeepInCarousel(instance, show, "shop/CinemaCarouselItem");
}

void CinemaOfferCarouselItem::ShowWait(std::optional<engine::DateTime> nextShow) {
    if (!instance) return;
    const Parts strip(*instance->object, "Strip");
    if (nextShow) return strip.Get<CountdownLabel>("Caption").CountTo(*nextShow);
    // Stop the countdown first, or it could write over the text.
    strip.Get<CountdownLabel>("Caption").Stop();
    strip.Text("Caption", "txtWatchAdPrice");
}
