#pragma once

#include "engine/core/Fields.h"

#include <nlohmann/json_fwd.hpp>

namespace engine {

/// Writes records that have a `Describe` function as JSON, with the fields in the order in which `Describe` lists them.
/// Numbers are exact and independent of the locale.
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

/// Reads records that have a `Describe` function from JSON. Fields that the text doesn't mention keep their values.
class JsonReader {
public:
    /// Throws if the text isn't valid JSON.
    explicit JsonReader(std::string_view text);
    explicit JsonReader(const nlohmann::ordered_json& tree);
    ~JsonReader();
    Fields& Root();

    /// Call this after a visit that threw. Removes what caused the failure and returns its path, such as
    /// "cards/3/level". A new visit then reads the rest.
    std::string DropFailed();

    /// Called with each string that stands for a reference, such as "#Name" in a layout, to set the reference.
    using Resolver = std::function<void(AnyRef ref, const std::string& name)>;
    void ResolveReferences(Resolver resolver);
    /// Calls `heard` with the name of each top-level field that is looked up. The caller can then find unknown keys.
    void OnEnter(std::function<void(const char* name)> heard);

private:
    class Impl;
    std::unique_ptr<Impl> impl;
    friend class Fields;
};

template <class T> std::string ToJson(const T& value, bool readable = false) {
    JsonWriter writer;
    writer.Root().Visit(const_cast<T&>(value)); // writing doesn't change the value
    return writer.Text(readable);
}

/// Throws if the text isn't valid JSON or a value can't be read. The record may then be partly filled.
template <class T> void FromJson(std::string_view text, T& value) { JsonReader(text).Root().Visit(value); }

template <class T> T FromJson(std::string_view text) {
    T value{};
    FromJson(text, value);
    return value;
}

/// Reads everything that is readable. Calls `failed` for each value that isn't, and treats it as missing. Throws if the
/// text isn't valid JSON.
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
