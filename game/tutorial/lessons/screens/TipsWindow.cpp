#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/popups/PopupControl.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

/// Shows illustrated advice, with a page for each tip.
class TipsWindow : public NbWindow {
public:
    void Describe(engine::Fields& f) override {
        NbWindow::Describe(f);
        f("msv", msv)("prevButton", prevButton)("nextButton", nextButton)("doneButton", doneButton);
        f.Method("Previous", this, &TipsWindow::Previous).Method("Next", this, &TipsWindow::Next);
    }

    void OnStart() override {
        if (MenuTutorialController::TutorialRunning()) return FinishClose(); // lessons come first
        popupControl->manualCloseOnly = true;
        msv->onScrollToPage.Subscribe(this, &TipsWindow::ShowNav);
        msv->onScrollEnded.Subscribe(this, &TipsWindow::ShowNav);
        ShowNav(msv->startingPage);
    }

private:
    void Previous() { TurnTo(page - 1); }
    void Next() { TurnTo(page + 1); }
    void TurnTo(int newPage) {
        msv->LerpToPage(newPage);
        ShowNav(newPage);
    }

    void ShowNav(int newPage) {
        page = newPage;
        const bool isLast = page >= std::ssize(msv->object->Child(0)->Children()) - 1;
        prevButton->SetActive(page > 0);
        nextButton->SetActive(!isLast);
        doneButton->SetActive(isLast);
    }

    engine::Ref<VrScrollSnapBehaviour> msv;
    engine::Ref<engine::SceneObject> prevButton, nextButton, doneButton;
    int page = 0;
};

static const engine::Registered<TipsWindow> registeredTipsWindow;
