/*
 * Gives testers options and actions for the consent flow: choosing the debug geography, resetting
 * consent, logging the consent string and opening the two consent windows. The geography is kept
 * in the device's prefs for the next start, while the popup style lives in a variable that is read
 * each time the tracking popup opens.
 */
#include "game/core/testers/Option.h"
#include "game/liveops/consent/CMPDataAccess.h"
#include "game/liveops/consent/screens/DataTrackingPopup.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/consent/Consent.h"

namespace {

// Stored on the device, because the start needs it before the saves are loaded.
int GetDebugGeography() { return NbPrefs::GetInt("DebugUMPGeography", 0, true); }

void SetDebugGeography(int value) {
    // Wraps any number into 0 to 2. The extra addition is needed because C++ keeps the sign of a
    // remainder: 3 becomes 0, and -1 first gives -1, then 2.
    const int geography = (value % 3 + 3) % 3;
    NbPrefs::SetInt("DebugUMPGeography", geography, true);
    engine::Log::Info("Changed UMP debug geography to {}. Restart app to see the changes.",
                      engine::NameOf(static_cast<services::Consent::DebugGeography>(geography)));
}

void ResetConsent() {
    services::Consent::Instance().Reset();
    engine::Log::Info("The UMP Consent has been reset. Restarting the app will simulate a user's first install "
                      "experience (for the consent popup).");
}

auto trackingPopupStyle = DataTrackingPopup::Style::Statement;

void OpenTrackingPopup() {
    engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("consent/DataTrackingPopup");
    // The popup picks its texts in OnStart, so the style must be set right after opening, before
    // that runs.
    window->GetComponent<DataTrackingPopup>()->style = trackingPopupStyle;
}

void OpenConsentPartners() { StandardUIController::Instance()->OpenWindow("consent/ConsentDialog"); }

constexpr testers::Details opensConsentWindow{.needs = &StandardUIController::MainMenuActive, .closes = true};
const testers::Option geographyOption{"Ads", "ChangeUMPDebugGeography", &GetDebugGeography, &SetDebugGeography};
const testers::Option trackingStyleOption{"Consent", "DataTrackingStyle", &trackingPopupStyle};
const testers::Action consentActions[] = {
    {"Ads", "ResetUMPConsentInformation", &ResetConsent},
    {"Ads", "LogTCStringHumanReadable", [] { engine::Log::Info("{}", CMPDataAccess::GetHumanReadableTCString()); }},
    {"Consent", "ShowDataTrackingPopup", &OpenTrackingPopup, opensConsentWindow},
    {"Consent", "ShowConsentPartners", &OpenConsentPartners, opensConsentWindow}};

} // namespace
