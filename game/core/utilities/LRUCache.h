#pragma once

#include <list>
#include <stdexcept>
#include <unordered_map>
#include <utility>

/// Keeps the most recently used values, up to a fixed number of them.
template <class K, class V> class LRUCache {
public:
    explicit LRUCache(std::size_t capacity) : capacity(capacity) {
        if (capacity == 0) throw std::invalid_argument("The capacity must be at least 1");
    }
    LRUCache(const LRUCache&) = delete;

    /// Returns nullptr if there is no such value. A value that is found counts as used.
    V* TryGet(const K& key) {
        const auto found = places.find(key);
        if (found == places.end()) return nullptr;
        items.splice(items.end(), items, found->second);
        return &found->second->second;
    }

    void Set(const K& key, V value) {
        if (V* present = TryGet(key)) {
            *present = std::move(value);
            return;
        }
        if (items.size() == capacity) RemoveFirst();
        items.emplace_back(key, std::move(value));
        places.emplace(key, std::prev(items.end()));
    }

    bool Remove(const K& key) {
        const auto found = places.find(key);
        if (found == places.end()) return false;
        items.erase(found->second);
        places.erase(found);
        return true;
    }

private:
    /// Removes the value that hasn't been used for the longest time.
    void RemoveFirst() {
        places.erase(items.front().first);
        items.pop_front();
    }

    using Items = std::list<std::pair<K, V>>; // the most recently used item is the last one
    std::size_t capacity;
    Items items;
    std::unordered_map<K, typename Items::iterator> places;
};
