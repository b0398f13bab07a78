#pragma once

#include <string>

/// The screens that end a start which can't go on. Each says what the player can do about it.
namespace StartProblems {

/// The game needs the internet and there is none. The number tells the support what was missing.
void NoConnection(int errorCode);
void ForcedUpdate();
void CannotStartGame(); ///< The device lacks what the cloud needs.
void AssetFetchFailed();
void Maintenance();
void NotEnoughSpace();
void UnreadableSaves();
/// Something that nobody expected.
void StartFailed(const std::string& error);

} // namespace StartProblems
