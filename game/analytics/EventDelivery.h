#pragma once

#include <string>

class PlayerStat;

/// Brings analytics events to the services that count them. Until the cloud and the attribution service are ready they
/// wait in a queue.
namespace EventDelivery {

void Send(const PlayerStat& stat, const std::string& name, bool onlyToCloud);

} // namespace EventDelivery
