#pragma once

namespace services::realtime {

/// If a room is created with this property, its second seat is only for the player whose id is the property's value.
constexpr const char* invitedPlayerKey = "invitedPlayer";

} // namespace services::realtime
