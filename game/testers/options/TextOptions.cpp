#include "engine/core/Text.h"
#include "game/core/testers/Option.h"
#include "game/core/texts/LocText.h"
#include "game/core/utilities/StringUtils.h"

namespace TextOptions {
namespace {

std::string sampleText = "Café à la carte";

std::string NameOfMatchResource(bool capitalized, bool plural) {
    const std::string noun = LocText(plural ? "txtHammers" : "txtHammer").Get();
    return capitalized ? noun : engine::text::Lower(noun);
}

const testers::Option options[] = {
    {"Texts",
     "MatchResource",
     [] { return NameOfMatchResource(true, false) + ", " + NameOfMatchResource(false, true); },
     {.sort = 2}},
    {"Texts", "SampleText", &sampleText},
    {"Texts", "SampleWithoutAccents", [] { return StringUtils::RemoveDiacritics(sampleText); }, {.sort = 1}},
    {"Texts", "SampleInAddress", [] { return StringUtils::EscapeUrl(sampleText); }, {.sort = 1}},
};

} // namespace
} // namespace TextOptions
