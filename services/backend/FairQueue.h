#pragma once

#include <deque>
#include <unordered_map>

namespace services::backend {

/// A queue in which senders take turns, so that a busy sender mostly delays its own items.
template <class Sender, class Item> class FairQueue {
public:
    bool IsEmpty() const { return order.empty(); }
    std::size_t Count() const { return count; }
    std::size_t CountOf(const Sender& sender) const {
        const auto found = waiting.find(sender);
        return found == waiting.end() ? 0 : found->second.size();
    }

    void Add(const Sender& sender, Item item) {
        std::deque<Item>& items = waiting[sender];
        if (items.empty()) order.push_back(sender);
        items.push_back(std::move(item));
        ++count;
    }

    const Sender& Next() const { return order.front(); }
    Item Take() {
        const auto found = waiting.find(order.front());
        Item item = std::move(found->second.front());
        found->second.pop_front();
        order.pop_front();
        if (found->second.empty()) waiting.erase(found);
        else order.push_back(found->first);
        --count;
        return item;
    }

private:
    std::unordered_map<Sender, std::deque<Item>> waiting;
    std::deque<Sender> order;
    std::size_t count = 0;
};

} // namespace services::backend
