#include "game/cinema/screens/CinemaDisplayController.h"

/// Lets any button in the menu open the cinema, for example in a published popup:
///
///     <CinemaToastButton/> <NbButton on.click="CinemaToastButton.ShowCinemaPopup"/>
class CinemaToastButton : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("ShowCinemaPopup", this, &CinemaToastButton::ShowCinemaPopup);
    }

private:
    void ShowCinemaPopup() { CinemaDisplayController::ShowCinemaPopup(); }
};

static const engine::Registered<CinemaToastButton> registeredCinemaToastButton;
