#pragma once

#include "services/push/PushMessages.h"
#include "game/goods/Goods.h"

/// Goods that the backend sends with a push message. They wait in the prefs until the menu hands them over.
namespace PushGrants {

inline constexpr const char* coinsKey = "coinsGrantViaFirebase";
inline constexpr const char* gemsKey = "gemsGrantViaFirebase";
inline constexpr const char* cardKey = "cardIDGrantViaFirebase"; ///< -1 stands for none.
inline constexpr const char* copiesKey = "cardPayoutGrantViaFirebase";

/// Only the backend's own channel may grant anything.
void Take(const services::PushMessages::Message& message);

Goods Waiting();
/// Offers what waits, if anything does. Goods that the player doesn't collect wait on.
void VerifyAndGiveGrant();
/// Gives the player all that waits by now, which may be more than was offered.
void Collect();

inline engine::Event<const Goods&> OnGoodsWaiting;
inline engine::Event<const std::string& /*title*/> OnAnnouncement;

} // namespace PushGrants
