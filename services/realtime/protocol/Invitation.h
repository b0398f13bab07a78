#pragma once

namespace services::realtime {

/// A room that is created with this property gives its second seat only to the player with that id.
constexpr const char* invitedPlayerKey = "invitedPlayer";

} // namespace services::realtime
