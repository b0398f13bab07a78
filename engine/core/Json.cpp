/*
 * Turns described records into a JSON tree and back. The writer and the reader are both visitors
 * with a stack of node pointers: entering a field or element pushes its node, leaving pops it, and
 * values are written to or read from the top. An exception leaves the reader's stack where the
 * visit stopped, and DropFailed uses that to remove the bad value. If a listener was set before a
 * reader was made from text, the reader's destructor reports where the visit failed or, after a
 * success, which values weren't looked up.
 */
#include "engine/core/Json.h"

#include "engine/core/JsonAudit.h"
#include "engine/core/Text.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <unordered_set>

namespace engine {

using json = nlohmann::ordered_json;

// ---------------------------------------------------------------- writing

class JsonWriter::Impl : public Fields {
public:
    json root;
    // Only the top node gets new children. Growing it may move its earlier children in memory, but
    // those have been left by then, so the pointers on the stack stay valid.
    std::vector<json*> stack{&root};

    json& Top() { return *stack.back(); }

    bool Enter(const char* name, void*, AssignFunction) override {
        // Fields that are written straight to the root come without a call to Record, so the first
        // of them creates the object.
        if (!Top().is_object()) Top() = json::object();
        stack.push_back(&Top()[name]);
        return true;
    }
    void EnterElement(std::size_t) override {
        Top().push_back(nullptr);
        stack.push_back(&Top().back());
    }
    void Leave() override { stack.pop_back(); }

    void Value(bool& value) override { Top() = value; }
    void Value(std::int64_t& value) override { Top() = value; }
    void Value(double& value) override { Real(value); }
    void Value(float& value) override {
        // Writes 0.1f as 0.1 rather than 0.10000000149011612: the shortest number that reads back as the same float.
        Real(std::isfinite(value) ? text::ParseDouble(fmt::format("{}", value)) : value);
    }
    void Value(std::string& value) override { Top() = value; }
    void Numbers(float* values, int count) override {
        Top() = json::array();
        for (int i = 0; i < count; ++i) {
            // Goes through Value(float), so that the parts of a vector get the same short spelling
            // as single floats.
            EnterElement(i);
            Value(values[i]);
            Leave();
        }
    }
    void Reference(AnyRef) override { Top() = nullptr; } // live objects aren't written to files
    void Record() override { Top() = json::object(); }
    std::size_t List(std::size_t size) override {
        Top() = json::array();
        return size;
    }

private:
    // The library would write NaN and infinities as null, and a named field skips null when it is
    // read, so they become strings.
    void Real(double value) {
        if (std::isfinite(value)) Top() = value;
        else Top() = std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
    }
};

JsonWriter::JsonWriter() : impl(std::make_unique<Impl>()) {}
JsonWriter::~JsonWriter() = default;
Fields& JsonWriter::Root() { return *impl; }
const json& JsonWriter::Tree() const { return impl->root; }
std::string JsonWriter::Text(bool readable) const {
    // Replaces invalid UTF-8, so that one broken character in a player's name doesn't make the whole record unwritable.
    return impl->root.dump(readable ? 2 : -1, ' ', false, json::error_handler_t::replace);
}

// ---------------------------------------------------------------- finding keys that were never read

namespace {

std::function<void(std::string_view, const JsonAudit::Findings&)> auditor;

struct Audit {
    std::string text;
    /// `opened` has the records in which a key was looked up, and `asked` the values that were found.
    std::unordered_set<const json*> opened, asked;

    // Collects the paths of values that weren't looked up, and the path of `failed` if it is in
    // this tree. It doesn't go into an unread value, so a whole unread record gives one finding.
    void Walk(const json& at, const std::string& path, const json* failed, JsonAudit::Findings& findings) const {
        if (&at == failed) findings.failedAt = path;
        // Records in which no key was looked up give no findings for their contents. Lists aren't
        // tracked in `opened`, so they are searched regardless.
        if (!at.is_structured() || (at.is_object() && !opened.contains(&at))) return;
        for (const auto& [key, value] : at.items()) {
            // Enter turns null away before noting it in `asked`, so without the test for null it
            // would be reported as unread.
            const bool isUnread = at.is_object() && !asked.contains(&value) && !value.is_null() && key != "source";
            if (!isUnread && !value.is_structured() && &value != failed) continue;
            // An unread "level" in the record named "Sword" at index 2 of "items" gives "items/2
            // (Sword)/level".
            const std::string place = path + (path.empty() ? "" : "/") + key + Title(value);
            if (isUnread) findings.unread.push_back(place);
            else Walk(value, place, failed, findings);
        }
    }
    static std::string Title(const json& record) {
        for (const char* key : {"source", "name", "title"})
            if (record.contains(key) && record[key].is_string()) return " (" + record[key].get<std::string>() + ")";
        return {};
    }
};

} // namespace

// Set the listener before creating readers: a reader decides in its constructor whether it keeps
// an audit.
void JsonAudit::Listen(std::function<void(std::string_view, const Findings&)> listener) {
    auditor = std::move(listener);
}

// ---------------------------------------------------------------- reading

class JsonReader::Impl : public Fields {
public:
    json owned;
    // Holds the path from the root to the current node. The root stays at the bottom, so more than
    // one entry after a visit means that an exception skipped the calls to Leave.
    std::vector<const json*> stack;
    Resolver resolver;
    std::function<void(const char*)> heard;
    std::unique_ptr<Audit> audit;
    // Lists and records inside a string (such as a layout's attribute) are parsed when they are visited.
    struct Unfolded {
        // Held by pointer, so that its address on the stack stays valid when `unfolded` grows.
        std::unique_ptr<json> value;
        // The string node that was parsed. DropFailed needs it to get from the parsed value back
        // to the tree.
        const json* text;
    };
    std::vector<Unfolded> unfolded;

    const json& Top() const { return *stack.back(); }
    bool Reading() const override { return true; }

    bool Enter(const char* name, void*, AssignFunction) override {
        // Only the root is on the stack here, so the listener hears top-level names, including
        // those that the source lacks.
        if (heard && stack.size() == 1) heard(name);
        const json& record = Unfold();
        if (!record.is_object()) return false;
        auto found = record.find(name);
        if (audit) audit->opened.insert(&record);
        // A missing key and a null are treated alike: the field is skipped and keeps the value it
        // had.
        if (found == record.end() || found->is_null()) return false;
        if (audit) audit->asked.insert(&*found);
        stack.push_back(&*found);
        return true;
    }
    void EnterElement(std::size_t index) override { stack.push_back(&Unfold().at(index)); }
    void Leave() override { stack.pop_back(); }

    void Value(bool& value) override {
        // Enter skips null fields, so a null here is a list element or the root. It leaves the
        // value unchanged.
        const json& top = Top();
        if (top.is_boolean()) value = top.get<bool>();
        else if (top.is_number()) value = top.get<double>() != 0;
        else if (top.is_string()) value = text::ParseBool(top.get_ref<const std::string&>());
        else if (!top.is_null()) Wrong("true or false");
    }
    void Value(std::int64_t& value) override {
        const json& top = Top();
        if (top.is_number_float()) {
            const double real = top.get<double>();
            // The negated comparison also rejects NaN. The limit lies just inside the 64-bit
            // range, so the cast below can't overflow; it cuts off the fraction, and 2.9 becomes
            // 2.
            if (!(std::abs(real) < 9.2e18)) Wrong("a whole number");
            value = static_cast<std::int64_t>(real);
        } else if (top.is_number()) {
            // Without this check, a number above the range would be read as a negative one.
            if (top.is_number_unsigned() && !std::in_range<std::int64_t>(top.get<std::uint64_t>()))
                Wrong("a smaller number");
            value = top.get<std::int64_t>();
        } else if (top.is_boolean()) value = top.get<bool>();
        else if (top.is_string()) value = text::ParseInt(top.get_ref<const std::string&>());
        else if (!top.is_null()) Wrong("a whole number");
    }
    void Value(double& value) override {
        const json& top = Top();
        if (top.is_number()) value = top.get<double>();
        else if (top.is_string()) value = text::ParseDouble(top.get_ref<const std::string&>());
        else if (!top.is_null()) Wrong("a number");
    }
    void Value(float& value) override {
        // Starts from the current value, so that a null leaves it in place.
        double wide = value;
        Value(wide);
        value = static_cast<float>(wide);
    }
    void Value(std::string& value) override {
        const json& top = Top();
        if (top.is_string()) value = top.get<std::string>();
        else if (top.is_null()) value.clear();
        else if (top.is_number_float()) value = fmt::format("{}", top.get<double>());
        else value = top.dump();
    }
    void Choice(std::int64_t& value, const Enumeration& names) override {
        // Value would let a null pass and keep the old number, but a choice has to be given.
        if (Top().is_null()) Wrong("one of the names");
        if (Top().is_string()) value = names.Parse(Top().get_ref<const std::string&>());
        else Value(value);
    }
    void Numbers(float* values, int count) override {
        const json& top = Top();
        // Gathers the numbers before storing them, so that a bad one throws while the old values
        // are still whole.
        std::vector<double> given;
        if (top.is_array()) {
            for (const json& element : top) given.push_back(element.get<double>());
        } else if (top.is_number()) {
            given.push_back(top.get<double>());
        } else if (top.is_string()) {
            for (std::string_view piece : text::Split(top.get_ref<const std::string&>(), ','))
                given.push_back(text::ParseDouble(text::Trim(piece)));
        }
        if (given.size() == 1) given.resize(count, given[0]); // a single number sets all of them
        if (static_cast<int>(given.size()) > count) Wrong("fewer numbers");
        // Fewer numbers than `count` leave the rest unchanged: "1, 2" for three values sets only
        // the first two.
        for (std::size_t i = 0; i < given.size(); ++i) values[i] = static_cast<float>(given[i]);
    }
    void Reference(AnyRef ref) override {
        // The reader doesn't look up the target itself. Without a resolver, the reference stays as
        // it was.
        if (Top().is_string() && resolver) resolver(ref, Top().get<std::string>());
    }
    void Record() override {
        const json& record = Unfold();
        // Null or an empty string passes as a record without fields, since Enter then finds no
        // object and skips each field.
        if (!record.is_object() && !IsNothing(record)) Wrong("a record");
    }
    std::size_t List(std::size_t) override {
        const json& list = Unfold();
        if (IsNothing(list)) return 0;
        if (!list.is_array()) Wrong("a list");
        // VisitList uses this size instead of the list's own, and resizes the list to it where the
        // type allows.
        return list.size();
    }
    std::vector<std::string> Keys() override {
        std::vector<std::string> keys;
        const json& record = Unfold();
        if (IsNothing(record)) return keys;
        if (!record.is_object()) Wrong("a record");
        for (const auto& item : record.items()) keys.push_back(item.key());
        return keys;
    }
    bool Present(bool) override { return !Top().is_null(); }

    /// Removes the value at which the last visit failed, and returns its path. If the value is part of a list or record
    /// inside a string, removes the whole string.
    std::string DropFailed() {
        std::string path;
        json *at = &owned, *above = &owned;
        // Follows the stack down from the root, whose entry at depth 0 needs no step. With a bad
        // "level" in the first of "items", the path becomes "items/0/level". The loop ends early
        // at a string, because the deeper entries belong to the value parsed from it.
        for (std::size_t depth = 1; depth < stack.size() && at->is_structured(); ++depth) {
            const auto inString =
                std::ranges::find(unfolded, stack[depth], [](auto& each) { return each.value.get(); });
            const json* entered = inString == unfolded.end() ? stack[depth] : inString->text;
            // Compares addresses rather than contents, since a list may hold equal elements.
            const auto next = std::find_if(at->begin(), at->end(), [&](const json& each) { return &each == entered; });
            if (next == at->end()) break;
            path += (path.empty() ? "" : "/") +
                    (at->is_object() ? next.key() : std::to_string(std::distance(at->begin(), next)));
            // Moves one level down and keeps the node just left as the parent.
            above = std::exchange(at, &*next);
        }
        // If the value is already null, remove the list or record around it, or else the next visit would fail again.
        *(at->is_null() ? above : at) = nullptr;
        // Back at the root, so that the caller can visit the tree again without the bad value.
        stack = {&owned};
        return path;
    }

private:
    static bool IsNothing(const json& value) {
        return value.is_null() || (value.is_string() && value.get_ref<const std::string&>().empty());
    }
    const json& Unfold() {
        const json& top = Top();
        if (!top.is_string()) return top;
        const auto& text = top.get_ref<const std::string&>();
        // Other strings are returned as they are, and the caller decides whether a plain string
        // will do.
        if (text.empty() || (text[0] != '[' && text[0] != '{')) return top;
        unfolded.push_back({std::make_unique<json>(json::parse(text)), &top});
        // Replaces the top instead of pushing, so that one Leave still matches one Enter. Later
        // calls for the same node find the parsed value and return it at once.
        return *(stack.back() = unfolded.back().value.get());
    }
    [[noreturn]] void Wrong(const char* wanted) const {
        // Cuts the value to 80 bytes, so that a large list doesn't swamp the message.
        throw std::invalid_argument(fmt::format("{} was expected, not {}", wanted, Top().dump().substr(0, 80)));
    }
};

JsonReader::JsonReader(std::string_view text) : impl(std::make_unique<Impl>()) {
    impl->owned = json::parse(text);
    impl->stack.push_back(&impl->owned);
    if (auditor) impl->audit.reset(new Audit{std::string(text)});
}
// Reads the caller's tree without copying it, so the tree must outlive the reader. Nothing is
// audited here.
JsonReader::JsonReader(const json& tree) : impl(std::make_unique<Impl>()) { impl->stack.push_back(&tree); }
JsonReader::~JsonReader() {
    if (!impl->audit) return;
    JsonAudit::Findings findings;
    const bool failed = impl->stack.size() > 1; // a successful visit leaves everything that it has entered
    impl->audit->Walk(impl->owned, "", failed ? impl->stack.back() : nullptr, findings);
    // The visit stopped halfway, so keys that it never reached would be reported as unread.
    if (failed) findings.unread.clear();
    auditor(impl->audit->text, findings);
}
Fields& JsonReader::Root() { return *impl; }
std::string JsonReader::DropFailed() { return impl->DropFailed(); }
void JsonReader::ResolveReferences(Resolver resolver) { impl->resolver = std::move(resolver); }
void JsonReader::OnEnter(std::function<void(const char*)> heard) { impl->heard = std::move(heard); }

std::unique_ptr<Fields> Fields::TextReader(std::string_view text) {
    auto reader = std::make_unique<JsonReader::Impl>();
    // Stores the text as a JSON string instead of parsing it as a document. The Value overloads
    // then convert it like any other string, and Unfold parses it if a list or record is wanted.
    reader->owned = std::string(text);
    reader->stack.push_back(&reader->owned);
    return reader;
}

} // namespace engine
