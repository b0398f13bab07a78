#pragma once

#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/opponents/UserCassetteConfig.h"

#include <optional>

/// Holds the sources of chance that combat draws from, and remembers which recording the player faced last.
class CassetteController : public engine::Component {
public:
    /// The one of the scene; made when there is none.
    static CassetteController& Instance();

    /// The source for a roll of a side. What the opponent rolls in a boss round repeats with the recording that it
    /// plays; all other rolls differ from match to match.
    static engine::Random& GetRandom(bool isPlayer, bool isBossWave);
    /// Begins both sources anew; `MatchRandom::Seed` does it for every match.
    static void Seed(std::uint64_t syncedSeed, std::uint64_t otherSeed);

    inline static std::string PreviousMatchupRecordingID; ///< Kept from match to match.
    std::optional<UserCassetteConfig> userCassetteConfig; ///< None until the content has arrived.

    void OnCreate() override;
    void OnUpdate() override;

private:
    inline static engine::Random syncedRandom{1}, otherRandom{2};
};
