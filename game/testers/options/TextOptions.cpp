#include "game/core/testers/Option.h"
#include "game/core/utilities/StringUtils.h"

namespace TextOptions {
namespace {

std::string sampleText = "Café à la carte";

const testers::Option options[] = {
    {"Texts", "SampleText", &sampleText},
    {"Texts", "SampleWithoutAccents", [] { return StringUtils::RemoveDiacritics(sampleText); }, {.sort = 1}},
    {"Texts", "SampleInAddress", [] { return StringUtils::EscapeUrl(sampleText); }, {.sort = 1}},
};

} // namespace
} // namespace TextOptions
