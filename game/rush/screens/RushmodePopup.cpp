#include "game/rush/screens/RushmodePopup.h"

#include "game/rush/RushModeConfig.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<RushmodePopup> registeredRushmodePopup;

void RushmodePopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("OnStartPressed", this, &RushmodePopup::OnStartPressed);
}

void RushmodePopup::Show(const RushModeConfig& config) {
    std::string content = config.popupContent;
    // Configurations spell out their line breaks as a backslash and an "n".
    for (std::size_t at; (at = content.find("\\n")) != std::string::npos;) content.replace(at, 2, "\n");
    const Parts frame(*object, "Frame");
    frame.Text("Ribbon/Title", LocText::Final(config.popupTitle));
    frame.Text("Message", LocText::Final(content));
}

void RushmodePopup::OnStartPressed() {
    OnRushModeStart();
    GetComponent<NbWindow>()->CloseWindow();
}
