#include "engine/ui/widgets/ScrollView.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

/// Contains the pages of the menu. Players can't swipe while a lesson guides them, and can never use the wheel, which
/// would stop between two pages.
class VrMainNavScrollRect : public engine::ScrollView {
public:
    void OnBeginDrag(engine::PointerEvent& event) override {
        if (!MenuTutorialController::VisualTutorialRunning()) ScrollView::OnBeginDrag(event);
    }
    void OnWheel(engine::PointerEvent&) override {}
};

static const engine::Registered<VrMainNavScrollRect> registeredVrMainNavScrollRect;
