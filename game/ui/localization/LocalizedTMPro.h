#pragma once

#include "engine/ui/Label.h"
#include "game/core/texts/LocText.h"
#include "game/ui/localization/LocalizationBase.h"

/// The game's label. It shows the text of a tag and follows the language:
///
///     <LocalizedTMPro txtTag="txtPlay"/>
///
/// What code puts there as final text stays as it is, unless the label knows it (see `LocalizationBase`).
class LocalizedTMPro : public engine::Label {
public:
    void Show(const LocText& text);
    /// The same tag with other values in its places.
    void SetFormatValues(LocText::Values values);
    /// A final text. What players wrote goes through `SetPlainText`, which shows no tags.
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
    std::string ownFont; ///< While the language has put another one in its place.
};
