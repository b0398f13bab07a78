#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace engine {

class SceneObject;

/// Objects in a lasting order. There may be thousands, and most come last and leave from either end: leaving is looked
/// up from both ends, and moves only those on the shorter side.
class ObjectList {
public:
    operator std::span<SceneObject* const>() const { return {slots.data() + first, size()}; }
    SceneObject* const* begin() const { return slots.data() + first; }
    SceneObject* const* end() const { return slots.data() + slots.size(); }
    std::size_t size() const { return slots.size() - first; }
    bool empty() const { return size() == 0; }
    SceneObject* operator[](std::size_t index) const { return slots[first + index]; }
    SceneObject* front() const { return slots[first]; }

    void Add(SceneObject* object);
    void Insert(std::size_t index, SceneObject* object);
    void Remove(const SceneObject* object);               ///< Nothing happens when it isn't here.
    std::size_t IndexOf(const SceneObject* object) const; ///< The size when it isn't here.

private:
    std::vector<SceneObject*> slots;
    std::size_t first = 0; ///< The slots before it are free.
};

} // namespace engine
