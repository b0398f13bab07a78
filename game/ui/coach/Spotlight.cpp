/*
 * Fades in a dark layer and fits its hole around a target, which is located again on each late
 * update. It runs on unscaled time, so it also works while the game is paused.
 */
#include "game/ui/coach/Spotlight.h"

#include "engine/tween/Easing.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Cutout.h"

#include <algorithm>

static const engine::Registered<Spotlight> registeredSpotlight;

void Spotlight::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("margin", margin)("dark", dark)("group", group);
}

void Spotlight::Show(const ScreenTarget& newTarget) {
    // A spotlight that is already visible keeps its opacity when it changes targets, so it doesn't
    // flicker.
    if (!IsShown()) group->alpha = 0;
    target = newTarget;
    secondsOnTarget = 0;
    object->SetActive(true);
    Follow();
}

void Spotlight::BlockTouches(bool blocks) { dark->touchable = blocks; }

void Spotlight::OnLateUpdate() {
    constexpr float fadeSeconds = 0.2f;
    secondsOnTarget += engine::Time::UnscaledDelta();
    group->alpha = std::min(1.0f, group->alpha + engine::Time::UnscaledDelta() / fadeSeconds);
    Follow();
}

void Spotlight::Follow() {
    constexpr float closingSeconds = 0.3f, firstMargin = 90;
    engine::RectTransform& hole = *dark->hole;
    const std::optional<engine::Rect> lit = target.In(*hole.Parent());
    hole.object->SetActive(lit.has_value());
    if (!lit) return;
    const float closed = engine::Easing(engine::Ease::OutCubic)(std::min(1.0f, secondsOnTarget / closingSeconds));
    // The margin applies on both sides and shrinks from 102 to 12 in 0.3 seconds: for a target 100
    // wide, the hole narrows from 304 to 124.
    hole.SetSizeDelta(lit->Size() + 2 * (margin + firstMargin * (1 - closed)));
    hole.SetAnchoredPosition(lit->Center());
}
