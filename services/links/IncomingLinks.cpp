/*
 * Passes a link from the program that was started with it to the running game, through a file.
 * `Leave` writes the file and `Collect` reads and removes it. `Receive` then cuts the address out
 * of a link and raises the event with it.
 */
#include "services/links/IncomingLinks.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "services/push/PushMessages.h"

#include <charconv>

namespace services {

static std::filesystem::path IncomingLinkFile() { return engine::Folders::Data() / "incoming-link"; }

bool IncomingLinks::Leave(std::string_view link) {
    if (link.size() > longest) return false;
    try {
        engine::WriteFile(IncomingLinkFile(), link);
        return true;
    } catch (const std::exception& failure) {
        engine::Log::Warning("Can't pass the link to the game: {}", failure.what());
        return false;
    }
}

std::optional<std::string> IncomingLinks::Collect() {
    engine::FileContent file = engine::ReadFile(IncomingLinkFile());
    std::error_code failure;
    // The link counts only if this call removed the file. So it is returned once, even if two
    // callers read it at the same time.
    if (!file || !std::filesystem::remove(IncomingLinkFile(), failure)) return std::nullopt;
    return std::move(file.bytes);
}

bool IncomingLinks::Receive(std::string_view link, std::string_view head) {
    if (link.size() > longest || !link.starts_with(head)) {
        engine::Log::Warning("No dynamic link received");
        return false;
    }
    link.remove_prefix(head.size());
    // The address ends at the first '&', or with the link. It is cut before unescaping, so
    // "a%26b&c=1" yields "a&b".
    PushMessages::Instance().onDynamicLink(Unescape(link.substr(0, link.find('&'))));
    return true;
}

std::string IncomingLinks::Unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned char letter = 0;
        const char* digits = text.data() + i + 1;
        // `from_chars` also accepts a single digit, so the end is compared: "%4g" stays as it is.
        const bool isEscape =
            text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, letter, 16).ptr == digits + 2;
        plain += isEscape ? static_cast<char>(letter) : text[i];
        // Skips the two digits. What an escape yields isn't read again, so "%2541" becomes "%41".
        if (isEscape) i += 2;
    }
    return plain;
}

} // namespace services
