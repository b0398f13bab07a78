/*
 * Converts between bundle kinds and their names. One table serves both directions: a kind's value
 * is its position there, so one function indexes the table and the other searches it and turns the
 * position back into a kind. Suffixes aren't in the table, so a name such as "fonts_p1" has to be
 * stripped before its kind can be looked up.
 */
#include "game/core/bundles/BundleType.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <array>
#include <iterator>

namespace {
// In the order of `BundleType`.
constexpr auto names = std::to_array<std::string_view>({"battlepass",
                                                        "pointevent",
                                                        "fonts",
                                                        "emotes",
                                                        "avatars",
                                                        "specialevent",
                                                        "tutorial",
                                                        "data",
                                                        "salebanners",
                                                        "cassettedata",
                                                        "databases",
                                                        "gameboard",
                                                        "popups",
                                                        "localization",
                                                        "languageenglish",
                                                        "languagefrench",
                                                        "languagespanish",
                                                        "languageportuguese",
                                                        "languagegerman",
                                                        "languagedutch",
                                                        "languagedanish",
                                                        "languageswedish",
                                                        "languageitalian",
                                                        "languagepolish",
                                                        "languageczech",
                                                        "languagechinese",
                                                        "languagekorean",
                                                        "languagehindi",
                                                        "languagejapanese",
                                                        "gamedata"});
// Relies on `GameData` staying last: its value is 29, so the table needs 30 names. Only the number
// of entries is compared, so a new kind must be inserted at the same position in both lists.
static_assert(names.size() == static_cast<std::size_t>(BundleType::GameData) + 1);
} // namespace

// `at` throws `std::out_of_range` if a number outside the enumeration was cast to `BundleType`.
std::string GetBundleName(BundleType type) { return std::string(names.at(static_cast<std::size_t>(type))); }

std::string StripBundleSuffix(std::string name) {
    // The suffixes are removed in turn, so "fonts_ondemand" and "fonts_p1" both become "fonts".
    name = engine::text::Replace(std::move(name), bundleSuffixOnDemand, "");
    return engine::text::Replace(std::move(name), bundleSuffixP1, "");
}

// "Tutorial" is lowered to "tutorial", found at position 6 and returned as `BundleType::Tutorial`.
// Callers can't tell an unknown name from "data", since both give `Data`.
BundleType BundleTypeOf(std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), engine::text::Lower(name));
    return found != names.end() ? static_cast<BundleType>(std::distance(names.begin(), found)) : BundleType::Data;
}
