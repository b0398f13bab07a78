#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <array>
#include <optional>

class CatalogCheck;
class PlayerInfoStatic;
struct TrophyMatchmakingLoadout;
namespace engine {
class Random;
}

/// What a draft can offer.
struct DraftsData {
    struct DraftPair {
        int towerID1 = 0, towerID2 = 0;
        void Describe(engine::Fields& f);
    };
    struct DraftProfile {
        int draftId = 0;
        std::vector<DraftPair> draftPairs;
        /// Five pairs of ten different known cards.
        bool IsPlayable() const;
        void Describe(engine::Fields& f);
    };
    std::vector<DraftProfile> drafts;
    int commonLevel = 0, rareLevel = 0, epicLevel = 0, legendaryLevel = 0;

    static const DraftsData& Current();
    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};

/// Deals the pairs of a draft, and the opponents of every event.
class DraftPickGenerator {
public:
    using Pair = std::array<const PlayerInfoStatic*, 2>;

    static bool CanDraft();
    /// The five pairs of a profile, in any order. Empty when there is none.
    static std::vector<Pair> GenerateDraftQueue(engine::Random& chance);
    /// With the level that drafted cards have.
    static RosterCard AsDrafted(const PlayerInfoStatic& card);

    /// Those of the event in this display slot, or else of its type, or else of all events. Their brackets are wins.
    static std::vector<TrophyMatchmakingLoadout> GetEventLoadouts(EventID type, int slot);

    struct Opponent {
        MatchSide side;
        int loadoutId = 0;
    };
    /// One for the run's wins whom the player hasn't met in it; in Mirror one with his own deck. Nothing is remembered.
    /// None when the content has no opponents for events.
    static std::optional<Opponent> DrawOpponent(const UserSpecialEventsData& run, engine::Random& chance);
};
