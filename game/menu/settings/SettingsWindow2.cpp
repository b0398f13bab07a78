/*
 * Fills the settings window and opens the windows, popups, mails and pages behind its buttons. The
 * language and region buttons close this window first, because OnStart reads the values only once.
 * A window opened afresh then shows the new choice. The way back is a one-time scene listener for
 * the language and the onConfirmed event for the region.
 */
#include "game/menu/settings/SettingsWindow2.h"

#include "engine/scene/Scene.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/links/SupportMail.h"
#include "game/links/screens/WebPages.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/menu/settings/RegionSelectController.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/consent/Consent.h"
#include "services/links/Links.h"

namespace {

const engine::Registered<SettingsWindow2> registeredSettingsWindow2;

// Serves both ways back to the settings. After a scene load there may be no menu controller, and
// then nothing opens.
void ReopenSettings() {
    if (StandardUIController::Available()) StandardUIController::Instance()->OpenWindow(PlayerProfileForm::layout);
}

/// Opens the settings again after the player has changed the language, which reloads the menu.
void ReopenInNewMenu(engine::Scene&) {
    // Removes itself before anything else, so it answers one scene load. Otherwise each later load
    // would open the settings again.
    engine::SceneManager::onSceneLoaded.Unsubscribe(&ReopenInNewMenu);
    ReopenSettings();
}

void OpenFeedbackMail() {
    // The body is put together in a callback because it needs the session ID, which arrives as the
    // callback's argument.
    SupportMail::OpenContactEmail("Korvane Feedback/Suggestion", [](const std::string& sessionId) {
        return fmt::format("{}\n\n\n\n________\n\n{}\n\nApp: Korvane\n\nApp Version: {}\n\nSession ID: {}________",
                           LocText("txtEnterYourMessage").Get(), LocText("txtPleaseDoNotModify").Get(),
                           NbGameManager::AppVersion, sessionId);
    });
}

} // namespace

void SettingsWindow2::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("languageText", languageText)("versionText", versionText)("regionText", regionText)("regionSelectContainer",
                                                                                          regionSelectContainer);
    f.Method("OpenLanguageSelect", this, &SettingsWindow2::OpenLanguageSelect);
    f.Method("OpenRegionSelect", this, &SettingsWindow2::OpenRegionSelect);
    f.Method("ContactUs", this, &SettingsWindow2::ContactUs).Method("RateMe", this, &SettingsWindow2::RateMe);
    f.Method("Privacy", this, &SettingsWindow2::Privacy).Method("Terms", this, &SettingsWindow2::Terms);
}

void SettingsWindow2::OnStart() {
    // With a single language there is nothing to choose, so the entry is hidden.
    object->FindDeep("Language")->SetActive(LocalizationManager::Languages().size() > 1);
    languageText->SetText(LocalizationManager::CurrentLanguage().languageDisplayName);
    versionText->SetFormatValues({NbGameManager::AppVersion});
    // Hidden if no regions are deployed. The text below is set in either case.
    regionSelectContainer->SetActive(!CloudRegion::Deployed().empty());
    regionText->Show(CloudRegion::GetNameForRegionCode(UserData::Instance()->RegionPref()));
}

void SettingsWindow2::OpenLanguageSelect() {
    GetComponent<NbWindow>()->CloseWindow();
    engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("menu/LanguageSelection");
    LocalizationManager::OnLanguageChangedEvent.Subscribe(window, [](const LocalizedLanguage&) {
        // Unsubscribing first keeps one subscription at most. If the player changes the language
        // twice before the menu reloads, the settings still open once.
        engine::SceneManager::onSceneLoaded.Unsubscribe(&ReopenInNewMenu);
        engine::SceneManager::onSceneLoaded.Subscribe(&ReopenInNewMenu);
    });
}

void SettingsWindow2::OpenRegionSelect() {
    GetComponent<NbWindow>()->CloseWindow();
    engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("menu/RegionSelection");
    // Tied to confirming: leaving the region window in another way doesn't trigger this
    // subscription.
    window->GetComponent<RegionSelectController>()->onConfirmed.Subscribe(&ReopenSettings);
}

void SettingsWindow2::ContactUs() {
    // Both paths end in the same mail; the flag only skips the popup.
    if (bypassConfirm) return OpenFeedbackMail();
    StandardUIController::ShowGenericPopup({.title = "ContactUsTitle",
                                            .messages = {{"ContactUsMsg"}},
                                            .okText = "txtEmail",
                                            .cancelText = "txtCancel",
                                            .onOk = &OpenFeedbackMail});
}

void SettingsWindow2::Privacy() {
    // If privacy options are required, the popup with its plain link to the policy is not enough,
    // so this case is handled first and returns.
    if (services::Consent::Instance().privacyOptionsRequired)
        return WebPages::OpenPrivacy(); // lets the player change their consent
    StandardUIController::ShowGenericPopup(
        {.title = "txtPrivacyPolicy",
         .messages = {{"PrivacyPolicyMsg"}},
         .okText = "txtPrivacyPolicy",
         .cancelText = "txtCancel",
         .onOk = [] { services::Links::Open(Deployment::Text("pages/privacyPolicy")); }});
}

void SettingsWindow2::Terms() { WebPages::ShowTermsOfUse(); }

void SettingsWindow2::RateMe() {
    RatingPrompt::ShowRateDialog(StandardUIController::Instance()->ContentContainer(), true);
}
