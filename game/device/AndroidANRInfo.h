#pragma once

#include <string>

/// Collects what happened last, for reports about a game that hangs.
namespace AndroidANRInfo {

void StartAppStartUp();
/// Ends the measurement that `StartAppStartUp` has begun.
void EndAppStartUp();
void OnApplicationPause(bool isPause);

void NewPlayerStatEvent(const std::string& name);
void NewStateEvent(const std::string& name);
/// Returns the latest events and states, the scene, and whether the game was paused, as JSON.
std::string GetReport();

} // namespace AndroidANRInfo
