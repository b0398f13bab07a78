#include "engine/ui/widgets/ScrollView.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

/// Holds the pages of the menu. No finger moves them while a lesson leads the player, and the wheel never does: it
/// would leave them between two pages.
class VrMainNavScrollRect : public engine::ScrollView {
public:
    void OnBeginDrag(engine::PointerEvent& event) override {
        if (!MenuTutorialController::VisualTutorialRunning()) ScrollView::OnBeginDrag(event);
    }
    void OnWheel(engine::PointerEvent&) override {}
};

static const engine::Registered<VrMainNavScrollRect> registeredVrMainNavScrollRect;
