/*
 * While enabled, turns each text event into a floating text, shown by an inactive item from the
 * list or by a new clone. An item switches itself off when its time is over, which makes it free
 * for the next text.
 */
#include "game/battle/screens/overlays/UIOverlayText.h"

#include "engine/core/Random.h"
#include "engine/drawing/Audience.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/screens/overlays/UITextOverlayItem.h"

namespace TDCore {

static const engine::Registered<UIOverlayText> registeredUIOverlayText;

void UIOverlayText::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rootOverlayItem", rootOverlayItem);
}

void UIOverlayText::OnEnable() { onTextOverlayE.Subscribe(this, &UIOverlayText::Show); }
void UIOverlayText::OnDisable() { onTextOverlayE.Unsubscribe(this); }

void UIOverlayText::Show(const std::string& message, const glm::vec3& place, bool isCritical,
                         const std::optional<engine::Color>& colour) {
    if (!engine::Audience::IsThere()) return;
    // The drift per second of age: one unit along z and up to half a unit sideways. It is reversed
    // as a whole if the player isn't the host.
    const glm::vec3 up{engine::Random::Decoration().Range(-0.5f, 0.5f), 0, 1};
    FreeItem().Show(message, place, GameController::IsPlayerHost() ? up : -up, isCritical,
                    colour.value_or(engine::Color()));
}

// The caller must show the item before asking for another, because an item counts as free until it
// is active.
UITextOverlayItem& UIOverlayText::FreeItem() {
    for (const auto& item : overlayItemList)
        if (!item->object->IsActiveSelf()) return *item;
    return *overlayItemList.emplace_back(UI::Clone(*rootOverlayItem).GetComponent<UITextOverlayItem>());
}

} // namespace TDCore
