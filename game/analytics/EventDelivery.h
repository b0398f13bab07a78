#pragma once

#include "engine/core/Event.h"

#include <string>

class PlayerStat;

/// Delivers analytics events to the services that count them. Events wait in a queue until the cloud and, during
/// start-up, the attribution service are ready.
namespace EventDelivery {

void Send(const PlayerStat& stat, const std::string& name, bool onlyToCloud);

/// Raised when an event is delivered, perhaps long after it was sent. Subscribers add the latest facts.
inline engine::Event<PlayerStat&, const std::string& /*name*/> onDelivering;

} // namespace EventDelivery
