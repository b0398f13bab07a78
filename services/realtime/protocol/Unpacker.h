#pragma once

#include "services/realtime/protocol/Packer.h"

#include <stdexcept>
#include <tuple>

namespace services::realtime {

class BadMessage : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

/// Reads what `Packer` has written, and throws `BadMessage` for anything else. The caller says what must come next, so
/// no message can cause recursion, or reserve memory for data that it doesn't contain.
class Unpacker {
public:
    explicit Unpacker(std::string_view bytes) : rest(bytes) {}

    bool AtEnd() const { return rest.empty(); }
    std::size_t Array();

    void Read(bool& value);
    void Read(int& value);
    void Read(float& value);
    void Read(double& value);
    void Read(std::string& text);
    void Read(Bytes& value); ///< `value` then points into the message.
    void Read(Value& value);
    void Read(Properties& properties);

    template <class T>
    requires std::is_enum_v<T>
    void Read(T& value) { value = static_cast<T>(Next<int>()); }

    template <class T> void Read(std::vector<T>& list) {
        for (std::size_t left = Array(); left > 0; --left) Read(list.emplace_back());
    }

    template <class T>
    requires requires(T record) { record.Fields(); }
    void Read(T& record) { ReadFields(record, Array()); }

    /// Reads a record's fields. `count` is the number of fields that the message claims to have.
    template <class T> void ReadFields(T& record, std::size_t count) {
        if (count != std::tuple_size_v<decltype(record.Fields())>) throw BadMessage("wrong number of fields");
        std::apply([&](auto&... fields) { (Read(fields), ...); }, record.Fields());
    }

    template <class T> T Next() {
        T value{};
        Read(value);
        return value;
    }

private:
    int Tag() { return static_cast<int>(Number(1)); }
    void Expect(int tag);
    std::uint64_t Number(int size);
    std::string_view Take(std::size_t size);
    Value ReadExtension();

    std::string_view rest;
};

} // namespace services::realtime
