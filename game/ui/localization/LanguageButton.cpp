/*
 * Turns a button into the row of one language. SetLanguage stores the language's code, marks the
 * row if that language is current, and subscribes the handler that requests the language when the
 * row is pressed. Until then, a press has no effect here.
 */
#include "game/ui/localization/LanguageButton.h"

#include "engine/text/Look.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<LanguageButton> registeredLanguageButton;

void LanguageButton::Describe(engine::Fields& f) {
    NbButton::Describe(f);
    f("nameText", nameText)("imgSelected", imgSelected);
}

void LanguageButton::SetLanguage(const LocalizedLanguage& language) {
    object->name = language.languageName;
    languageCode = language.languageCode;
    nameText->SetText(language.languageDisplayName);
    // The current font may lack this language's letters.
    if (!language.fontAsset.empty()) nameText->SetFont(language.fontAsset);
    const bool isCurrent = languageCode == LocalizationManager::CurrentLanguage().languageCode;
    imgSelected->SetActive(isCurrent);
    if (isCurrent) nameText->color = engine::Look::ColorNamed("textOnAccent");
    onClick.Subscribe(this, &LanguageButton::OnLanguageButtonPressed);
}

void LanguageButton::OnLanguageButtonPressed() {
    // Compares at the time of the press, as the current language may have changed since the row
    // was filled. Pressing the current one requests nothing.
    if (languageCode != LocalizationManager::CurrentLanguage().languageCode)
        LocalizationManager::RequestLanguageBundle(languageCode);
}
