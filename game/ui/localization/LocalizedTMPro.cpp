#include "game/ui/localization/LocalizedTMPro.h"

#include "engine/scene/Scene.h"

static const engine::Registered<LocalizedTMPro> registeredLocalizedTMPro;

const bool LocalizedTMPro::followsLanguage =
    (LocalizationManager::OnLanguageChangedEvent.Subscribe(&LocalizedTMPro::OnLanguageChanged), true);

void LocalizedTMPro::OnLanguageChanged(const LocalizedLanguage&) {
    for (LocalizedTMPro* label : engine::SceneManager::FindAll<LocalizedTMPro>()) label->Localize();
}

void LocalizedTMPro::Describe(engine::Fields& f) {
    Label::Describe(f);
    f("txtTag", txtTag)("formattedValues", formattedValues);
}

void LocalizedTMPro::Localize() {
    if (!txtTag.empty()) Label::SetText(LocText(txtTag, formattedValues).Get());
}

void LocalizedTMPro::Show(const LocText& text) {
    txtTag = text.Tag();
    formattedValues = text.TagValues();
    Label::SetText(text.Get());
}

void LocalizedTMPro::SetFormatValues(LocText::Values values) {
    formattedValues = std::move(values);
    Localize();
}

void LocalizedTMPro::SetText(std::string text) {
    txtTag.clear();
    Label::SetText(std::move(text));
}

void LocalizedTMPro::SetPlainText(std::string text) {
    txtTag.clear();
    Label::SetPlainText(std::move(text));
}
