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

/// The pairs of cards that a draft can offer.
struct DraftsData {
    struct DraftPair {
        int towerID1 = 0, towerID2 = 0;
        void Describe(engine::Fields& f);
    };
    struct DraftProfile {
        int draftId = 0;
        std::vector<DraftPair> draftPairs;
        /// Returns whether the profile has five pairs of ten different known cards.
        bool IsPlayable() const;
        void Describe(engine::Fields& f);
    };
    std::vector<DraftProfile> drafts;
    int commonLevel = 0, rareLevel = 0, epicLevel = 0, legendaryLevel = 0;

    static const DraftsData& Current();
    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};

/// Deals the pairs of a draft, and draws bots for all special events.
class DraftPickGenerator {
public:
    using Pair = std::array<const PlayerInfoStatic*, 2>;

    static bool CanDraft();
    /// Returns the five pairs of a random profile in random order, or nothing if there is no profile.
    static std::vector<Pair> GenerateDraftQueue(engine::Random& chance);
    /// Returns the card at the level of drafted cards.
    static RosterCard AsDrafted(const PlayerInfoStatic& card);

    /// Returns the opponents for the event whose picture has the number `slot`, or else for its type, or else for all
    /// events. Their trophy brackets contain numbers of wins.
    static std::vector<TrophyMatchmakingLoadout> GetEventLoadouts(EventID type, int slot);

    struct Opponent {
        MatchSide side;
        int loadoutId = 0;
    };
    /// Draws an opponent for the run's number of wins. Mirror events prefer opponents with the player's own deck, and
    /// other events prefer those that the player hasn't met in this run. Doesn't remember the opponent. Returns nothing
    /// if there is no valid opponent.
    static std::optional<Opponent> DrawOpponent(const UserSpecialEventsData& run, engine::Random& chance);
};
