#pragma once

#include <utility>
#include <vector>

namespace TDCore {

/// A reference-counted record for the main thread. Once nothing refers to it, it is reused together with the memory of
/// its lists, so that a fight can create hundreds of records a second without allocating. `T::Clear()` resets it.
template <class T> class Recycled {
public:
    static Recycled New() {
        if (spare.empty()) return Recycled(new Item);
        Item* item = spare.back();
        spare.pop_back();
        return Recycled(item);
    }

    Recycled() = default;
    Recycled(std::nullptr_t) {}
    Recycled(const Recycled& other) : item(other.item) {
        if (item != nullptr) ++item->users;
    }
    Recycled(Recycled&& other) noexcept : item(std::exchange(other.item, nullptr)) {}
    Recycled& operator=(Recycled other) noexcept {
        std::swap(item, other.item);
        return *this;
    }
    ~Recycled() {
        if (item == nullptr || --item->users > 0) return;
        item->value.Clear();
        spare.push_back(item);
    }

    explicit operator bool() const { return item != nullptr; }
    T& operator*() const { return item->value; }
    T* operator->() const { return &item->value; }

private:
    struct Item {
        T value;
        int users = 0;
    };
    explicit Recycled(Item* item) : item(item) { ++item->users; }

    Item* item = nullptr;
    inline static std::vector<Item*>& spare = *new std::vector<Item*>; // never destroyed: records may exist until exit
};

} // namespace TDCore
