/*
 * Answers the questions that the controller and the coloured objects ask of a loaded theme:
 * whether it is complete, which background fits the mode and the player's side, and which colour
 * an element gets. It holds no state besides the theme's own fields, and the queries don't change
 * them.
 */
#include "game/battle/looks/theme/VisualTheme.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"

namespace TDCore {

// All four are required although a match shows one of them, because `GetBackground` returns its
// choice without checking it.
bool VisualTheme::ValidateTheme() const {
    return pvpBackgroundPrefab && pvpBackgroundGuestPrefab && coopBackgroundPrefab && coopBackgroundGuestPrefab;
}

engine::Color VisualTheme::GetElementColour(ColouredElement element) const {
    switch (element) {
    case ColouredElement::UIPanel: return uiPanelColour;
    case ColouredElement::UITransparentPanel: return uiTransparentPanelColour;
    case ColouredElement::BossBar: return bossBarBackgroundColour;
    case ColouredElement::UIUpgradePanelDisabled: return uiUpgradePanelDisabledColour;
    case ColouredElement::CommonGlow: return commonGlow;
    // Reached by elements that are in the enum but have no colour field, such as `BaseTile` or
    // `Platform`. The opaque red makes them stand out on the screen.
    default: engine::Log::Error("{} not found in theme", engine::NameOf(element)); return {1, 0, 0, 1};
    }
}

// A guest in co-op gets `coopBackgroundGuestPrefab`, for example. The result refers to a field of
// this theme, so don't keep it after the theme has been replaced.
const engine::TemplateName& VisualTheme::GetBackground(bool isCoop, bool isHost) const {
    if (isCoop) return isHost ? coopBackgroundPrefab : coopBackgroundGuestPrefab;
    return isHost ? pvpBackgroundPrefab : pvpBackgroundGuestPrefab;
}

void VisualTheme::Describe(engine::Fields& f) {
    f("pvpBackgroundPrefab", pvpBackgroundPrefab)("pvpBackgroundGuestPrefab", pvpBackgroundGuestPrefab)(
        "coopBackgroundPrefab", coopBackgroundPrefab);
    f("coopBackgroundGuestPrefab",
      coopBackgroundGuestPrefab)("uiPanelColour", uiPanelColour)("uiTransparentPanelColour", uiTransparentPanelColour);
    f("bossBarBackgroundColour", bossBarBackgroundColour)("uiUpgradePanelDisabledColour",
                                                          uiUpgradePanelDisabledColour)("commonGlow", commonGlow);
    f("middleBarOffset", middleBarOffset)("guestMiddleBarOffset", guestMiddleBarOffset)("showDefaultPaths",
                                                                                        showDefaultPaths);
    f("showDefaultPlatforms", showDefaultPlatforms);
}

} // namespace TDCore
