#pragma once

#include <string>

namespace engine {
class Fields;
}

/// A language that the game knows, as "LocalizationSettings.json" lists it.
struct LocalizedLanguage {
    std::string languageName;        ///< As a device names its language, in English: "German".
    std::string languageDisplayName; ///< As those who speak it say: "Deutsch".
    std::string languageCode;        ///< Two capital letters, which its text files end with: "strings-DE".
    std::string fontLanguage;        ///< What decides the shape of letters that languages share: "zh-Hans".
    bool isLanguageEnabled = true;
    std::string fontAsset;        ///< A font for all its labels, in place of their own.
    bool disableBoldText = false; ///< Its letters clog in the heavy font.
    std::string assetBundleName;  ///< A bundle on demand that is fetched when the player chooses the language.
    std::string fontAssetName;    ///< A font in that bundle.
    std::string glyphTable;       ///< A resource, for fonts that need the `HindiCorrector`.

    void Describe(engine::Fields& f);
};
