#include "game/menu/SettingsWindow2.h"

#include "engine/ui/widgets/Toggle.h"
#include "game/core/NbGameManager.h"
#include "game/app/links/SupportMail.h"
#include "game/core/settings/Deployment.h"
#include "game/device/AudioManager.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/menu/shell/StandardUIController.h"
#include "services/links/Links.h"

static const engine::Registered<SettingsWindow2> registeredSettingsWindow2;

void SettingsWindow2::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("soundToggle", soundToggle)("musicToggle", musicToggle)("languageText", languageText)("versionText", versionText);
    f.Method("OpenLanguageSelect", this, &SettingsWindow2::OpenLanguageSelect);
    f.Method("ContactUs", this, &SettingsWindow2::ContactUs);
    f.Method("Privacy", this, &SettingsWindow2::Privacy);
    f.Method("RateMe", this, &SettingsWindow2::RateMe);
}

void SettingsWindow2::OnStart() {
    soundToggle->SetOnSilently(!AudioManager::MuteSFX());
    musicToggle->SetOnSilently(!AudioManager::MuteMusic());
    soundToggle->onChanged.Subscribe(this, &SettingsWindow2::ApplyAudio);
    musicToggle->onChanged.Subscribe(this, &SettingsWindow2::ApplyAudio);
    languageText->SetText(LocalizationManager::CurrentLanguage().languageDisplayName);
    versionText->SetFormatValues({NbGameManager::AppVersion});
}

void SettingsWindow2::ApplyAudio(bool) {
    AudioManager::ChangeAudioSettings(!soundToggle->IsOn(), !musicToggle->IsOn());
}

void SettingsWindow2::OpenLanguageSelect() {
    GetComponent<NbWindow>()->CloseWindow();
    StandardUIController::Instance()->OpenWindow("menu/LanguageSelection");
}

void SettingsWindow2::ContactUs() {
    StandardUIController::ShowGenericPopup({.title = "ContactUsTitle",
                                            .messages = {{"ContactUsMsg"}},
                                            .okText = "txtEmail",
                                            .cancelText = "txtCancel",
                                            .onOk = [] { SupportMail::OpenContactEmail("Feedback"); }});
}

void SettingsWindow2::Privacy() {
    StandardUIController::ShowGenericPopup(
        {.title = "txtPrivacyPolicy",
         .messages = {{"PrivacyPolicyMsg"}},
         .okText = "txtPrivacyPolicy",
         .cancelText = "txtCancel",
         .onOk = [] { services::Links::Open(Deployment::Text("pages/privacyPolicy")); }});
}

void SettingsWindow2::RateMe() {
    RatingPrompt::ShowRateDialog(StandardUIController::Instance()->ContentContainer(), true);
}
