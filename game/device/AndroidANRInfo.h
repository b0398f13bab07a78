#pragma once

#include <string>

/// What happened last, for reports of a game that stood still.
namespace AndroidANRInfo {

void StartAppStartUp();
/// The menu begins to load.
void EndAppStartUp();
void OnApplicationPause(bool isPause);

void NewPlayerStatEvent(const std::string& name);
void NewStateEvent(const std::string& name);
/// The latest events and states, the scene, and whether the game was paused, as JSON.
std::string GetReport();

} // namespace AndroidANRInfo
