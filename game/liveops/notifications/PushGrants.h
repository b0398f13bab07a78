#pragma once

#include "services/push/PushMessages.h"

/// Goods that the backend sends with a push message. They wait in the prefs until the menu hands them over.
namespace PushGrants {

inline constexpr const char* coinsKey = "coinsGrantViaFirebase";
inline constexpr const char* gemsKey = "gemsGrantViaFirebase";
inline constexpr const char* cardKey = "cardIDGrantViaFirebase"; ///< -1 stands for none.
inline constexpr const char* copiesKey = "cardPayoutGrantViaFirebase";

/// Only the backend's own channel may grant anything.
void Take(const services::PushMessages::Message& message);

/// Hands over what waits, if anything does, in a popup of the menu. Goods that the player doesn't collect wait on.
void VerifyAndGiveGrant();

} // namespace PushGrants
