#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

#include <glm/vec2.hpp>
#include <vector>

namespace engine {
class ScrollView;
} // namespace engine

/// Divides the scroll view on this object into pages, one for each active child of the content. A flick moves by one
/// page. By default, any other drag ends on the nearest page. Call `Setup` after changing the children.
class VrScrollSnapBehaviour : public engine::Component, public engine::DragHandler {
public:
    int startingPage = 0;
    bool forceSize = false; ///< Resizes each page to `sizeMultiplier` times the view.
    float sizeMultiplier = 1;
    bool centerSelectedItem = true; ///< If on, pages are centred in the view. If off, they start at its beginning.
    /// If on, the pager chooses the nearest page as soon as a drag ends, not only when the content has slowed down.
    bool snapToFirst = false;
    bool snapAfterDeceleration = true;
    float decelarationLimit = 10; ///< In units per second. Below this, the content counts as stopped.
    float decelerationRate = 5;   ///< Higher values glide to a page faster.
    /// A flick takes less time, in seconds, and moves further, in units, than these values.
    float fastSwipeThresholdTime = 0.3f, fastSwipeThresholdDistance = 50;

    /// Returns 0 on the first page and 1 on the last, or 1 if there is only one.
    float ScrolledPercentage() const;
    engine::Event<float> onScrolledPercentage;
    engine::Event<> onScrollStarted;
    engine::Event<int> onScrollToPage;      ///< Raised when a drag or a step has chosen a page.
    engine::Event<int> onScrollEnded;       ///< Raised when the pager has stopped, and by `Setup`.
    engine::Event<> onMouseDown, onMouseUp; ///< Raised for presses anywhere on the screen.
    engine::Event<> OnSetupComplete;        ///< Raised when the pages are in place.

    /// Finds the pages and their places, and shows the current page, which is the starting page at first.
    void Setup();
    int PageCount() const { return static_cast<int>(positions.size()); }
    int CurrentPage() const { return currentPage; }
    bool IsLerping() const { return isLerping; }
    bool IsHorizontal() const;

    /// Moves the content to `position` on the scroll axis, even if no page is there.
    void SetScrollPosition(float position);
    /// Returns how far the content is from the place of a page, in pages.
    float DistanceToPage(int page) const;
    void LerpToPage(int page);
    void JumpToPage(int page);
    /// Scrolls to the end of the content, which may lie beyond the place of the last page.
    void LerpToMaxPosition();
    void NextScreen() { Step(1); }
    void PreviousScreen() { Step(-1); }

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnRectChanged() override;
    void OnLateUpdate() override;

private:
    int Axis() const { return IsHorizontal() ? 0 : 1; }
    float Position() const;
    void SetPosition(float position);
    int GetNearestPage() const;
    void Step(int direction);
    void Glide(float seconds);
    void TellProgress();

    engine::Ref<engine::ScrollView> view;
    std::vector<float> positions; // where the content must be on the scroll axis for each page
    int currentPage = -1;
    float lerpTo = 0, maxPosition = 0;
    bool isLerping = false, isDecelerating = false;

    double dragTime = 0;
    float dragStart = 0;
    float toldPosition = 0;
};
