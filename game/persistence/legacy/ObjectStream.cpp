/*
 * Turns a binary object stream into JSON, and wraps a single text in such a stream. Reading has
 * two passes over shared state: first the records are consumed front to back into objects and
 * class layouts by id, then everything below the root is converted. A reference therefore needs no
 * target until the second pass. Both passes draw on the same memory budget and depth limit, so a
 * Reader serves one stream only.
 */
#include "game/persistence/legacy/ObjectStream.h"

#include <bit>
#include <cstring>

namespace ObjectStream {
namespace {

using Json = nlohmann::ordered_json;

// Take reads as many bytes as its type has, so the underlying type of this enum and the next two
// must stay one byte wide, as in the stream.
enum class Record : std::uint8_t {
    Header = 0,
    ClassWithId = 1,
    SystemClass = 4,
    Class = 5,
    String = 6,
    Array = 7,
    Primitive = 8,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    FewNulls = 13,
    ManyNulls = 14,
    PrimitiveArray = 15,
    ObjectArray = 16,
    StringArray = 17
};
enum class Kind : std::uint8_t { Primitive, String, Object, SystemClass, Class, Objects, Strings, Primitives };
enum class Primitive : std::uint8_t {
    None = 0,
    Boolean = 1,
    Byte = 2,
    Double = 6,
    Int16 = 7,
    Int32 = 8,
    Int64 = 9,
    SByte = 10,
    Single = 11,
    TimeSpan = 12,
    DateTime = 13,
    UInt16 = 14,
    UInt32 = 15,
    UInt64 = 16
};

// Limits the memory used. A few bytes can stand for a billion nulls, or refer to one list again and again.
constexpr std::int64_t roomForValues = 32 << 20, costOfAValue = 64;
// Depths 0 to 31 pass, in reading as in conversion. Objects that refer to each other in a circle
// can be read, as a reference is only an id, but converting them ends here with an exception.
constexpr int deepest = 32;

// Failed lookups with at() and wrong JSON types throw other exceptions than this one, so catching
// all damage takes std::exception.
void Require(bool holds) {
    if (!holds) throw std::runtime_error("the object stream is damaged");
}

class Reader {
public:
    explicit Reader(std::string_view bytes) : rest(bytes) {}

    Root ReadAll() {
        Require(Take<Record>() == Record::Header);
        const auto rootId = Take<std::int32_t>();
        Take<std::int32_t>();
        Require(Take<std::int32_t>() == 1 && Take<std::int32_t>() == 0);
        for (std::vector<Value> unused; Peek() != Record::End; unused.clear()) ReadRecord(unused, 0);
        const Node& root = nodes.at(rootId);
        return {root.layout != nullptr ? root.layout->name : "", ToJson({.id = rootId}, 0)};
    }

private:
    /// A plain value, or the object with this id.
    struct Value {
        Json plain;
        std::optional<std::int32_t> id;
    };
    // A class is described once, and later objects name that description by id. Nodes hold
    // pointers to layouts, which stay valid because a std::map doesn't move its elements.
    struct Layout {
        std::string name;
        std::vector<std::string> members;
        std::vector<Primitive> primitives; ///< `None` if the member is a record of its own.
    };
    /// A string, an object with a layout, or else a list.
    struct Node {
        std::optional<std::string> text;
        const Layout* layout = nullptr;
        std::vector<Value> values;
    };

    template <class T> T Take() {
        static_assert(std::endian::native == std::endian::little);
        Require(rest.size() >= sizeof(T));
        T value;
        std::memcpy(&value, rest.data(), sizeof(T));
        rest.remove_prefix(sizeof(T));
        return value;
    }
    Record Peek() const { return static_cast<Record>(rest.at(0)); }
    // The budget of 33,554,432 bytes pays for 524,288 values of 64. Counts are charged before the
    // values are read, and a negative count gives a negative cost, which is refused.
    void Spend(std::int64_t bytes) { Require(bytes >= 0 && (room -= bytes) >= 0); }
    std::size_t TakeCount() {
        const auto count = Take<std::int32_t>();
        Spend(count * costOfAValue);
        return static_cast<std::size_t>(count);
    }
    // The length comes in groups of 7 bits, lowest first, with the high bit set on all bytes but
    // the last: 0xAC 0x02 is 44 + 2 * 128 = 300. A sixth byte is refused. The length counts bytes,
    // not characters.
    std::string TakeText() {
        std::size_t length = 0;
        for (int shift = 0;; shift += 7) {
            Require(shift < 35);
            const auto byte = Take<std::uint8_t>();
            length |= std::size_t{byte & 0x7fu} << shift;
            if (byte < 0x80) break;
        }
        Require(length <= rest.size());
        return std::string(std::exchange(rest, rest.substr(length)).substr(0, length));
    }

    Json TakePrimitive(Primitive type) {
        constexpr std::int64_t ticksOfADate = (std::int64_t{1} << 62) - 1; // the two highest bits are the time zone
        switch (type) {
        case Primitive::Boolean: return Take<std::uint8_t>() != 0;
        case Primitive::Byte: return Take<std::uint8_t>();
        case Primitive::SByte: return Take<std::int8_t>();
        case Primitive::Int16: return Take<std::int16_t>();
        case Primitive::UInt16: return Take<std::uint16_t>();
        case Primitive::Int32: return Take<std::int32_t>();
        case Primitive::UInt32: return Take<std::uint32_t>();
        case Primitive::Int64:
        case Primitive::TimeSpan: return Take<std::int64_t>();
        case Primitive::UInt64: return Take<std::uint64_t>();
        case Primitive::DateTime: return Take<std::int64_t>() & ticksOfADate;
        case Primitive::Single: return Take<float>();
        case Primitive::Double: return Take<double>();
        default: throw std::runtime_error("the object stream has an unsupported type of value");
        }
    }

    /// Reads the type information that this kind needs. Returns the type of a primitive, or else `None`.
    Primitive TakeTypeOf(Kind kind) {
        Require(kind <= Kind::Primitives);
        if (kind == Kind::Primitive) return Take<Primitive>();
        if (kind == Kind::Primitives) Take<Primitive>();
        if (kind == Kind::SystemClass || kind == Kind::Class) TakeText();
        if (kind == Kind::Class) Take<std::int32_t>();
        return Primitive::None;
    }

    const Layout& TakeLayout(std::int32_t id, bool namesLibrary) {
        Layout layout{TakeText()};
        const std::size_t count = TakeCount();
        std::vector<Kind> kinds;
        while (layout.members.size() < count) layout.members.push_back(TakeText());
        while (kinds.size() < count) kinds.push_back(Take<Kind>());
        // All kinds come before the first piece of type information, so this can't be merged with
        // the loop above.
        for (const Kind kind : kinds) layout.primitives.push_back(TakeTypeOf(kind));
        if (namesLibrary) Take<std::int32_t>();
        const auto [kept, isNew] = layouts.emplace(id, std::move(layout));
        Require(isNew);
        return kept->second;
    }

    Node TakeObject(const Layout& layout, int depth) {
        Node node{.layout = &layout};
        Spend(std::ssize(layout.members) * costOfAValue);
        // Counts values and not records, as one record can add several nulls and a library record
        // adds nothing. With four members, one value and a run of three nulls complete the object.
        while (node.values.size() < layout.members.size())
            ReadValue(node.values, layout.primitives[node.values.size()], depth);
        return node;
    }
    Node TakeList(std::size_t count, Primitive type, int depth) {
        Node node;
        while (node.values.size() < count) ReadValue(node.values, type, depth);
        return node;
    }
    void ReadValue(std::vector<Value>& into, Primitive type, int depth) {
        if (type == Primitive::None) ReadRecord(into, depth + 1);
        else into.push_back({TakePrimitive(type)});
    }

    /// Adds the values that the record stands for: one value, several nulls, or nothing.
    void ReadRecord(std::vector<Value>& into, int depth) {
        Require(depth < deepest);
        const auto record = Take<Record>();
        switch (record) {
        case Record::Null: return into.push_back({});
        case Record::FewNulls: return into.resize(into.size() + Take<std::uint8_t>());
        case Record::ManyNulls: return into.resize(into.size() + TakeCount());
        case Record::Primitive: return into.push_back({TakePrimitive(Take<Primitive>())});
        default: break;
        }
        const auto id = Take<std::int32_t>();
        if (record == Record::Library) return void(TakeText()); // ignored: the library was renamed once
        // The object is stored after its contents, which may include records with ids of their
        // own. An id that occurs twice is damage. A reference isn't looked up here, as its target
        // may come later.
        if (record != Record::Reference) Require(nodes.emplace(id, TakeNode(record, id, depth)).second);
        into.push_back({.id = id});
    }

    Node TakeNode(Record record, std::int32_t id, int depth) {
        switch (record) {
        case Record::String: return {TakeText()};
        case Record::ClassWithId: return TakeObject(layouts.at(Take<std::int32_t>()), depth);
        case Record::SystemClass:
        case Record::Class: return TakeObject(TakeLayout(id, record == Record::Class), depth);
        case Record::ObjectArray:
        case Record::StringArray: return TakeList(TakeCount(), Primitive::None, depth);
        case Record::PrimitiveArray: {
            // Taken in a statement of its own: the order in which arguments are evaluated is
            // unspecified, and the stream has the count before the type.
            const std::size_t count = TakeCount();
            return TakeList(count, Take<Primitive>(), depth);
        }
        case Record::Array: {
            Require(Take<std::uint8_t>() <= 1 && Take<std::int32_t>() == 1); // one dimension, counted from 0
            const std::size_t count = TakeCount();
            return TakeList(count, TakeTypeOf(Take<Kind>()), depth);
        }
        default: throw std::runtime_error("the object stream has an unsupported record");
        }
    }

    // An object that is referred to twice is converted and charged twice, and appears twice in the
    // JSON.
    Json ToJson(const Value& value, int depth) {
        Require(depth < deepest);
        Spend(costOfAValue);
        if (!value.id) return value.plain;
        const Node& node = nodes.at(*value.id);
        if (node.text) {
            Spend(std::ssize(*node.text));
            return *node.text;
        }
        if (node.layout == nullptr) {
            Json list = Json::array();
            for (const Value& each : node.values) list.push_back(ToJson(each, depth + 1));
            return list;
        }
        Json object = Json::object();
        for (std::size_t i = 0; i < node.layout->members.size(); ++i) {
            Spend(std::ssize(node.layout->members[i]));
            // Null members are left out, so code that looks for a member must expect it to be
            // absent. Nulls in a list are kept, since the elements after them would shift.
            if (Json member = ToJson(node.values[i], depth + 1); !member.is_null())
                object[node.layout->members[i]] = std::move(member);
        }
        return Unwrap(node.layout->name, std::move(object));
    }

    /// Containers are stored with their internal fields. Returns only what they contain.
    static Json Unwrap(const std::string& className, Json object) {
        // An enumeration is an object with this one field: {"value__": 3} becomes 3.
        if (object.size() == 1 && object.contains("value__")) return object["value__"];
        if (className.starts_with("System.Collections.Generic.List`")) {
            auto items = object.at("_items").get<Json::array_t>();
            // The array can be longer than the list it holds: _items [5,7,0,0] with _size 2
            // becomes [5,7].
            const auto size = object.at("_size").get<std::size_t>();
            Require(size <= items.size());
            items.resize(size);
            return items;
        }
        if (!className.starts_with("System.Collections.Generic.Dictionary`")) return object;
        Json map = Json::object();
        // Null members were dropped before, so the pairs and the value in a pair may be absent; a
        // missing value becomes null again. A key that isn't text is written as JSON, so 7 becomes
        // "7".
        for (const Json& pair : object.value("KeyValuePairs", Json::array())) {
            const Json& name = pair.at("key");
            map[name.is_string() ? name.get<std::string>() : name.dump()] = pair.value("value", Json());
        }
        return map;
    }

    std::string_view rest;
    std::map<std::int32_t, Layout> layouts;
    std::map<std::int32_t, Node> nodes;
    std::int64_t room = roomForValues;
};

} // namespace

Root Read(std::string_view bytes) { return Reader(bytes).ReadAll(); }

std::string Write(std::string_view text) {
    using namespace std::string_literals;
    // 17 bytes of header, then the start of the string's record. The s suffix keeps the zeros; a
    // plain literal would end at the first one.
    std::string bytes = "\0\1\0\0\0\xff\xff\xff\xff\1\0\0\0\0\0\0\0"s + "\6\1\0\0\0"s; // the root is object 1, a string
    std::size_t length = text.size();
    // The reverse of TakeText: 300 gives 0xAC, then 0x02. The cast keeps the lowest 8 bits, of
    // which the highest marks that more follow.
    for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
    bytes += static_cast<char>(length);
    return bytes.append(text) + static_cast<char>(Record::End);
}

} // namespace ObjectStream
