/*
 * Turns a scroll view into a pager. `Setup` measures the active children and stores, for each, the
 * content position that shows it; until it has found pages, requests for a page do nothing. When a
 * drag ends, `OnEndDrag` steps by one page, picks the nearest one or waits for the view to slow
 * down. Choosing a page only sets a target: `OnLateUpdate` then calls `Glide` once per frame until
 * the content arrives. `JumpToPage` takes the same path in a single call.
 */
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

#include "engine/input/Input.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "engine/ui/widgets/ScrollView.h"

#include <cmath>

using engine::RectTransform;

static const engine::Registered<VrScrollSnapBehaviour> registeredVrScrollSnapBehaviour;

void VrScrollSnapBehaviour::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("startingPage", startingPage)("forceSize", forceSize)("sizeMultiplier", sizeMultiplier);
    f("centerSelectedItem", centerSelectedItem)("snapToFirst", snapToFirst)("snapAfterDeceleration",
                                                                            snapAfterDeceleration);
    f("decelarationLimit", decelarationLimit)("decelerationRate", decelerationRate);
    f("fastSwipeThresholdTime", fastSwipeThresholdTime)("fastSwipeThresholdDistance", fastSwipeThresholdDistance);
    f.Method("NextScreen", this, &VrScrollSnapBehaviour::NextScreen);
    f.Method("PreviousScreen", this, &VrScrollSnapBehaviour::PreviousScreen);
    f.Method("LerpToMaxPosition", this, &VrScrollSnapBehaviour::LerpToMaxPosition);
}

void VrScrollSnapBehaviour::OnCreate() { view = GetComponent<engine::ScrollView>(); }
void VrScrollSnapBehaviour::OnStart() { Setup(); }
void VrScrollSnapBehaviour::OnRectChanged() {
    // A page of -1 means that no setup has placed pages yet. The first one is left to `OnStart`.
    if (currentPage >= 0) Setup(); // the pages' places depend on the size of the screen
}

bool VrScrollSnapBehaviour::IsHorizontal() const { return view->horizontal; }

float VrScrollSnapBehaviour::Position() const { return view->content->AnchoredPosition()[Axis()]; }

void VrScrollSnapBehaviour::SetPosition(float position) {
    glm::vec2 anchored = view->content->AnchoredPosition();
    anchored[Axis()] = position;
    view->content->SetAnchoredPosition(anchored);
}

void VrScrollSnapBehaviour::Setup() {
    const int axis = Axis();
    RectTransform& window = view->Viewport();
    std::vector<RectTransform*> pages;
    for (engine::SceneObject* child : view->content->Owner().Children())
        if (child->IsActiveSelf()) pages.push_back(&RectTransform::Of(*child));
    positions.clear();
    isLerping = isDecelerating = false;
    // `currentPage` keeps its value here, and neither `onScrollEnded` nor `OnSetupComplete` is
    // raised.
    if (pages.empty()) return;

    const float length = window.Size()[axis];
    if (forceSize)
        for (RectTransform* page : pages) {
            glm::vec2 min = page->AnchorMin(), max = page->AnchorMax();
            // With both anchors in one point, the page doesn't stretch with the content, so the
            // size set below holds.
            min[axis] = max[axis] = 0.5f;
            page->SetAnchors(min, max);
            page->SetSize(axis, length * sizeMultiplier);
        }
    // The padding and the positions are derived from the pages' sizes, so the layout has to be up
    // to date first.
    engine::LayoutQueue::ArrangeNow(*view->content->object);
    if (auto* group = view->content->GetComponent<engine::LayoutGroup>(); group != nullptr && centerSelectedItem) {
        // Half of the free space on both sides lets the first page reach the centre: a view of
        // 1000 and a page of 800 give a padding of 100.
        const float room = (length - pages.front()->Size()[axis]) / 2;
        if (axis == 0) group->padding.left = group->padding.right = room;
        else group->padding.top = group->padding.bottom = room;
        group->Rearrange();
        engine::LayoutQueue::ArrangeNow(*view->content->object);
    }

    // Calculate where the content must be to show each page, without scrolling beyond the ends of the content.
    const engine::Rect shown = window.LocalRect();
    // Converts a rectangle to the window's own space by way of the screen, so that it can be
    // compared with `shown`.
    const auto local = [&](const RectTransform& rect) {
        const engine::Rect screen = rect.ScreenRect();
        return engine::Rect{window.ScreenToLocal(screen.min), window.ScreenToLocal(screen.max)};
    };
    const engine::Rect all = local(*view->content);
    // These positions align the content's upper and lower bounds on the axis with the window's. A
    // window from 0 to 100 and content from 0 to 300 at position 0 give -200 and 0. If the content
    // is shorter than the window, `low` is the larger one, hence the min and max below.
    const float low = Position() + shown.max[axis] - all.max[axis], high = Position() + shown.min[axis] - all.min[axis];
    for (const RectTransform* page : pages) {
        const engine::Rect place = local(*page);
        const float away = centerSelectedItem ? shown.Center()[axis] - place.Center()[axis]
                           : axis == 0        ? shown.min.x - place.min.x
                                              : shown.max.y - place.max.y;
        positions.push_back(std::clamp(Position() + away, std::min(low, high), std::max(low, high)));
    }

    // Later pages come into view as the content moves left, towards smaller values, or up, towards
    // larger ones.
    maxPosition = axis == 0 ? std::min(low, high) : std::max(low, high);

    // A repeated setup stays on the current page, or on the last one if there are now fewer pages.
    currentPage = std::clamp(currentPage < 0 ? startingPage : currentPage, 0, PageCount() - 1);
    view->SetVelocity({0, 0});
    SetPosition(positions[currentPage]);
    TellProgress();
    onScrollEnded(currentPage);
    OnSetupComplete();
}

// ---------------------------------------------------------------- animation

void VrScrollSnapBehaviour::LerpToPage(int page) {
    if (positions.empty()) return;
    currentPage = std::clamp(page, 0, PageCount() - 1);
    lerpTo = positions[currentPage];
    isLerping = true;
    isDecelerating = false;
}

void VrScrollSnapBehaviour::LerpToMaxPosition() {
    if (positions.empty()) return;
    // `currentPage` doesn't change, so `onScrollEnded` reports the page chosen before.
    lerpTo = maxPosition;
    isLerping = true;
    isDecelerating = false;
}

void VrScrollSnapBehaviour::SetScrollPosition(float position) {
    // A running glide would overwrite the position in the next frame. `OnLateUpdate` notices the
    // new position and tells the progress.
    isLerping = isDecelerating = false;
    SetPosition(position);
}

float VrScrollSnapBehaviour::DistanceToPage(int page) const {
    if (PageCount() < 2) return 0;
    // The average distance between neighbouring pages. Four pages from 0 to -900 give 300, so
    // content that is 150 away from a page is at a distance of 0.5.
    const float step = std::abs(positions.back() - positions.front()) / static_cast<float>(PageCount() - 1);
    return step > 0 ? std::abs(Position() - positions.at(page)) / step : 0;
}

void VrScrollSnapBehaviour::JumpToPage(int page) {
    if (positions.empty()) return;
    LerpToPage(page);
    // After infinite time nothing is left of the distance, so one call arrives and raises
    // `onScrollEnded`.
    Glide(std::numeric_limits<float>::infinity());
}

void VrScrollSnapBehaviour::Step(int direction) {
    const int page = currentPage + direction;
    // Beyond the ends the step is dropped, not clamped, so that no event announces a move that
    // doesn't happen.
    if (page < 0 || page >= PageCount()) return;
    LerpToPage(page);
    onScrollStarted();
    onScrollToPage(page);
}

int VrScrollSnapBehaviour::GetNearestPage() const {
    const auto distance = [now = Position()](float a, float b) { return std::abs(a - now) < std::abs(b - now); };
    return static_cast<int>(std::min_element(positions.begin(), positions.end(), distance) - positions.begin());
}

void VrScrollSnapBehaviour::Glide(float seconds) {
    // The view's own momentum would otherwise move the content during the glide.
    view->SetVelocity({0, 0});
    // Exponential decay makes the glide independent of the frame rate. At a rate of 5, 0.1 seconds
    // leave about 61% of the distance, so 300 units become 182.
    const float left = (lerpTo - Position()) * std::exp(-decelerationRate * seconds);
    constexpr float arrived = 3;
    // Decay alone only approaches the target, so the last 3 units are skipped.
    isLerping = std::abs(left) >= arrived;
    SetPosition(isLerping ? lerpTo - left : lerpTo);
    TellProgress();
    if (!isLerping) onScrollEnded(currentPage);
}

void VrScrollSnapBehaviour::OnLateUpdate() {
    if (engine::Input::WasPointerPressed()) onMouseDown();
    if (engine::Input::WasPointerReleased()) onMouseUp();
    if (positions.empty()) return;
    if (isLerping) return Glide(engine::Time::UnscaledDelta());
    // Catches movement that didn't come from `Glide`, such as a drag or the view's momentum.
    if (Position() != toldPosition) TellProgress();
    // Set when a drag ended without choosing a page. The choice waits until the view is slower
    // than the limit.
    if (!isDecelerating || std::abs(view->Velocity()[Axis()]) >= decelarationLimit) return;
    isDecelerating = false;
    const int page = GetNearestPage();
    onScrollToPage(page);
    if (snapAfterDeceleration) return LerpToPage(page);
    currentPage = page;
    onScrollEnded(page);
}

float VrScrollSnapBehaviour::ScrolledPercentage() const {
    if (PageCount() < 2) return 1;
    const float first = positions.front(), last = positions.back();
    // Both differences have the same sign, so this also works for falling positions: from 0 to
    // -900, a position of -450 gives 0.5. Clamping hides any overshoot at the ends.
    return first == last ? 0 : std::clamp((Position() - first) / (last - first), 0.0f, 1.0f);
}

void VrScrollSnapBehaviour::TellProgress() {
    toldPosition = Position();
    onScrolledPercentage(ScrolledPercentage());
}

// ---------------------------------------------------------------- dragging

void VrScrollSnapBehaviour::OnBeginDrag(engine::PointerEvent& event) {
    if (!view->IsEnabled()) return view->OnEndDrag(event); // lists pass their drags on even if the view is disabled
    isLerping = isDecelerating = false;
    dragTime = engine::Time::Real();
    dragStart = Position();
    onScrollStarted();
}

void VrScrollSnapBehaviour::OnEndDrag(engine::PointerEvent&) {
    if (positions.empty() || !view->IsEnabled()) return;
    // Positive towards later pages, which lie to the right or further down.
    const float moved = (Position() - dragStart) * (IsHorizontal() ? -1 : 1);
    const float distance = std::abs(moved), length = view->Viewport().Size()[Axis()];
    // A drag as long as the view or longer isn't a flick, however fast it was, because it may
    // already have passed a whole page.
    const bool isFlick = engine::Time::Real() - dragTime < fastSwipeThresholdTime &&
                         distance > fastSwipeThresholdDistance && distance < length;
    // Counts from the page before the drag, as dragging doesn't change `currentPage`. A flick
    // beyond the first or last page is handled like a slow drag.
    const int next = currentPage + (moved > 0 ? 1 : -1);
    if (isFlick && next >= 0 && next < PageCount()) return Step(moved > 0 ? 1 : -1);
    if (!snapToFirst) {
        isDecelerating = true;
        return;
    }
    const int page = GetNearestPage();
    onScrollToPage(page);
    LerpToPage(page);
}
