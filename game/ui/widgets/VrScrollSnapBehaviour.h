#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

#include <glm/vec2.hpp>
#include <vector>

namespace engine {
class ScrollView;
} // namespace engine

/// Turns the scroll view on its object into pages, one for each active child of the content. A flick goes one page on,
/// any other drag ends on the nearest. Whoever changes the children calls `Setup`.
class VrScrollSnapBehaviour : public engine::Component, public engine::DragHandler {
public:
    int startingPage = 0;
    bool forceSize = false; ///< Every page takes this share of the view.
    float sizeMultiplier = 1;
    bool centerSelectedItem = true; ///< A page stands in the middle of the view; otherwise at its beginning.
    bool snapToFirst = false;       ///< The nearest page is taken at once, not only when the content has slowed down.
    bool snapAfterDeceleration = true;
    float decelarationLimit = 10; ///< Units a second: slower than this counts as standing.
    float decelerationRate = 5;   ///< How fast it glides to a page.
    float fastSwipeThresholdTime = 0.3f, fastSwipeThresholdDistance = 50; ///< A flick is shorter, and goes further.

    /// 0 on the first page, 1 on the last.
    float ScrolledPercentage() const;
    engine::Event<float> onScrolledPercentage;
    engine::Event<> onScrollStarted;
    engine::Event<int> onScrollToPage;      ///< It is on its way to a page that the player chose.
    engine::Event<int> onScrollEnded;       ///< It rests on a page.
    engine::Event<> onMouseDown, onMouseUp; ///< Anywhere on the screen.
    engine::Event<> OnSetupComplete;        ///< The pages have their places.

    /// Finds the pages and their places, and shows the current one: at first the starting page.
    void Setup();
    int PageCount() const { return static_cast<int>(positions.size()); }
    int CurrentPage() const { return currentPage; }
    bool IsLerping() const { return isLerping; }
    bool IsHorizontal() const;

    /// Puts the content there on the axis, whether or not a page lies there.
    void SetScrollPosition(float position);
    /// How far the content is from the place of a page, in pages.
    float DistanceToPage(int page) const;
    void LerpToPage(int page);
    void JumpToPage(int page);
    /// To the end of the content, which may lie behind the place of the last page.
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
    std::vector<float> positions; // of the content on the axis, for each page
    int currentPage = -1;
    float lerpTo = 0, maxPosition = 0;
    bool isLerping = false, isDecelerating = false;

    double dragTime = 0;
    float dragStart = 0;
    float toldPosition = 0;
};
