/*
 * Moves an element between the layouts stored for each device and orientation. MoveTo records the
 * present placement and extra fields as the start and looks up the stored values as the end, and
 * Show applies a point between the two. Enabling and starting go directly to the end, while an
 * orientation event plays the same move as a tween. Any transition still running is ended first,
 * which also gives the faded groups their former alpha back.
 */
#include "game/ui/layout/OrientationUpdater.h"

#include "engine/ui/Motions.h"
#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "game/device/DeviceInfo.h"
#include "game/ui/layout/FitToSafeArea.h"
#include "game/ui/layout/NamedProperty.h"
#include "game/ui/layout/OrientationTransitionData.h"
#include "game/ui/layout/ScreenOrientationSwitcher.h"

static const engine::Registered<OrientationUpdater> registeredOrientationUpdater;

void OrientationUpdater::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("useAnchors", useAnchors)("useAnchoredPositionAndSize", useAnchoredPositionAndSize);
    f("lockAnchorsToSafeArea", lockAnchorsToSafeArea);
    f("canvasGroupsToFadeOutDuringTransition", canvasGroupsToFadeOutDuringTransition);
    f("additionalKeyData", additionalKeyData)("additionalVector2KeyData", additionalVector2KeyData);
    // Gives each placement four flat field names instead of a nested record.
    const auto describe = [&f](Placement& of, const char* position, const char* size, const char* min,
                               const char* max) {
        f(position, of.anchoredPosition)(size, of.sizeDelta)(min, of.anchorMin)(max, of.anchorMax);
    };
    describe(placements.phonePortrait, "phonePortraitAnchoredPosition", "phonePortraitSizeDelta",
             "phonePortraitAnchorMin", "phonePortraitAnchorMax");
    describe(placements.phoneLandscape, "phoneLandscapeAnchoredPosition", "phoneLandscapeSizeDelta",
             "phoneLandscapeAnchorMin", "phoneLandscapeAnchorMax");
    describe(placements.tabletPortrait, "tabletPortraitAnchoredPosition", "tabletPortraitSizeDelta",
             "tabletPortraitAnchorMin", "tabletPortraitAnchorMax");
    describe(placements.tabletLandscape, "tabletLandscapeAnchoredPosition", "tabletLandscapeSizeDelta",
             "tabletLandscapeAnchorMin", "tabletLandscapeAnchorMax");
}

void OrientationUpdater::OnEnable() {
    // While disabled, this component is not subscribed and misses rotations, so it has to catch up
    // here.
    ApplyCurrentOrientation();
    ScreenOrientationSwitcher::OnOrientationChange.Subscribe(this, &OrientationUpdater::OnDeviceOrientationChanged);
}

void OrientationUpdater::OnDisable() {
    ScreenOrientationSwitcher::OnOrientationChange.Unsubscribe(this);
    EndTransition();
}

void OrientationUpdater::ApplyCurrentOrientation() {
    const glm::ivec2 screen = engine::Window::Size();
    // Without a switcher, the shape of the window decides, and a square window counts as
    // landscape.
    Show(MoveTo(ScreenOrientationSwitcher::Available() ? ScreenOrientationSwitcher::isVertical : screen.y > screen.x),
         1);
}

void OrientationUpdater::OnDeviceOrientationChanged(bool isVertical) {
    // This has to come before MoveTo, and before the alphas are stored below. Otherwise the old
    // tween would still be moving the element, and the alpha of a half faded group would be taken
    // for its normal one.
    EndTransition();
    if (!object->IsActive()) return;
    const auto [seconds, curve] = OrientationTransitionData::Current();
    // The move is captured by value, so its start stays fixed while Show changes the element. The
    // last step bypasses the curve to land exactly on the target.
    const auto show = [this, move = MoveTo(isVertical), curve = curve](double part) {
        Show(move, part < 1 ? curve(static_cast<float>(part)) : 1);
    };
    // The count is linear because the callback applies the curve itself. A second easing would
    // distort it.
    transition = engine::Tween::Start(this, engine::Count(0, 1, 0.6f * seconds, show).With(engine::Ease::Linear));
    // With the default 0.3 seconds, the move takes 0.18 and the pause 0.03. The empty interval
    // gives the fades below a step to join after the pause.
    transition.AppendInterval(0.1f * seconds).AppendInterval(0);
    for (const auto& group : canvasGroupsToFadeOutDuringTransition) {
        // Hides the group at once and remembers its alpha, in the order of the groups, so that
        // EndTransition can match them by index.
        canvasGroupsPrevAlpha.push_back(std::exchange(group->alpha, 0));
        transition.Join(engine::AlphaTo(*group, 1, seconds));
    }
    // An empty list means that there is nothing to restore, so a later EndTransition leaves the
    // alphas alone.
    transition.OnComplete([this] { canvasGroupsPrevAlpha.clear(); });
}

void OrientationUpdater::EndTransition() {
    transition.Kill();
    for (std::size_t i = 0; i < canvasGroupsPrevAlpha.size(); ++i)
        if (const auto& group = canvasGroupsToFadeOutDuringTransition[i]) group->alpha = canvasGroupsPrevAlpha[i];
    canvasGroupsPrevAlpha.clear();
}

OrientationUpdater::Move OrientationUpdater::MoveTo(bool isVertical) const {
    const auto& rect = engine::RectTransform::Of(*object);
    Move move{{rect.AnchoredPosition(), rect.SizeDelta(), rect.AnchorMin(), rect.AnchorMax()},
              placements.For(DeviceInfo::IsDevicePhone(), isVertical),
              {}};
    // Only the target is kept inside the safe area. The start has to match what is on the screen
    // now, or the element would jump.
    move.to.anchorMin = NearestAnchorInSafeArea(move.to.anchorMin);
    move.to.anchorMax = NearestAnchorInSafeArea(move.to.anchorMax);
    AddKeys(additionalKeyData, isVertical, move);
    AddKeys(additionalVector2KeyData, isVertical, move);
    return move;
}

template <class T>
void OrientationUpdater::AddKeys(const std::vector<OrientationKeyData<T>>& entries, bool isVertical, Move& move) const {
    constexpr bool isPair = std::is_same_v<T, glm::vec2>;
    for (const auto& entry : entries) {
        // An entry without an object gets an empty list of components and so ends in the warning
        // below. If the property cannot be read, Get logs the error and the entry is left out.
        const auto all = entry.object ? entry.object->Components() : std::span<engine::Component* const>();
        const auto found = std::ranges::find_if(all, [&](const auto* each) { return each->Is(entry.component); });
        if (found == all.end()) {
            engine::Log::Warning("OrientationUpdater on GameObject {} has null component assignment for {}!",
                                 object->name, entry.propertyName);
        } else if (const auto now = NamedProperty::Get(**found, entry.propertyName, isPair)) {
            // A single number is spread over both axes, but only its x is used.
            move.keys.push_back({*found, entry.propertyName, isPair, *now,
                                 glm::vec2(entry.values.For(DeviceInfo::IsDevicePhone(), isVertical))});
        }
    }
}

// Converts the anchor to a point on the screen, clamps it to the safe area and converts it back to
// a fraction of the parent. If the parent fills a window 2000 pixels high with a cutout of 100 at
// the top, an anchor at y = 1 becomes 1900 / 2000 = 0.95.
glm::vec2 OrientationUpdater::NearestAnchorInSafeArea(glm::vec2 anchor) const {
    const engine::RectTransform* parent = engine::RectTransform::Of(*object).Parent();
    if (!lockAnchorsToSafeArea || parent == nullptr) return anchor;
    const engine::Rect around = parent->ScreenRect();
    // A parent without an area would cause a division by zero below.
    if (around.Size().x <= 0 || around.Size().y <= 0) return anchor;
    const engine::Margins cutout = FitToSafeArea::Cutout();
    const engine::Rect safe =
        engine::Rect{{0, 0}, engine::Window::Size()}.Inset(cutout.left, cutout.top, cutout.right, cutout.bottom);
    return (glm::clamp(around.At(anchor), safe.min, safe.max) - around.min) / around.Size();
}

void OrientationUpdater::Show(const Move& move, float way) {
    const float held = std::clamp(way, 0.0f, 1.0f);
    const auto between = [&](glm::vec2 Placement::*field) { return glm::mix(move.from.*field, move.to.*field, held); };
    auto& rect = engine::RectTransform::Of(*object);
    if (useAnchors) rect.SetAnchors(between(&Placement::anchorMin), between(&Placement::anchorMax));
    if (useAnchoredPositionAndSize) {
        rect.SetAnchoredPosition(between(&Placement::anchoredPosition));
        rect.SetSizeDelta(between(&Placement::sizeDelta));
    }
    // If the curve overshoots to 1.1, a number going from 0 to 10 reaches 11, while a pair stops
    // at 10. Keys whose component reference is empty are skipped.
    for (const Key& key : move.keys)
        if (key.component)
            NamedProperty::Set(*key.component, key.propertyName, key.isPair,
                               glm::mix(key.from, key.to, key.isPair ? held : way));
}
