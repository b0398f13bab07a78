/*
 * A label that remembers its tag and values, so that Localize can rebuild the text and font
 * whenever the label is enabled or the language changes. Show and a recognised SetText store a
 * tag; other texts clear it and stay as they are.
 */
#include "game/ui/localization/LocalizedTMPro.h"

#include "engine/scene/Scene.h"

static const engine::Registered<LocalizedTMPro> registeredLocalizedTMPro;

const engine::PermanentSubscription LocalizedTMPro::followsLanguage(LocalizationManager::OnLanguageChangedEvent,
                                                                    &LocalizedTMPro::OnLanguageChanged);

void LocalizedTMPro::OnLanguageChanged(const LocalizedLanguage&) {
    for (LocalizedTMPro* label : engine::SceneManager::FindAll<LocalizedTMPro>()) label->Localize();
}

void LocalizedTMPro::Describe(engine::Fields& f) {
    Label::Describe(f);
    f("txtTag", txtTag)("formattedValues", formattedValues)("ownFont", ownFont);
    localization.Describe(f);
}

void LocalizedTMPro::Localize() {
    SetFontByLanguage();
    // Without any tag, the text came from code and only the font follows the language.
    if (!txtTag.empty() || !localization.randomTxtTags.empty())
        Label::SetText(localization.TextOf(txtTag, formattedValues));
}

void LocalizedTMPro::SetFontByLanguage() {
    const std::string own = ownFont.empty() ? FontName() : ownFont, wanted = LocalizationBase::FontFor(own);
    // Remembers the replaced font: if "display" gives way to "text", ownFont holds "display" until
    // a language allows it again, and is then cleared.
    ownFont = wanted != own ? own : "";
    if (wanted != FontName()) SetFont(wanted);
}

void LocalizedTMPro::Show(const LocText& text) {
    txtTag = text.Tag();
    formattedValues = text.TagValues();
    Label::SetText(txtTag.empty() ? text.Get() : localization.TextOf(txtTag, formattedValues));
}

void LocalizedTMPro::SetFormatValues(LocText::Values values) {
    formattedValues = std::move(values);
    Localize();
}

void LocalizedTMPro::SetText(std::string text) {
    if (const auto known = localization.Recognise(text)) return Show(*known);
    // Otherwise the next Localize would overwrite this text with that of the old tag.
    txtTag.clear();
    Label::SetText(std::move(text));
}

void LocalizedTMPro::SetPlainText(std::string text) {
    txtTag.clear();
    Label::SetPlainText(std::move(text));
}
