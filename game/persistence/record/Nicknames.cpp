#include "game/persistence/record/Nicknames.h"

#include "engine/core/Text.h"
#include "game/core/NbRandom.h"

std::string Nicknames::GenerateGuestName() { return "Guest" + std::to_string(NbRandom::Range(100, 1000)); }

std::string Nicknames::Sanitize(const std::string& name) {
    constexpr std::string_view refused = ".$[]#/";
    std::string kept;
    for (const char letter : name)
        if (letter >= ' ' && letter <= '~' && refused.find(letter) == std::string_view::npos) kept += letter;
    const std::string_view trimmed = engine::text::Trim(kept);
    return trimmed.empty() ? GenerateGuestName() : std::string(trimmed);
}
