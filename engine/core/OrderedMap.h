#pragma once

#include <initializer_list>
#include <list>
#include <map>
#include <stdexcept>
#include <tuple>
#include <utility>

namespace engine {

/// A map that keeps its keys in the order in which they were added. Its functions work like those of the standard maps,
/// `Fields` reads and writes it, and pointers to its values stay valid.
template <class Key, class Value> class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<const Key, Value>;
    using iterator = typename std::list<value_type>::iterator;
    using const_iterator = typename std::list<value_type>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> list) {
        for (const auto& [key, value] : list) try_emplace(key, value);
    }
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) try_emplace(key, value);
    }
    OrderedMap(OrderedMap&&) = default;
    OrderedMap& operator=(OrderedMap other) {
        entries.swap(other.entries);
        places.swap(other.places);
        return *this;
    }

    iterator begin() { return entries.begin(); }
    iterator end() { return entries.end(); }
    const_iterator begin() const { return entries.begin(); }
    const_iterator end() const { return entries.end(); }
    std::size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }

    bool contains(const Key& key) const { return places.contains(key); }
    iterator find(const Key& key) {
        const auto found = places.find(key);
        return found != places.end() ? found->second : end();
    }
    const_iterator find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    /// Throws if the key is missing.
    Value& at(const Key& key) { return places.at(key)->second; }
    const Value& at(const Key& key) const { return places.at(key)->second; }

    /// A new key is added at the end; an existing key keeps its place.
    Value& operator[](const Key& key) { return try_emplace(key).first->second; }
    template <class... Args> std::pair<iterator, bool> try_emplace(const Key& key, Args&&... args) {
        if (const iterator found = find(key); found != end()) return {found, false};
        entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                             std::forward_as_tuple(std::forward<Args>(args)...));
        return {places[key] = std::prev(end()), true};
    }

    iterator erase(const_iterator entry) {
        places.erase(entry->first);
        return entries.erase(entry);
    }
    std::size_t erase(const Key& key) {
        const iterator found = find(key);
        if (found == end()) return 0;
        erase(found);
        return 1;
    }
    void clear() {
        places.clear();
        entries.clear();
    }

    /// Maps are equal if they have the same entries in the same order.
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    std::list<value_type> entries;
    std::map<Key, iterator> places;
};

} // namespace engine
