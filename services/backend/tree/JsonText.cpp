/*
 * Validates JSON once, and then reads and edits it by scanning the text instead of building a tree
 * of values. `Checked` runs the library's parser with a `Checker` that keeps no values, and the
 * scanning functions rely on such valid input. `Members` splits an object into names and views of
 * its values, `Find`, `FindDeep` and `With` build on it, and `Object` joins members again. The
 * views point into the caller's text, which must outlive them.
 */
#include "services/backend/tree/JsonText.h"

#include "services/backend/RefusedRequest.h"
#include "services/backend/tree/Paths.h"

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>

namespace services::backend::json {
namespace {

constexpr std::string_view whitespace = " \t\r\n";

// A callback that returns false stops the parser and makes `sax_parse` fail. Scalar values pass,
// so only names, nesting and syntax can be refused.
class Checker final : public nlohmann::json::json_sax_t {
public:
    explicit Checker(std::size_t maxDepth) : maxDepth(maxDepth) {}

    bool null() override { return true; }
    bool boolean(bool) override { return true; }
    bool number_integer(number_integer_t) override { return true; }
    bool number_unsigned(number_unsigned_t) override { return true; }
    bool number_float(number_float_t, const string_t&) override { return true; }
    bool string(string_t&) override { return true; }
    bool binary(binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Open(); }
    bool start_array(std::size_t) override { return Open(); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(string_t& name) override {
        if (!IsKey(name)) return false;
        const std::size_t hash = std::hash<std::string>()(name);
        names.emplace_back(hash, std::move(name));
        return true;
    }
    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception&) override { return false; }

private:
    bool Open() {
        // Arrays are recorded too, so that `Close` can pop one opening for either kind. With a
        // `maxDepth` of 2, `[[1]]` passes, but the third bracket of `[[[1]]]` is refused.
        openings.push_back(names.size());
        return openings.size() <= maxDepth;
    }
    /// Rejects duplicate names: the rules would check the first of two members, but a game would read the last.
    bool Close() {
        // Inner objects have already erased their names, so only this object's own are left from
        // here on. In `{"a":{"a":1},"b":2}`, the inner `a` is gone before `b` arrives, and can't
        // collide with the outer one.
        const auto first = names.begin() + static_cast<std::ptrdiff_t>(openings.back());
        std::sort(first, names.end());
        const bool isUnique = std::adjacent_find(first, names.end()) == names.end();
        names.erase(first, names.end());
        openings.pop_back();
        return isUnique;
    }

    std::size_t maxDepth;
    /// The hashes and names of all members of the open objects. Strangers can send 4 MB of tiny members, and sorting
    /// them by hash takes only a fraction of the time of a set for each object.
    std::vector<std::pair<std::size_t, std::string>> names;
    std::vector<std::size_t> openings; ///< The index of the first name of each open object or array.
};

std::size_t EndOfString(std::string_view text, std::size_t at) {
    // Skips whatever follows a backslash, so an escaped quote doesn't end the string: for `"a\"b"`
    // from 0, the result is 6, just past the last quote.
    for (++at; text.at(at) != '"'; ++at)
        if (text[at] == '\\') ++at;
    return at + 1;
}

std::size_t EndOfValue(std::string_view text, std::size_t at) {
    if (text.at(at) == '"') return EndOfString(text, at);
    if (text[at] != '{' && text[at] != '[') return text.find_first_of(",} \t\r\n", at);
    // Strings are skipped whole, so brackets inside them don't count. One counter is enough for
    // both kinds of brackets, because valid JSON closes them in the right order.
    for (int depth = 0;;) {
        const char letter = text.at(at);
        at = letter == '"' ? EndOfString(text, at) : at + 1;
        if (letter == '{' || letter == '[') ++depth;
        else if ((letter == '}' || letter == ']') && --depth == 0) return at;
    }
}

} // namespace

std::string_view Checked(std::string_view text, std::size_t maxDepth) {
    // The parser would stop at a zero byte, and skip a byte order mark.
    const bool isPlain = text.find('\0') == text.npos && !text.starts_with('\xef');
    Checker checker(maxDepth);
    Require(isPlain && nlohmann::json::sax_parse(text, &checker),
            "Invalid JSON, nested too deeply, or with a member name that is duplicate or contains # $ . / [ ]");
    text.remove_prefix(text.find_first_not_of(whitespace));
    return text.substr(0, text.find_last_not_of(whitespace) + 1);
}

std::vector<Member> Members(std::string_view text) {
    std::vector<Member> members;
    if (!IsObject(text)) return members;
    // Values are skipped whole, so the next quote can only open a name. In `{"a": 1, "b":[2]}`,
    // the value of `a` spans 6 to 7, the next name starts at 9, and after `[2]` no quote is left.
    for (std::size_t name = text.find('"'); name != text.npos;) {
        const std::size_t nameEnd = EndOfString(text, name);
        const std::size_t value = text.find_first_not_of(whitespace, text.find(':', nameEnd) + 1);
        const std::size_t valueEnd = EndOfValue(text, value);
        members.push_back({*AsString(text.substr(name, nameEnd - name)), text.substr(value, valueEnd - value)});
        name = text.find('"', valueEnd);
    }
    return members;
}

std::string Object(const std::vector<Member>& members) {
    std::string text = "{";
    for (const Member& member : members) {
        if (text.size() > 1) text += ',';
        text.append(Quoted(member.name)).append(":").append(member.value);
    }
    return text += '}';
}

Text Find(Text text, std::string_view name) {
    for (const Member& member : Members(text.value_or("")))
        if (member.name == name) return member.value;
    return std::nullopt;
}

Text FindDeep(Text text, std::span<const std::string> names) {
    for (const std::string& name : names) text = Find(text, name);
    return text;
}

std::optional<std::string> With(Text text, std::span<const std::string> names, Text value) {
    // At the end of the path, the value replaces whatever was there. Setting `a`, `c` to 2 in
    // `{"a":{"b":1}}` gives `{"a":{"b":1,"c":2}}`, while removing `a`, `b` gives `{"a":{}}`:
    // emptied parents stay.
    if (names.empty()) return std::optional<std::string>(value);
    std::vector<Member> members = Members(text.value_or(""));
    const auto member = std::ranges::find(members, names.front(), &Member::name);
    const bool isThere = member != members.end();
    if (!isThere && !value) return std::optional<std::string>(text);

    // A missing member implies a value by now, so `inner` is only empty if there is a member to
    // erase. It must live until `Object` has copied it, because `Member::value` is just a view.
    const auto inner = With(isThere ? Text(member->value) : std::nullopt, names.subspan(1), value);
    if (!inner) members.erase(member);
    else if (isThere) member->value = *inner;
    else members.push_back({names.front(), *inner});
    return Object(members);
}

std::optional<std::string> AsString(Text text) {
    if (!text || !text->starts_with('"')) return std::nullopt;
    if (text->find('\\') == text->npos) return std::string(text->substr(1, text->size() - 2));
    return nlohmann::json::parse(*text).get<std::string>();
}

std::optional<std::int64_t> AsInteger(Text text) {
    if (!text) return std::nullopt;
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), number);
    // The whole text must be consumed, so `1.5` and `1e3` return nothing, and neither does a
    // number that doesn't fit into 64 bits.
    return error == std::errc() && end == text->data() + text->size() ? std::optional(number) : std::nullopt;
}

std::string Quoted(std::string_view text) {
    // Bytes above 127 fail this test whether `char` is signed or not, so they go to `dump`, which
    // would throw on invalid UTF-8 without `replace`.
    const auto isPlain = [](char letter) { return letter >= ' ' && letter <= '~' && letter != '"' && letter != '\\'; };
    if (std::ranges::all_of(text, isPlain)) return '"' + std::string(text) + '"';
    return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

} // namespace services::backend::json
