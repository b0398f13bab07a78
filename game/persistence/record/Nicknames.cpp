/*
 * Makes guest names from the device's installation id and reduces entered names to the permitted
 * characters.
 */
#include "game/persistence/record/Nicknames.h"

#include "engine/core/Text.h"
#include "game/core/utilities/NbRandom.h"
#include "services/device/Device.h"

std::string Nicknames::GenerateGuestName() {
    // Unsigned, because a negative hash would give a negative remainder. A hash of -1 becomes
    // 4294967295, whose remainder is 795, so the name is "Guest895".
    const auto number = static_cast<std::uint32_t>(NbMethods::Hash(services::Device::InstallationId()));
    return "Guest" + std::to_string(100 + number % 900);
}

std::string Nicknames::Sanitize(const std::string& name) {
    constexpr std::string_view refused = ".$[]#/";
    std::string kept;
    for (const char letter : name)
        if (letter >= ' ' && letter <= '~' && refused.find(letter) == std::string_view::npos) kept += letter;
    // Trims after filtering, since a removed character can expose a space: "# Ann" becomes " Ann"
    // and then "Ann". The view points into `kept`, so the result is copied.
    const std::string_view trimmed = engine::text::Trim(kept);
    return trimmed.empty() ? GenerateGuestName() : std::string(trimmed);
}
