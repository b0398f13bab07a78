#pragma once

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace services::backend {

/// A queue in which senders take turns, so that a busy sender mostly delays its own items.
template <class Sender, class Item> class FairQueue {
public:
    bool IsEmpty() const { return order.empty(); }
    /// Returns the number of items that can come before the next one that this sender adds.
    std::size_t CountBefore(const Sender& sender) const {
        const auto own = waiting.find(sender);
        const std::size_t turn = own == waiting.end() ? 1 : own->second.size() + 1;
        std::size_t before = 0;
        for (const auto& [each, items] : waiting) before += std::min(items.size(), turn);
        return before;
    }

    void Add(const Sender& sender, Item item) {
        std::deque<Item>& items = waiting[sender];
        if (items.empty()) order.push_back(sender);
        items.push_back(std::move(item));
    }

    const Sender& Next() const { return order.front(); }
    Item Take() {
        const auto found = waiting.find(order.front());
        Item item = std::move(found->second.front());
        found->second.pop_front();
        order.pop_front();
        if (found->second.empty()) waiting.erase(found);
        else order.push_back(found->first);
        return item;
    }

private:
    std::unordered_map<Sender, std::deque<Item>> waiting;
    std::deque<Sender> order;
};

} // namespace services::backend
