/*
 * Parses and edits text byte by byte, independent of the locale. The parsers trim blanks, demand
 * that the rest is one complete value, and otherwise throw through `Fail`, which quotes the
 * untrimmed input. `Split` and `Trim` return views into the caller's characters, so those must
 * outlive the results.
 */
#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>

namespace engine::text {
namespace {

// Changes only A to Z, so the bytes of other UTF-8 characters stay intact.
char LowerChar(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; }

[[noreturn]] void Fail(std::string_view text, const char* wanted) {
    throw std::invalid_argument("'" + std::string(text.substr(0, 60)) + "' is not " + wanted);
}

template <class T> T ParseNumber(std::string_view text, const char* wanted) {
    std::string_view digits = Trim(text);
    // `std::from_chars` rejects a leading plus sign.
    if (digits.starts_with('+')) digits.remove_prefix(1);
    T value{};
    const char* end = digits.data() + digits.size();
    const auto [stopped, error] = std::from_chars(digits.data(), end, value);
    // A number out of range sets `error`, while "12px" stops before `end`; both are refused.
    if (error != std::errc() || stopped != end || digits.empty()) Fail(text, wanted);
    return value;
}

} // namespace

bool ParseBool(std::string_view text) {
    const std::string_view word = Trim(text);
    if (EqualsIgnoreCase(word, "true") || word == "1") return true;
    if (EqualsIgnoreCase(word, "false") || word == "0") return false;
    Fail(text, "true or false");
}

std::int64_t ParseInt(std::string_view text) { return ParseNumber<std::int64_t>(text, "a whole number"); }

double ParseDouble(std::string_view text) {
    const std::string_view word = Trim(text);
    if (word == "Infinity") return std::numeric_limits<double>::infinity();
    if (word == "-Infinity") return -std::numeric_limits<double>::infinity();
    return ParseNumber<double>(text, "a number");
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (;;) {
        const std::size_t at = text.find(separator);
        // Without a further separator, this takes the whole rest. "a,,b" gives "a", "" and "b",
        // and an empty text gives one empty piece.
        pieces.push_back(text.substr(0, at));
        if (at == std::string_view::npos) return pieces;
        text.remove_prefix(at + 1);
    }
}

std::string_view Trim(std::string_view text) {
    const char* blanks = " \t\r\n";
    const std::size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string Lower(std::string_view text) {
    std::string lower(text);
    std::transform(lower.begin(), lower.end(), lower.begin(), LowerChar);
    return lower;
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
    // Texts of different lengths are unequal, because both ends are passed.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return LowerChar(x) == LowerChar(y); });
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    // An empty `what` is found at every position, so the loop would never end.
    if (what.empty()) return text;
    // Continues behind the inserted text, which is not searched again: replacing "aa" by "a" in
    // "aaa" gives "aa".
    for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
    return text;
}

} // namespace engine::text
