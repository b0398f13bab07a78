/*
 * Encodes values as MessagePack by appending to `bytes`, so the order of the calls is the order of
 * the data. Numbers and lengths that don't fit into a tag follow it with the highest byte first.
 * Compound values append a header and then pass their parts to the simpler overloads.
 */
#include "services/realtime/protocol/Packer.h"

#include <bit>
#include <cstring>

namespace services::realtime {

// Appends the lowest `size` bytes of `number`, highest first: 300 in two bytes becomes 01 2c.
// Negative numbers arrive sign-extended, so their low bytes are still the right two's complement.
void Packer::Tagged(int tag, std::uint64_t number, int size) {
    bytes += static_cast<char>(tag);
    while (size-- > 0) bytes += static_cast<char>(number >> 8 * size);
}

void Packer::Array(std::size_t count) {
    if (count < 16) bytes += static_cast<char>(0x90 | count);
    else Tagged(0xdc, count, 2);
}

void Packer::Write(int value) {
    // These values are their own tag: 5 becomes 05, and -1 becomes ff. 200 no longer fits and
    // becomes d1 00 c8.
    if (value >= -32 && value < 128) bytes += static_cast<char>(value);
    else if (value == static_cast<std::int16_t>(value)) Tagged(0xd1, value, 2);
    else Tagged(0xd2, value, 4);
}

void Packer::Write(float value) { Tagged(0xca, std::bit_cast<std::uint32_t>(value), 4); }
void Packer::Write(double value) { Tagged(0xcb, std::bit_cast<std::uint64_t>(value), 8); }

void Packer::Write(const std::string& text) {
    if (text.size() < 32) bytes += static_cast<char>(0xa0 | text.size());
    else if (text.size() < 65536) Tagged(0xda, text.size(), 2);
    else Tagged(0xdb, text.size(), 4);
    bytes += text;
}

void Packer::Write(Bytes value) {
    if (value.data.size() < 256) Tagged(0xc4, value.data.size(), 1);
    else Tagged(0xc5, value.data.size(), 2);
    bytes += value.data;
}

void Packer::Words(Extension type, const void* words, std::size_t count) {
    // The length counts only the words, not the type byte after it: two ints give c8 00 08 01 and
    // then eight bytes.
    Tagged(0xc8, 4 * count, 2);
    bytes += static_cast<char>(type);
    for (std::size_t i = 0; i < count; ++i) {
        std::uint32_t word;
        std::memcpy(&word, static_cast<const char*>(words) + 4 * i, 4);
        for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(word >> shift);
    }
}

void Packer::Write(const Value& value) {
    const auto write = [this]<class T>(const T& plain) {
        // Without these cases, a vector would go to the list template and become an ordinary
        // array.
        if constexpr (std::is_same_v<T, std::vector<int>>) Words(Extension::Ints, plain.data(), plain.size());
        else if constexpr (std::is_same_v<T, std::vector<float>>) Words(Extension::Floats, plain.data(), plain.size());
        else if constexpr (std::is_same_v<T, glm::vec3>) Words(Extension::Position, &plain, 3);
        else Write(plain);
    };
    std::visit(write, value);
}

void Packer::Write(const Properties& properties) {
    Tagged(0xde, properties.size(), 2);
    for (const auto& [key, value] : properties) {
        Write(key);
        Write(value);
    }
}

} // namespace services::realtime
