/*
 * Reads script parameters, which are stored as text, as numbers, switches and lists at the moment
 * they are asked for. The strict readers let the exceptions of `at` and of the parser pass, and
 * the loose ones send the same readers through one helper that turns an exception into a zero
 * value.
 */
#include "game/tutorial/scripts/ScriptParams.h"

#include "engine/core/Text.h"

template <class Read> static auto ZeroUnlessReadable(Read read) -> decltype(read()) {
    try {
        return read();
    } catch (const std::exception&) {
        return {};
    }
}

int ScriptParams::Int(std::size_t index) const { return static_cast<int>(engine::text::ParseInt(at(index))); }
float ScriptParams::Float(std::size_t index) const { return static_cast<float>(engine::text::ParseDouble(at(index))); }
bool ScriptParams::Bool(std::size_t index) const { return engine::text::ParseBool(at(index)); }

std::vector<int> ScriptParams::Ints(std::size_t index) const {
    std::vector<int> numbers;
    if (index >= size() || at(index).empty()) return numbers;
    for (const std::string_view each : engine::text::Split(at(index), '_'))
        numbers.push_back(static_cast<int>(engine::text::ParseInt(each)));
    return numbers;
}

int ScriptParams::LooseInt(std::size_t index) const {
    return ZeroUnlessReadable([&] { return Int(index); });
}

// `whenMissing` counts only past the end of the list: a parameter that is there but can't be read
// gives false, even if `whenMissing` is true.
bool ScriptParams::LooseBool(std::size_t index, bool whenMissing) const {
    return ZeroUnlessReadable([&] { return Bool(index, whenMissing); });
}

glm::vec2 ScriptParams::LoosePair(std::size_t index, glm::vec2 byDefault) const {
    // `Has` takes a count, so a pair at index 1 needs three parameters. After that, each half that
    // can't be read becomes 0 by itself.
    if (!Has(index + 2)) return byDefault;
    return {ZeroUnlessReadable([&] { return Float(index); }), ZeroUnlessReadable([&] { return Float(index + 1); })};
}
