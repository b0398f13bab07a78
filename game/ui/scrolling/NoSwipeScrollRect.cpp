#include "engine/ui/widgets/ScrollView.h"

/// A scroll view that only code can move.
class NoSwipeScrollRect : public engine::ScrollView {
public:
    void OnBeginDrag(engine::PointerEvent&) override {}
    void OnDrag(engine::PointerEvent&) override {}
    void OnEndDrag(engine::PointerEvent&) override {}
    void OnWheel(engine::PointerEvent&) override {}
};

static const engine::Registered<NoSwipeScrollRect> registeredNoSwipeScrollRect;
