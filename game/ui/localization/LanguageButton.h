#pragma once

#include "game/ui/framework/NbButton.h"

class LocalizedTMPro;
struct LocalizedLanguage;

/// A row of the language list. The current language is marked.
class LanguageButton : public NbButton {
public:
    void SetLanguage(const LocalizedLanguage& language);
    void Describe(engine::Fields& f) override;

private:
    void OnLanguageButtonPressed();

    std::string languageCode;
    engine::Ref<LocalizedTMPro> nameText;
    engine::Ref<engine::SceneObject> imgSelected;
};
