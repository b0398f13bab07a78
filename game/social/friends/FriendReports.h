#pragma once

#include <string>

namespace Report {

/// Reports an action of the player: "send_request", "accept_request", "delete_friend" and so on.
void FriendAction(const char* type, const std::string& nickname);
void ReferrerAssigned(const std::string& nickname);

} // namespace Report
