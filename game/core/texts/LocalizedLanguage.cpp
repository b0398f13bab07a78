/*
 * Ties each field of a language record to its key in the settings file, so a renamed key no longer
 * matches settings already written.
 */
#include "game/core/texts/LocalizedLanguage.h"

#include "engine/core/Fields.h"

void LocalizedLanguage::Describe(engine::Fields& f) {
    f("languageName", languageName)("languageDisplayName", languageDisplayName)("languageCode", languageCode)(
        "fontLanguage", fontLanguage)("isLanguageEnabled", isLanguageEnabled)("glyphTable", glyphTable);
    f("fontAsset", fontAsset)("disableBoldText", disableBoldText);
    f("assetBundleName", assetBundleName)("fontAssetName", fontAssetName);
}
