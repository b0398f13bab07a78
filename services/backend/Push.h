#pragma once

#include "services/backend/Caller.h"
#include "services/backend/protocol/Messages.h"

#include <map>

/// Push messages wait in their player's inbox until the game, which listens to it, deletes them. A full inbox loses its
/// oldest message without goods. Other players address the player by a random handle. It is in the player's public
/// profile and gives access to nothing else.
namespace services::backend::Push {

std::string InboxOf(const std::string& player);

/// Identifies the connection's player. Returns their handle.
Reply Serve(Context& context, const Introduce& request);

/// Sends a title and a text, never goods, from one player to another. Throws `RefusedRequest`.
void Notify(Context& context, const std::string& handle, const std::string& title, const std::string& body);
/// Sends goods from the operator. Throws `RefusedRequest` if the inbox is full of grants.
void Grant(Store& store, const std::string& player, const std::map<std::string, std::string>& goods,
           std::int64_t nowMs);

} // namespace services::backend::Push
