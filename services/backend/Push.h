#pragma once

#include "services/backend/Caller.h"
#include "services/backend/protocol/Messages.h"

#include <map>

/// Push messages wait in their player's inbox, to which his game listens, until it deletes them. Others know him here
/// by a random handle, which stands in his public profile and opens nothing else.
namespace services::backend::Push {

std::string InboxOf(const std::string& player);

/// Names the connection's player, and answers his handle.
Reply Serve(Context& context, const Introduce& request);

/// From one player to another: a title and a text, never goods. Throws a `RefusedRequest`.
void Notify(Context& context, const std::string& handle, const std::string& title, const std::string& body);
/// From the operator. Throws a `RefusedRequest` when the inbox is full of grants.
void Grant(Store& store, const std::string& player, const std::map<std::string, std::string>& goods,
           std::int64_t nowMs);

} // namespace services::backend::Push
