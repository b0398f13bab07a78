#pragma once

#include <string>

/// What happened last, for reports of a game that stood still.
namespace AndroidANRInfo {

void NewPlayerStatEvent(const std::string& name);
void NewStateEvent(const std::string& name);
/// The latest events and states and the scene, as JSON.
std::string GetReport();

} // namespace AndroidANRInfo
