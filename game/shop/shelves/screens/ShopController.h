#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/ui/effects/ScaleableObject.h"
#include "game/ui/shell/StandardMenuPage.h"

namespace engine {
class Button;
class ScrollView;
} // namespace engine

/// Lessons hold the numbers.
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

/// Marks a child of the shop's list, and grows into place when the player turns to the shop. The list closes its gaps
/// by itself.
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
    /// The page has settled, so that a lesson can point at things.
    static bool ShopReady() { return Available() && Instance()->shopReady; }
    /// The player is looking at it.
    static bool IsShown();

    /// Turns to the shop and scrolls there. Does nothing outside the menu.
    static void Open(ShopSectionType section);
    /// Leads to the pass's card and presses its button.
    static void BuyVipModePurchse();
    engine::Ref<engine::Button> vipIAPButton;

    /// A section that isn't there yet is waited for, a few seconds.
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
