#pragma once

#include "services/realtime/protocol/Value.h"

#include <cstdint>
#include <string_view>
#include <type_traits>

namespace services::realtime {

/// Bytes that are sent unchanged.
struct Bytes {
    std::string_view data;
};

/// Lists of numbers and positions are extension types of MessagePack, so that a value keeps its type.
enum class Extension : std::uint8_t { Ints = 1, Floats = 2, Position = 3 };

/// Writes MessagePack. A record lists its fields once, for this and for `Unpacker`:
///
///     auto Fields() { return std::tie(name, count); }
class Packer {
public:
    std::string bytes;

    void Array(std::size_t count);

    void Write(bool value) { bytes += value ? '\xc3' : '\xc2'; }
    void Write(int value);
    void Write(float value);
    void Write(double value);
    void Write(const std::string& text);
    void Write(Bytes value);
    void Write(const Value& value);
    void Write(const Properties& properties);

    template <class T>
    requires std::is_enum_v<T>
    void Write(T value) { Write(static_cast<int>(value)); }

    template <class T> void Write(const std::vector<T>& list) {
        Array(list.size());
        for (const T& each : list) Write(each);
    }

    /// Writes an array of `first` and the record's fields.
    template <class T, class... First>
    requires requires(T record) { record.Fields(); }
    void Write(const T& record, const First&... first) {
        const auto writeAll = [&](const auto&... fields) {
            Array(sizeof...(first) + sizeof...(fields));
            (Write(first), ...);
            (Write(fields), ...);
        };
        std::apply(writeAll, const_cast<T&>(record).Fields());
    }

private:
    void Tagged(int tag, std::uint64_t number, int size);
    void Words(Extension type, const void* words, std::size_t count);
};

} // namespace services::realtime
