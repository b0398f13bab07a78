#pragma once

#include "engine/core/Event.h"

#include <string>

class PlayerStat;

/// Brings analytics events to the services that count them. Until the cloud and the attribution service are ready they
/// wait in a queue.
namespace EventDelivery {

void Send(const PlayerStat& stat, const std::string& name, bool onlyToCloud);

/// Raised when the event leaves, perhaps long after it was sent: fill in what is to be known of that moment.
inline engine::Event<PlayerStat&, const std::string& /*name*/> onDelivering;

} // namespace EventDelivery
