#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Draft.h"

/// Keeps single addresses from filling nodes that many players may write to, such as a player's messages. Limits for
/// each player wouldn't help, because anyone can create new players. So each row is in a list of all rows that its
/// address has in the node.
namespace services::backend::Shares {

std::string ListOf(const std::string& node, const Caller& caller);

/// Returns the rows to remove so that a node has no more than `most` rows: the oldest rows of the players with the most
/// rows, at the addresses with the most rows. So whoever floods a node pushes out their own rows. Rows without an
/// owner, such as counters, have a limit of their own, which applies if `newcomer` is empty.
std::vector<std::string> RowsToEvict(Draft& draft, const std::string& node, const Owner& newcomer, std::int64_t most);

} // namespace services::backend::Shares
