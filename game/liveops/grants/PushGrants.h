#pragma once

#include "game/goods/Goods.h"
#include "services/push/PushMessages.h"

/// Goods that the backend sends with push messages. They wait in the prefs until the player collects them.
namespace PushGrants {

inline constexpr const char* coinsKey = "coinsGrantViaFirebase";
inline constexpr const char* gemsKey = "gemsGrantViaFirebase";
inline constexpr const char* cardKey = "cardIDGrantViaFirebase"; ///< -1 means none.
inline constexpr const char* copiesKey = "cardPayoutGrantViaFirebase";

/// Handles a push message. Only the backend's own channel can grant anything.
void Take(const services::PushMessages::Message& message);

Goods Waiting();
/// Offers the waiting goods, if there are any. They keep waiting if the player doesn't collect them.
void VerifyAndGiveGrant();
/// Gives the player everything that is waiting now, which may be more than was offered.
void Collect();

inline engine::Event<const Goods&> OnGoodsWaiting;
inline engine::Event<const std::string& /*title*/> OnAnnouncement;

} // namespace PushGrants
