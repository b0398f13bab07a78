#pragma once

#include "engine/core/Enumeration.h"

#include <glm/vec2.hpp>

#include <string>
#include <vector>

/// The parameters of an entry in a script, by position. The functions throw an exception if a parameter can't be read,
/// or if it is missing and has no default. `Text` and `Ints` return an empty value for a missing parameter. The
/// functions named "Loose" never throw.
struct ScriptParams : std::vector<std::string> {
    bool Has(std::size_t count) const { return size() >= count; }

    std::string Text(std::size_t index) const { return index < size() ? at(index) : ""; }
    int Int(std::size_t index) const;
    float Float(std::size_t index) const;
    bool Bool(std::size_t index) const;
    int Int(std::size_t index, int byDefault) const { return index < size() ? Int(index) : byDefault; }
    float Float(std::size_t index, float byDefault) const { return index < size() ? Float(index) : byDefault; }
    bool Bool(std::size_t index, bool byDefault) const { return index < size() ? Bool(index) : byDefault; }
    /// Returns the numbers of a list that is joined by "_".
    std::vector<int> Ints(std::size_t index) const;
    template <class E> E Name(std::size_t index) const {
        return static_cast<E>(engine::Enumeration::Of<E>().Parse(at(index)));
    }

    int LooseInt(std::size_t index) const;
    bool LooseBool(std::size_t index, bool whenMissing = false) const;
    /// Returns two consecutive numbers, or the default unless both are there.
    glm::vec2 LoosePair(std::size_t index, glm::vec2 byDefault = {}) const;
    template <class E> E LooseName(std::size_t index, E otherwise) const {
        try {
            return Name<E>(index);
        } catch (const std::exception&) {
            return otherwise;
        }
    }
};
