#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Draft.h"

/// Many may write into some nodes, such as a player's messages. Secrets cost a stranger nothing, so what counts there
/// is the address: each row stands in a list of all that its address has in the node.
namespace services::backend::Shares {

std::string ListOf(const std::string& node, const Caller& caller);

/// The rows that must go so that a node holds no more than this: always the oldest of the player who has the most, of
/// the address that has the most. So whoever floods it pushes out his own. Players' rows and those that are nobody's,
/// such as counters, don't compete: only the newcomer's kind is looked at.
std::vector<std::string> RowsToEvict(Draft& draft, const std::string& node, const Owner& newcomer, std::int64_t most);

} // namespace services::backend::Shares
