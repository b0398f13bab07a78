#pragma once

#include "engine/core/Fields.h"

#include <nlohmann/json_fwd.hpp>

namespace engine {

/// Writes described records as JSON, fields in the order of their description. Numbers are exact and invariant.
class JsonWriter {
public:
    JsonWriter();
    ~JsonWriter();
    Fields& Root();
    std::string Text(bool readable = false) const;
    const nlohmann::ordered_json& Tree() const;

private:
    class Impl;
    std::unique_ptr<Impl> impl;
};

/// Reads described records from JSON. What the text doesn't mention keeps its value.
class JsonReader {
public:
    /// Throws when the text isn't JSON.
    explicit JsonReader(std::string_view text);
    explicit JsonReader(const nlohmann::ordered_json& tree);
    ~JsonReader();
    Fields& Root();

    /// After a visit that threw: takes what it failed at out of the text and answers its path, such as "cards/3/level".
    /// A new visit then reads the rest.
    std::string DropFailed();

    /// What a text in the place of a reference names, such as "#Name" in a layout.
    using Resolver = std::function<void(AnyRef ref, const std::string& name)>;
    void ResolveReferences(Resolver resolver);
    /// Called with each name that was asked for, so that a caller can find what nobody asked for.
    void OnEnter(std::function<void(const char* name)> heard);

private:
    class Impl;
    std::unique_ptr<Impl> impl;
    friend class Fields;
};

template <class T> std::string ToJson(const T& value, bool readable = false) {
    JsonWriter writer;
    writer.Root().Visit(const_cast<T&>(value)); // a writer leaves what it visits as it is
    return writer.Text(readable);
}

/// Throws when the text isn't JSON or a value has the wrong type; the record may then be half filled.
template <class T> void FromJson(std::string_view text, T& value) { JsonReader(text).Root().Visit(value); }

template <class T> T FromJson(std::string_view text) {
    T value{};
    FromJson(text, value);
    return value;
}

/// Reads what can be read, and tells about each value that can't: it keeps what the record has without it.
template <class T>
T FromJsonLeniently(std::string_view text,
                    const std::function<void(const std::string& path, const char* why)>& failed) {
    JsonReader reader(text);
    while (true) {
        T value{};
        try {
            reader.Root().Visit(value);
            return value;
        } catch (const std::exception& failure) {
            failed(reader.DropFailed(), failure.what());
        }
    }
}

} // namespace engine
