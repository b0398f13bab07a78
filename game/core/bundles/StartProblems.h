#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <string>

/// Something that ends the start or holds it up, and that the player has to know.
struct StartProblem {
    enum class Kind {
        AlreadyRunning, ///< Another game plays on the same folder.
        NoConnection, ///< The game needs the internet and there is none. The detail tells the support what was missing.
        ForcedUpdate,
        CannotStartGame, ///< The device lacks what the cloud needs.
        Maintenance,
        AssetFetchFailed,
        DownloadFailed, ///< The start goes on with `retry`.
        OutdatedAssets, ///< The start goes on with the program's own content.
        CriticalAssetMissing,
        NotEnoughSpace,
        LockedFolder, ///< Nothing may be written there. The detail is its path.
        LowDiskSpace, ///< The same where the game runs already. Only testers see it.
        UnreadableSaves,
        Unexpected, ///< The detail is the error.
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
