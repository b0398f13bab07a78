#pragma once

#include <string>
#include <string_view>

/// The kinds of content bundle. The name of a bundle is its kind in lower case, possibly with a suffix.
enum class BundleType {
    BattlePass,
    PointEvent,
    Fonts,
    Emotes,
    Avatars,
    SpecialEvent,
    Tutorial,
    Data,
    SaleBanners,
    CassetteData,
    Databases,
    GameBoard,
    Popups,
    Localization,
    LanguageEnglish,
    LanguageFrench,
    LanguageSpanish,
    LanguagePortuguese,
    LanguageGerman,
    LanguageDutch,
    LanguageDanish,
    LanguageSwedish,
    LanguageItalian,
    LanguagePolish,
    LanguageCzech,
    LanguageChinese,
    LanguageKorean,
    LanguageHindi,
    LanguageJapanese,
    GameData
};

inline constexpr std::string_view bundleSuffixP1 = "_p1";
inline constexpr std::string_view bundleSuffixOnDemand = "_ondemand";

std::string GetBundleName(BundleType type);
std::string StripBundleSuffix(std::string name);
/// Returns the kind with this name, ignoring case. Unknown names, which include all names with a suffix, give `Data`.
BundleType BundleTypeOf(std::string_view name);
