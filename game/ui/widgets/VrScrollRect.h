#pragma once

#include "engine/ui/widgets/ScrollView.h"

class VrScrollSnapBehaviour;

/// A list that may stand on a page of a pager: it scrolls its own way, and leaves drags along the pager to the pager.
class VrScrollRect : public engine::ScrollView {
public:
    bool allowScrolling = true;    ///< Off, a finger moves neither it nor the pager. Code still does.
    float minimumDragDistance = 0; ///< Pixels that a finger goes before the list follows.
    void SetScrollState(bool allow) { allowScrolling = allow; }

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;
    void Describe(engine::Fields& f) override;

private:
    /// Hands the drag to everything on the pager that hears drags.
    void PassOn(void (engine::DragHandler::*method)(engine::PointerEvent&), engine::PointerEvent& event) const;

    engine::Ref<VrScrollSnapBehaviour> outer; ///< Has the drag that goes on now.
    float dragDistance = 0;
};
