/*
 * Converts JSON to a form that survives the cloud's database, and back. An upload goes through
 * Read, which adds missing quotation marks, and then Encode, which rewrites names and values from
 * the top down; a download goes through the same Read without a mark, and then Decode. Text that
 * already looks encoded is itself changed on the way up, so that Decode can tell it from a real
 * mark. A change to one direction therefore needs the matching change in the other. Nothing is
 * kept between calls.
 */
#include "game/persistence/transfer/RTDBUtils.h"

#include <charconv>
#include <fmt/core.h>

namespace RTDBUtils {
namespace {

using Json = nlohmann::ordered_json;

constexpr std::string_view emptyName = "thisKeyWasReplacedBecauseItWasEmpty";
constexpr int deepest = 64;
/// Marks a name that had no quotation marks, until it is encoded.
constexpr std::string_view bareMark = "\x01"
                                      "bare:",
                           bareMarkInJson = "\\u0001bare:";

bool IsDigitsAndDots(std::string_view text) {
    return !text.empty() && text.find_first_not_of("0123456789.") == text.npos;
}

/// "_1.5", "_{}_" and "_[]_" are the encoded forms of a number, an empty object and an empty list. A real string that
/// looks like one of these forms, with any number of underscores in front, gets another underscore.
bool LooksEncoded(std::string_view text) {
    const std::size_t underscores = text.find_first_not_of('_');
    if (underscores == 0 || underscores == text.npos) return false;
    const std::string_view rest = text.substr(underscores);
    return IsDigitsAndDots(rest) || rest == "{}_" || rest == "[]_";
}

/// "_12" stands for a name that was written as a number.
bool IsNumberName(std::string_view name) { return name.starts_with('_') && IsDigitsAndDots(name.substr(1)); }

// Writes an illegal character as its code between "%(" and ")%", so "a.b" becomes "a%(46)%b".
// Bytes from 128 up, as in accented letters, stay as they are.
std::string EncodeName(std::string_view name) {
    if (name.empty()) return std::string(emptyName);
    std::string encoded;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const auto code = static_cast<unsigned char>(name[i]);
        const bool isIllegal = code < 32 || code == 127 || std::string_view("#$./[]").find(name[i]) != name.npos;
        // A legal name can look like something that DecodeName would undo. Encoding one character
        // breaks the likeness: "_12" becomes "%(95)%12".
        const bool wouldMislead =
            name.substr(i).starts_with("%(") || (i == 0 && (name == emptyName || IsNumberName(name)));
        if (isIllegal || wouldMislead) encoded += fmt::format("%({})%", int{code});
        else encoded += name[i];
    }
    return encoded;
}

std::string DecodeName(std::string_view name) {
    std::string decoded;
    if (name == emptyName) return decoded;
    if (IsNumberName(name)) name.remove_prefix(1);
    while (!name.empty()) {
        unsigned char code = 0;
        const std::size_t end = name.starts_with("%(") ? name.find(")%") : name.npos;
        const char* const last = name.data() + std::min(end, name.size());
        // The number has to end exactly at ")%", so "%(4x)%" stays plain text. `end > 2` rules out
        // "%()%", where reading also stops there, but without a digit.
        const bool isCode = end != name.npos && std::from_chars(name.data() + 2, last, code).ptr == last && end > 2;
        decoded += isCode && code < 128 ? static_cast<char>(code) : name.front();
        name.remove_prefix(isCode && code < 128 ? end + 2 : 1);
    }
    return decoded;
}

std::string EncodeMarkedName(std::string_view name) {
    if (!name.starts_with(bareMark)) return EncodeName(name);
    name.remove_prefix(bareMark.size());
    const bool isWhole = name.find_first_not_of("0123456789") == name.npos;
    // A bare 12 becomes "_12", while a quoted "12" never had the mark and stays "12". DecodeName
    // turns both into "12".
    return isWhole ? "_" + std::string(name) : EncodeName(name);
}

/// Adds the quotation marks that names lack. A name is any word in front of a colon.
std::string QuoteBareNames(const std::string& json, std::string_view mark) {
    constexpr const char* blanks = " \t\r\n";
    std::string quoted;
    for (std::size_t at = 0, end = 0; at < json.size(); at = end) {
        if (json[at] == '"') {
            // A backslash takes the next character with it, so an escaped quotation mark doesn't
            // end the string. In broken text this can step past the end, which the next line
            // corrects.
            for (end = at + 1; end < json.size() && json[end] != '"';) end += json[end] == '\\' ? 2 : 1;
            end = std::min(end + 1, json.size());
        } else {
            end = std::min(json.find_first_of("\"{}[],: \t\r\n", at), json.size());
            const std::size_t next = json.find_first_not_of(blanks, end);
            // In {12: 7} the 12 has a colon behind it and is a name; the 7 has a brace behind it
            // and is copied unchanged.
            if (end > at && next != json.npos && json[next] == ':') {
                quoted += fmt::format("\"{}{}\"", mark, std::string_view(json).substr(at, end - at));
                continue;
            }
            // At a delimiter the word is empty, and without this step the loop would never move
            // on.
            end = std::max(end, at + 1);
        }
        quoted.append(json, at, end - at);
    }
    return quoted;
}

Json Read(const std::string& json, std::string_view mark) {
    Json value = Json::parse(json, nullptr, false);
    // Text that parses as it stands is used unchanged, so marks appear only after a failed first
    // try. The second parse throws if the quotation marks didn't help.
    return value.is_discarded() ? Json::parse(QuoteBareNames(json, mark)) : value;
}

// `isAmongOthers` is true for the members of a list with several, whose numbers stay numbers:
// {"a": 1.5} becomes {"a": "_1.5"}, but [1.5, 2.5] is unchanged.
Json Encode(const Json& value, bool isAmongOthers, std::vector<std::string>& replaced, int depth) {
    if (depth > deepest) throw std::runtime_error("the JSON is too deep");
    if (value.is_string())
        return LooksEncoded(value.get_ref<const std::string&>()) ? Json('_' + value.get<std::string>()) : value;
    if (value.is_number())
        return !isAmongOthers && ShouldStringifyValue(value.dump()) ? Json('_' + value.dump()) : value;
    if (!value.is_structured()) return value;
    // At the top an empty object stays {}, while further down it becomes the string "_{}_".
    if (value.empty() && depth > 0) return '_' + value.dump() + '_';

    Json encoded(value.type());
    for (const auto& [name, member] : value.items()) {
        if (value.is_array()) {
            encoded.push_back(Encode(member, value.size() > 1, replaced, depth + 1));
            continue;
        }
        const std::string legal = EncodeMarkedName(name);
        if (legal != name) replaced.push_back(name.starts_with(bareMark) ? name.substr(bareMark.size()) : name);
        encoded[legal] = Encode(member, false, replaced, depth + 1);
    }
    return encoded;
}

Json Decode(const Json& value, int depth) {
    if (depth > deepest) throw std::runtime_error("the JSON is too deep");
    if (value.is_string()) {
        const auto& text = value.get_ref<const std::string&>();
        if (!LooksEncoded(text)) return value;
        // A second underscore means a real string: "__1.5" loses one and comes back as the text
        // "_1.5", not as a number.
        if (text[1] == '_') return text.substr(1);
        return Json::parse(text.substr(1, text.size() - (text.ends_with('_') ? 2 : 1)));
    }
    if (!value.is_structured()) return value;

    Json decoded(value.type());
    for (const auto& [name, member] : value.items()) {
        if (value.is_array()) decoded.push_back(Decode(member, depth + 1));
        else decoded[DecodeName(name)] = Decode(member, depth + 1);
    }
    return decoded;
}

} // namespace

bool ShouldStringifyValue(std::string_view number) {
    constexpr std::size_t maxExactDigits = 16;
    if (!IsDigitsAndDots(number)) return false;
    if (number.find('.') != number.npos) return true;
    const std::size_t first = number.find_first_not_of('0');
    // Zeros at both ends don't count. 100000000000000000 has one digit that counts and stays a
    // number; 12345678901234567 has 17 and becomes a string.
    return first != number.npos && number.find_last_not_of('0') - first + 1 > maxExactDigits;
}

Sanitized SanitizeJson(const std::string& json, bool replaceKeys) {
    Sanitized result;
    const Json encoded = Encode(Read(json, bareMarkInJson), false, result.replacedKeys, 0);
    // The encoding above also runs when the text is kept, because it fills the list of names.
    result.json = replaceKeys ? encoded.dump() : json;
    return result;
}

Json JsonToRawDictionary(const std::string& json) { return Read(json, ""); }

std::string DictionaryToJson(const Json& node) { return Decode(node, 0).dump(); }

} // namespace RTDBUtils
