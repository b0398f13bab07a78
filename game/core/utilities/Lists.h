#pragma once

#include "engine/core/Log.h"
#include "game/core/utilities/NbRandom.h"

#include <algorithm>
#include <vector>

/// General operations on lists.
namespace Lists {

/// Replaces the element, or appends it when the index is the next free one. Any other index is logged and ignored.
template <class T> void Set(std::vector<T>& list, std::int64_t index, T value) {
    const auto count = static_cast<std::int64_t>(list.size());
    if (index < 0 || index > count)
        return engine::Log::Error("Tried to set non-sequential index {}. Index should be <= {} and >= 0.", index,
                                  count);
    if (index == count) list.push_back(std::move(value));
    else list[static_cast<std::size_t>(index)] = std::move(value);
}

/// Returns a random element, drawn from the shared random source, or the type's default if the list is empty.
template <class T> T RandomElement(const std::vector<T>& list) {
    if (list.empty()) return T{};
    return list[static_cast<std::size_t>(NbRandom::Range(0, static_cast<std::int32_t>(list.size())))];
}

/// Shuffles a list whose order doesn't have to be the same on another device.
template <class T> void Shuffle(std::vector<T>& list) {
    for (std::size_t left = list.size(); left > 1; --left) {
        const auto chosen = engine::Random::Decoration().Range(0, static_cast<std::int32_t>(left));
        std::swap(list[static_cast<std::size_t>(chosen)], list[left - 1]);
    }
}

/// Appends each item that isn't in the list yet.
template <class T> void AddUnique(std::vector<T>& list, const std::vector<T>& items) {
    for (const T& item : items)
        if (std::find(list.begin(), list.end(), item) == list.end()) list.push_back(item);
}

/// Removes each item once, even if the list contains it several times.
template <class T> void ExceptWith(std::vector<T>& list, const std::vector<T>& items) {
    for (const T& item : items)
        if (const auto found = std::find(list.begin(), list.end(), item); found != list.end()) list.erase(found);
}

} // namespace Lists
