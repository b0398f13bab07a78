#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace engine {

class SceneObject;

/// A list of objects that keeps its order. It may contain thousands, and most are added at the end and removed from
/// either end. Removing an object therefore searches from both ends, and moves only the objects on the shorter side.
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
    void Remove(const SceneObject* object);               ///< Does nothing if the object isn't in the list.
    std::size_t IndexOf(const SceneObject* object) const; ///< Returns the size if the object isn't in the list.

private:
    std::vector<SceneObject*> slots;
    std::size_t first = 0; ///< The index of the first used slot. All slots before it are free.
};

} // namespace engine
