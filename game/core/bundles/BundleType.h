#pragma once

#include <string>
#include <string_view>

/// The kinds of content bundle. A kind's bundle has its name in lower case; it may also be published with a suffix.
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
/// The kind that a bundle's name says, whatever its case. `Data` when it says none, as with every suffix.
BundleType BundleTypeOf(std::string_view name);
