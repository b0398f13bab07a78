/*
 * Fills the list on start with one button for each language, in the order given by the
 * LocalizationManager. The buttons handle everything after that themselves.
 */
#include "game/ui/localization/LanguageSelection.h"

#include "game/core/texts/LocalizationManager.h"
#include "game/ui/localization/LanguageButton.h"

static const engine::Registered<LanguageSelection> registeredLanguageSelection;

void LanguageSelection::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("languageButtonTemplate", languageButtonTemplate)("languageListContent", languageListContent);
}

void LanguageSelection::OnStart() {
    // The template needs a LanguageButton on its top object, as the component is looked up there.
    for (const LocalizedLanguage& language : LocalizationManager::Languages())
        engine::Instantiate(*languageButtonTemplate, languageListContent.Get())
            ->GetComponent<LanguageButton>()
            ->SetLanguage(language);
}
