#pragma once

#include "engine/ui/widgets/ScrollView.h"

class VrScrollSnapBehaviour;

/// A list that can lie on a page of a pager. It scrolls in its own direction, and leaves other drags to the pager.
class VrScrollRect : public engine::ScrollView {
public:
    bool allowScrolling = true;    ///< If off, a finger moves neither the list nor the pager. Code still can.
    float minimumDragDistance = 0; ///< Pixels that a finger must move before the list follows.
    void SetScrollState(bool allow) { allowScrolling = allow; }

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;
    void Describe(engine::Fields& f) override;

private:
    /// Passes the drag on to everything on the pager's object that handles drags.
    void PassOn(void (engine::DragHandler::*method)(engine::PointerEvent&), engine::PointerEvent& event) const;

    engine::Ref<VrScrollSnapBehaviour> outer; ///< The pager, if it handles the current drag.
    float dragDistance = 0;
};
