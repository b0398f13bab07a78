/*
 * Keeps an ordered list in one vector whose first slots may be free, so that removing an object
 * near the front moves few others. Add reclaims those slots when the vector is full.
 */
#include "engine/scene/ObjectList.h"

#include <algorithm>

namespace engine {

std::size_t ObjectList::IndexOf(const SceneObject* object) const {
    const std::size_t count = size();
    for (std::size_t front = 0, back = count; front < back; ++front) {
        if ((*this)[front] == object) return front;
        if ((*this)[--back] == object) return back;
    }
    return count;
}

void ObjectList::Add(SceneObject* object) {
    if (slots.size() == slots.capacity() && first > slots.size() / 2) { // reuse the free slots instead of growing
        slots.erase(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(first));
        first = 0;
    }
    slots.push_back(object);
}

void ObjectList::Insert(std::size_t index, SceneObject* object) {
    slots.insert(slots.begin() + static_cast<std::ptrdiff_t>(first + index), object);
}

void ObjectList::Remove(const SceneObject* object) {
    const std::size_t index = IndexOf(object);
    if (index == size()) return;
    const auto begin = slots.begin() + static_cast<std::ptrdiff_t>(first);
    const auto place = begin + static_cast<std::ptrdiff_t>(index);
    // Of 10 objects, removing index 2 shifts two objects one slot towards the end and frees the
    // first slot, while removing index 7 shifts the last two towards the front.
    if (index < size() / 2) {
        std::move_backward(begin, place, place + 1);
        ++first;
    } else {
        slots.erase(place);
    }
}

} // namespace engine
