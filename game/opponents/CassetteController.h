#pragma once

#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/opponents/UserCassetteConfig.h"

#include <optional>

/// Has the sources of random numbers for combat, and remembers which recording was chosen last.
class CassetteController : public engine::Component {
public:
    /// Returns the scene's controller, or creates one.
    static CassetteController& Instance();

    /// Returns the source for a side's roll. If `isBossWave` is true, the other side's rolls have a source of their
    /// own, which starts from the same seed each time the same recording is replayed.
    static engine::Random& GetRandom(bool isPlayer, bool isBossWave);
    /// Restarts both sources. `MatchRandom::Seed` calls this for every match.
    static void Seed(std::uint64_t syncedSeed, std::uint64_t otherSeed);

    inline static std::string PreviousMatchupRecordingID; ///< Kept between matches.
    std::optional<UserCassetteConfig> userCassetteConfig; ///< Unset until the content has loaded.

    void OnCreate() override;
    void OnUpdate() override;

private:
    inline static engine::Random syncedRandom{1}, otherRandom{2};
};
