#pragma once

#include <string>

namespace engine {
class Fields;
}

/// A language that the game knows, as "LocalizationSettings.json" lists it.
struct LocalizedLanguage {
    std::string languageName;        ///< The English name, as devices report it: "German".
    std::string languageDisplayName; ///< The name in the language itself: "Deutsch".
    std::string languageCode;        ///< Two capital letters, which end the names of its text files: "strings-DE".
    std::string fontLanguage;        ///< Decides the shapes of letters that languages share: "zh-Hans".
    bool isLanguageEnabled = true;
    std::string fontAsset;        ///< A font that localized labels use instead of their own.
    bool disableBoldText = false; ///< Set if the language is hard to read in bold.
    std::string assetBundleName;  ///< The language's on-demand bundle, if it has one.
    std::string fontAssetName;    ///< A font in that bundle.
    std::string glyphTable;       ///< The path of `HindiCorrector`'s table, if the font needs it.

    void Describe(engine::Fields& f);
};
