#pragma once

#include "game/core/time/QuestTime.h"

#include <cstdint>
#include <vector>

/// A special treatment for some of the players, as live operations define it.
struct ChurnData {
    int id = 0;
    bool enabled = false;
    bool experimentChurn = false; ///< Only for players whose setting `churnTest` is `experimentValue`.
    int experimentValue = 0;
    std::string startCase;
    bool timeRestricted = false;
    std::int64_t startTime = 0, endTime = 0; ///< UTC ticks.
    int minTrophies = 0, maxTrophies = 0;
    int churnDays = 0, cooldownDays = 0;
    bool dailyDealChurn = false, newCardChurn = false;
    std::vector<std::string> cardOrigins, cardRarities;
    std::vector<std::string> endCases;
    std::vector<int> endCaseCount; ///< How often each end case must happen; 1 if missing.

    bool GrantUnownedCard(std::string_view origin, std::string_view rarity) const;

    void Describe(engine::Fields& f);
};

struct ActiveChurn {
    ChurnData data; ///< A copy from the start of the treatment, which later changes of the catalog don't affect.
    QuestTime time;
    std::vector<int> activeEndCaseCount; ///< How often each end case still has to happen.

    void SetEndCaseCounts();
    /// Counts an end case, and returns whether this ends the treatment.
    bool EndCaseMet(std::string_view endCase);

    void Describe(engine::Fields& f);
};

struct ChurnCooldown {
    int id = 0;
    QuestTime time;

    void Describe(engine::Fields& f);
};

/// The player's running treatments, and those that can't start again yet. Part of the player's record.
struct ChurnTracker {
    std::vector<ActiveChurn> activeChurns;
    std::vector<ChurnCooldown> churnCooldowns;

    bool ContainsID(int id) const;

    void Describe(engine::Fields& f);
};
