#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <string>

/// A problem, usually of start-up, that the player has to know about.
struct StartProblem {
    enum class Kind {
        AlreadyRunning, ///< Another instance of the game uses the same player folder.
        NoConnection,   ///< Start-up needs the servers, but can't use them. `detail` is an error code for support.
        ForcedUpdate,
        CannotStartGame, ///< The device lacks services that the cloud needs.
        Maintenance,
        AssetFetchFailed,
        DownloadFailed, ///< Loading continues after `retry` has been called.
        OutdatedAssets, ///< Start-up continues with the program's own content.
        CriticalAssetMissing,
        NotEnoughSpace,
        LockedFolder, ///< The game may not write to a folder. `detail` is its path.
        LowDiskSpace, ///< The disk is almost full while the game is running. Only testers can show this.
        UnreadableSaves,
        Unexpected, ///< `detail` is the error message.
    };
    Kind kind;
    std::string detail;
    std::function<void()> retry;
};

namespace StartProblems {

inline engine::Event<const StartProblem&> OnProblem;

inline void Raise(StartProblem::Kind kind, std::string detail = {}) {
    OnProblem(StartProblem{kind, std::move(detail)});
}

} // namespace StartProblems
