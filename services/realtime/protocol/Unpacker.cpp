#include "services/realtime/protocol/Unpacker.h"

#include <bit>

namespace services::realtime {

static constexpr std::size_t maxProperties = 256; // sorting thousands into a map would take too long

std::string_view Unpacker::Take(std::size_t size) {
    if (size > rest.size()) throw BadMessage("incomplete message");
    const std::string_view taken = rest.substr(0, size);
    rest.remove_prefix(size);
    return taken;
}

std::uint64_t Unpacker::Number(int size) {
    std::uint64_t number = 0;
    for (const unsigned char byte : Take(size)) number = number << 8 | byte;
    return number;
}

void Unpacker::Expect(int tag) {
    if (Tag() != tag) throw BadMessage("value of the wrong type");
}

std::size_t Unpacker::Array() {
    const int tag = Tag();
    if ((tag & 0xf0) == 0x90) return tag & 0x0f;
    if (tag != 0xdc) throw BadMessage("expected an array");
    return Number(2);
}

void Unpacker::Read(bool& value) {
    const int tag = Tag();
    if (tag != 0xc2 && tag != 0xc3) throw BadMessage("expected a bool");
    value = tag == 0xc3;
}

void Unpacker::Read(int& value) {
    const int tag = Tag();
    if (tag < 0x80 || tag >= 0xe0) value = static_cast<std::int8_t>(tag);
    else if (tag == 0xd1) value = static_cast<std::int16_t>(Number(2));
    else if (tag == 0xd2) value = static_cast<std::int32_t>(Number(4));
    else throw BadMessage("expected an integer");
}

void Unpacker::Read(float& value) {
    Expect(0xca);
    value = std::bit_cast<float>(static_cast<std::uint32_t>(Number(4)));
}

void Unpacker::Read(double& value) {
    Expect(0xcb);
    value = std::bit_cast<double>(Number(8));
}

void Unpacker::Read(std::string& text) {
    const int tag = Tag();
    if ((tag & 0xe0) == 0xa0) text = Take(tag & 0x1f);
    else if (tag == 0xda || tag == 0xdb) text = Take(Number(tag == 0xda ? 2 : 4));
    else throw BadMessage("expected a string");
}

void Unpacker::Read(Bytes& value) {
    const int tag = Tag();
    if (tag != 0xc4 && tag != 0xc5) throw BadMessage("expected bytes");
    value.data = Take(Number(tag == 0xc4 ? 1 : 2));
}

Value Unpacker::ReadExtension() {
    Expect(0xc8);
    const std::size_t size = Number(2);
    const auto type = static_cast<Extension>(Tag());
    Unpacker words(Take(size));
    const auto readAll = [&]<class T>(std::vector<T> list) {
        while (!words.AtEnd()) list.push_back(std::bit_cast<T>(static_cast<std::uint32_t>(words.Number(4))));
        return list;
    };
    if (type == Extension::Ints) return readAll(std::vector<int>());
    std::vector<float> numbers = readAll(std::vector<float>());
    if (type == Extension::Floats) return numbers;
    if (type != Extension::Position || numbers.size() != 3) throw BadMessage("unknown extension type");
    return glm::vec3(numbers[0], numbers[1], numbers[2]);
}

void Unpacker::Read(Value& value) {
    const int tag = Unpacker(rest).Tag();
    if (tag == 0xc2 || tag == 0xc3) value = Next<bool>();
    else if (tag == 0xca) value = Next<float>();
    else if (tag == 0xcb) value = Next<double>();
    else if (tag == 0xc8) value = ReadExtension();
    else if (tag == 0xda || (tag & 0xe0) == 0xa0) value = Next<std::string>();
    else value = Next<int>();
}

void Unpacker::Read(Properties& properties) {
    Expect(0xde);
    const std::size_t count = Number(2);
    if (count > maxProperties) throw BadMessage("too many properties");
    for (std::size_t left = count; left > 0; --left) Read(properties[Next<std::string>()]);
}

} // namespace services::realtime
