#include "services/backend/tree/Paths.h"

#include "services/backend/RefusedRequest.h"

#include <algorithm>
#include <bit>

namespace services::backend {
namespace {

constexpr std::size_t longestPath = 512, maxKeys = 32;

bool IsControl(unsigned char letter) { return letter < 32 || letter == 127; }

Keys SplitAtSlashes(std::string_view path) {
    Require(path.size() <= longestPath && IsPlainText(path, longestPath), "Invalid path");
    Keys keys;
    for (std::size_t start = 0; start < path.size();) {
        const std::size_t end = std::min(path.find('/', start), path.size());
        if (end > start) keys.emplace_back(path.substr(start, end - start));
        start = end + 1;
    }
    Require(!keys.empty() && keys.size() <= maxKeys, "Invalid path");
    return keys;
}

} // namespace

Keys KeysOfNode(std::string_view path) {
    Keys keys = SplitAtSlashes(path);
    Require(std::ranges::all_of(keys, IsKey), "A path can't contain # $ . [ ]");
    return keys;
}

Keys KeysOfFile(std::string_view path) {
    Keys keys = SplitAtSlashes(path);
    for (const std::string& key : keys) Require(key != "." && key != "..", "Invalid path");
    return keys;
}

std::string PathOf(std::span<const std::string> keys) {
    std::string path;
    for (const std::string& key : keys) (path += path.empty() ? "" : "/") += key;
    return path;
}

std::string_view LastKey(std::string_view path) { return path.substr(path.rfind('/') + 1); }

bool IsKey(std::string_view text) {
    return std::ranges::none_of(text, IsControl) && text.find_first_of("#$./[]") == text.npos;
}

std::optional<std::size_t> CountCharacters(std::string_view text) {
    constexpr char32_t minCodePoint[] = {0, 0, 0x80, 0x800, 0x10000};
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size(); ++count) {
        const auto first = static_cast<unsigned char>(text[at++]);
        const int length = std::countl_one(first);
        if (length == 0) continue;
        if (length == 1 || length > 4) return std::nullopt;
        char32_t code = first & (0x7f >> length);
        for (int i = 1; i < length; ++i) {
            if (at == text.size() || (text[at] & 0xc0) != 0x80) return std::nullopt;
            code = code << 6 | (text[at++] & 0x3f);
        }
        if (code < minCodePoint[length] || code > 0x10ffff || (code >= 0xd800 && code < 0xe000)) return std::nullopt;
    }
    return count;
}

bool IsPlainText(std::string_view text, std::size_t maxCharacters) {
    const auto count = CountCharacters(text);
    return count && *count <= maxCharacters && std::ranges::none_of(text, IsControl);
}

bool IsDigits(std::string_view text) { return !text.empty() && text.find_first_not_of("0123456789") == text.npos; }

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}

} // namespace services::backend
