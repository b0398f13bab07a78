#pragma once

#include "engine/ui/Label.h"
#include "game/core/texts/LocText.h"
#include "game/ui/localization/LocalizationBase.h"

/// The game's standard label. It shows the text for a tag in the player's language:
///
///     <LocalizedTMPro txtTag="txtContinue"/>
///
/// `SetText` doesn't translate a text, unless it matches one of `LocalizationBase::additionalTags`.
class LocalizedTMPro : public engine::Label {
public:
    void Show(const LocText& text);
    /// Keeps the tag, but replaces the values in its text.
    void SetFormatValues(LocText::Values values);
    /// Shows a text that needs no translation. For text that players wrote, use `SetPlainText`, which ignores markup.
    void SetText(std::string text);
    void SetPlainText(std::string text);

    void Describe(engine::Fields& f) override;
    void OnEnable() override { Localize(); }

private:
    static void OnLanguageChanged(const LocalizedLanguage&);
    static const engine::PermanentSubscription followsLanguage;
    void Localize();
    void SetFontByLanguage();

    std::string txtTag;
    LocText::Values formattedValues;
    LocalizationBase localization;
    std::string ownFont; ///< The label's original font, while the language requires another one.
};
