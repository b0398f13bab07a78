/*
 * Decides at the start of a drag whether the strip or the enclosing list gets it, and keeps to
 * that choice until the drag ends. The wheel goes to the list whenever there is one.
 */
#include "engine/ui/widgets/ScrollView.h"

/// A strip that scrolls sideways inside a list. The wheel and vertical drags still scroll the list.
class SidewaysScrollView : public engine::ScrollView {
public:
    SidewaysScrollView() {
        horizontal = true;
        vertical = false;
    }

    void OnBeginDrag(engine::PointerEvent& event) override {
        // An exactly diagonal drag stays with the strip, and so does a vertical one if no list
        // encloses it.
        dragsList = std::abs(event.delta.y) > std::abs(event.delta.x) && List() != nullptr;
        dragsList ? List()->OnBeginDrag(event) : ScrollView::OnBeginDrag(event);
    }
    void OnDrag(engine::PointerEvent& event) override { dragsList ? List()->OnDrag(event) : ScrollView::OnDrag(event); }
    void OnEndDrag(engine::PointerEvent& event) override {
        dragsList ? List()->OnEndDrag(event) : ScrollView::OnEndDrag(event);
    }
    void OnWheel(engine::PointerEvent& event) override {
        List() != nullptr ? List()->OnWheel(event) : ScrollView::OnWheel(event);
    }

private:
    // The search starts at the parent so that the strip can't find itself.
    engine::ScrollView* List() const { return object->Parent()->GetComponentInParent<engine::ScrollView>(); }

    bool dragsList = false;
};

static const engine::Registered<SidewaysScrollView> registeredSidewaysScrollView;
