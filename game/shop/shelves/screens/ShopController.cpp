#include "game/shop/shelves/screens/ShopController.h"

#include "engine/core/Log.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/progression/chests/screens/home/FreeChestTimer.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/shelves/screens/PurchaseButton.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<ShopController> registeredShopController;
static const engine::Registered<ShopSection> registeredShopSection;

namespace {
constexpr double shopSettleSeconds = 2, sectionPatienceSeconds = 5;
constexpr float sectionGlideSeconds = 0.5f;
const engine::PermanentSubscription sellsPassForChests(FreeChestTimer::OnPassRequested,
                                                       &ShopController::BuyVipModePurchse);
} // namespace

void ShopSection::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("shopSectionType", shopSectionType);
    f.Method("DisableSection", this, &ShopSection::DisableSection);
}

void ShopController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("list", list)("vipIAPButton", vipIAPButton);
    f.Method("ScrollTo", this, &ShopController::GlideTo);
}

void ShopController::OnStart() {
    CallLater(shopSettleSeconds, [this] { shopReady = true; });
    if (!StandardUIController::Available()) return;
    StandardUIController::Instance()->OnCurrencyRequested.Subscribe(this, [this](bool isGems) {
        ScrollToSection(isGems ? ShopSectionType::PremiumCurrency : ShopSectionType::FreemiumCurrency);
    });
    StandardUIController::Instance()->OnPageChanged.Subscribe(this, [this](StandardMenuPage page) {
        if (page != StandardMenuPage::Shop) return;
        if (!scrolling.IsRunning()) ScrollToTop();
        for (ShopSection* section : object->GetComponentsInChildren<ShopSection>())
            section->GetComponent<ScaleableObject>()->ScaleObject(true);
    });
}

bool ShopController::IsShown() {
    return StandardUIController::Available() &&
           StandardUIController::Instance()->CurrentPage() == StandardMenuPage::Shop;
}

void ShopController::Open(ShopSectionType section) {
    if (!Available()) return;
    StandardUIController::Instance()->ChangePage(StandardMenuPage::Shop);
    Instance()->ScrollToSection(section);
}

void ShopController::BuyVipModePurchse() {
    Open(ShopSectionType::Vip);
    if (Available() && Instance()->vipIAPButton) Instance()->vipIAPButton->onClick();
}

void ShopController::ScrollToSection(ShopSectionType section, bool jump) {
    scrolling.Stop();
    scrolling = StartRoutine(Scroll(section, jump));
}

void ShopController::ScrollToTop() {
    scrolling.Stop();
    list->SetVelocity({});
    list->SetNormalizedPosition(1, 1);
}

void ShopController::SetInfos() const {
    for (PurchaseButton* button : object->GetComponentsInChildren<PurchaseButton>()) button->SetInfo();
    DailyDeals::RefreshDeals(false);
}

ShopSection* ShopController::FindSection(ShopSectionType section) const {
    for (ShopSection* each : object->GetComponentsInChildren<ShopSection>())
        if (each->shopSectionType == section) return each;
    return nullptr;
}

float ShopController::ScrollPositionOf(const ShopSection& section) const {
    const engine::RectTransform &content = *list->content, &place = engine::RectTransform::Of(*section.object);
    const float top =
        content.ScreenToLocal(place.ScreenRect().Center()).y + (place.LocalRect().max.y - place.LocalRect().min.y) / 2;
    return std::clamp(1 - (content.LocalRect().max.y - top) / std::max(list->ScrollableLength().y, 1.0f), 0.0f, 1.0f);
}

engine::Routine ShopController::Scroll(ShopSectionType type, bool jump) {
    for (const double began = engine::Time::Real(); FindSection(type) == nullptr; co_await engine::NextFrame()) {
        if (engine::Time::Real() - began < sectionPatienceSeconds) continue;
        engine::Log::Warning("Failed to find section of type {}", engine::NameOf(type));
        co_return;
    }
    const engine::Ref<ShopSection> section = FindSection(type);
    const float from = ExtensionMethods::GetGlideStart(*list, ScrollPositionOf(*section), 1);
    list->SetVelocity({});
    // Recalculate the target in every frame, because sections may still be filling.
    for (float share = 0; share < 1 && section && !list->IsDragging(); co_await engine::NextFrame()) {
        share = jump ? 1 : std::min(share + engine::Time::UnscaledDelta() / sectionGlideSeconds, 1.0f);
        list->SetNormalizedPosition(1, std::lerp(from, ScrollPositionOf(*section), 1 - std::pow(1 - share, 3.0f)));
    }
}
