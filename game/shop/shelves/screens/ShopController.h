#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/ui/effects/ScaleableObject.h"
#include "game/ui/shell/StandardMenuPage.h"

namespace engine {
class Button;
class ScrollView;
} // namespace engine

/// Lessons refer to the sections by number.
enum class ShopSectionType {
    BigSale,
    DailyDeals,
    Chests,
    PremiumCurrency,
    FreemiumCurrency,
    NonConsumables,
    Vip,
    Exchange,
    DailyEmotes,
    AdCinema
};

/// Marks a section in the shop's list. It grows into place when the shop opens. Hidden sections leave no gap.
class ShopSection : public engine::Component {
public:
    using Needs = ScaleableObject;

    ShopSectionType shopSectionType{};

    void DisableSection() { object->SetActive(false); }
    void Describe(engine::Fields& f) override;
};

/// The shop's page: a list of sections, each of which fills itself.
class ShopController : public SceneSingleton<ShopController> {
public:
    /// Returns whether the page has had time to settle, so that a lesson can point at things.
    static bool ShopReady() { return Available() && Instance()->shopReady; }
    /// Returns whether the player is looking at the page.
    static bool IsShown();

    /// Opens the shop and scrolls to the section. Does nothing outside the menu.
    static void Open(ShopSectionType section);
    /// Scrolls to the pass and presses its button.
    static void BuyVipModePurchse();
    engine::Ref<engine::Button> vipIAPButton;

    /// Scrolls to a section. If the section doesn't exist yet, waits a few seconds for it.
    void ScrollToSection(ShopSectionType section, bool jump = false);
    void ScrollToTop();
    void SetInfos() const;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void GlideTo(ShopSectionType section) { ScrollToSection(section); }
    engine::Routine Scroll(ShopSectionType section, bool jump);
    ShopSection* FindSection(ShopSectionType section) const;
    float ScrollPositionOf(const ShopSection& section) const;

    engine::Ref<engine::ScrollView> list;
    engine::RoutineHandle scrolling;
    bool shopReady = false;
};
