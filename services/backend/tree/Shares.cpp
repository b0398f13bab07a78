/*
 * Names the list that a row belongs to by its writer's address, and picks the rows that must go
 * when a node is over its limit. It only returns their paths; removing them is left to the caller
 * of `RowsToEvict`.
 */
#include "services/backend/tree/Shares.h"

#include "services/backend/RefusedRequest.h"

#include <algorithm>

namespace services::backend {

std::string Shares::ListOf(const std::string& node, const Caller& caller) {
    return node + '@' + (caller.address.empty() ? caller.player : caller.address);
}

std::vector<std::string> Shares::RowsToEvict(Draft& draft, const std::string& node, const Owner& newcomer,
                                             std::int64_t most) {
    std::vector<std::string> leaving;
    if (draft.CountBelow(node) <= most) return leaving;

    std::vector<std::pair<std::string, const Row*>> rivals;
    std::map<std::string, int> ofAddress, ofPlayer;
    const auto addressOf = [](const Row& row) { return row.list.empty() ? row.owner.player : row.list; };
    std::int64_t count = 0;
    for (const std::string& path : draft.Below(node)) {
        const Draft::Entry<Row>& entry = draft.RowAt(path);
        if (entry.after->owner.player.empty() != newcomer.player.empty()) continue;
        ++count;
        // Rows that this request changes count towards the limit but can't be evicted. If nothing
        // else is left to evict, the request is refused.
        if (entry.isChanged) continue;
        rivals.emplace_back(path, &*entry.after);
        ++ofAddress[addressOf(*entry.after)];
        ++ofPlayer[entry.after->owner.player];
    }
    for (; count > most; --count) {
        Require(!rivals.empty(), "Too many new records in one request");
        const auto next = std::ranges::max_element(rivals, {}, [&](const auto& rival) {
            const Row& row = *rival.second;
            // Among equals, the lowest score goes first, and a missing score counts as 0. With 3
            // rows at one address and 1 at another, the first address loses a row.
            return std::tuple(ofAddress[addressOf(row)], ofPlayer[row.owner.player], -row.score.value_or(0));
        });
        --ofAddress[addressOf(*next->second)];
        --ofPlayer[next->second->owner.player];
        leaving.push_back(next->first);
        rivals.erase(next);
    }
    return leaving;
}

} // namespace services::backend
