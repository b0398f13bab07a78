/*
 * Handlers for the buttons of a small settings panel, a web link and a rating prompt. The Describe
 * methods bind names to fields and handlers, and the handlers pass the work on to the link
 * service, UnityRate or the scene objects.
 */
#include "game/menu/settings/LinkButtons.h"

#include "game/core/settings/Deployment.h"
#include "game/liveops/rating/UnityRate.h"
#include "services/links/Links.h"

static const engine::Registered<SettingsButton> registeredSettingsButton;
static const engine::Registered<openURL> registeredOpenUrl;
static const engine::Registered<RatePrompt> registeredRatePrompt;

void SettingsButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("holder", holder).Method("ChangeState", this, &SettingsButton::ChangeState);
    // UnPause sets the time scale to 1; it doesn't bring back a scale that was in force before
    // Pause.
    f.Method("Pause", this, &SettingsButton::Pause).Method("UnPause", this, &SettingsButton::UnPause);
    f.Method("PrivacyPolicy", this, &SettingsButton::PrivacyPolicy);
    f.Method("Rating", this, &SettingsButton::Rating).Method("Share", this, &SettingsButton::Share);
}

void SettingsButton::PrivacyPolicy() { services::Links::Open(Deployment::Text("pages/privacyPolicy")); }

void openURL::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("url", url).Method("openWebpage", this, &openURL::openWebpage);
}

void openURL::openWebpage() { services::Links::OpenFromText(url); }

void RatePrompt::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("DeclinePrompt", this, &RatePrompt::DeclinePrompt);
}

// Hides the prompt without destroying it, so the same object can be activated again.
void RatePrompt::DeclinePrompt() {
    UnityRate::AskLater();
    object->SetActive(false);
}
