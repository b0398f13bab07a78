#include "game/ui/popups/CustomPopup.h"

#include "game/core/settings/Deployment.h"
#include "game/ui/framework/NbWindow.h"
#include "services/links/Links.h"

static const engine::Registered<CustomPopup> registeredCustomPopup;

void CustomPopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("closeOnButtonPress", closeOnButtonPress);
    f.Method("GoToDiscord", this, &CustomPopup::GoToDiscord).Method("GoToReddit", this, &CustomPopup::GoToReddit);
    f.Method("GoToCustomLink", this, &CustomPopup::GoToCustomLink);
}

void CustomPopup::GoToCommunity(const char* place) {
    GoToCustomLink(Deployment::Text(std::string("community/") + place));
}

void CustomPopup::GoToCustomLink(std::string address) {
    services::Links::OpenFromText(address);
    if (closeOnButtonPress) GetComponent<NbWindow>()->CloseWindow();
}
