#pragma once

#include "game/battle/units/databases/TemplateOf.h"
#include "game/battle/waves/bosses/Boss.h"

#include <deque>
#include <optional>

namespace TDCore {

class UnitCreep;

/// Contains all kinds of boss, and the records that a roll can land on: one boss, or several that come in the same
/// wave. Decides which records a round offers, and remembers the chosen one.
class BossPicker {
public:
    using Boss = TDCore::Boss;

    /// A kind of boss.
    struct BaseBoss {
        TemplateOf<UnitCreep> prefab;
        /// The name in recordings and in `BossArenaInfo`. Without its spaces, it is also the tag of the boss's text.
        std::string bossName;
        engine::Picture icon;
        engine::Color bossColour{0, 0, 0, 1};
        void Describe(engine::Fields& f);
    };

    /// What the bosses on offer depend on, in addition to the round.
    struct Gate {
        BossMode mode = BossMode::PVP;
        int key = 0; ///< The arena, or in a special event the number of wins.
        static Gate OfThisMatch();
    };

    std::vector<BaseBoss> bossPrefabs;
    std::vector<Boss> completeBossList;
    float bossSpacing = 0; ///< In seconds. On one of the two boards, the boss comes half of this later.
    /// Titles of records, in the order in which they come in co-op waves without a row in `WaveTables`.
    std::vector<std::string> bossOrderCoop;
    /// Whether bosses come in pairs in late co-op waves without a row in `WaveTables`.
    bool dualBossWaveLoop = true;
    Gate gate;

    /// Loads the game's bosses for this match.
    void Load();
    void Read(std::string_view json);

    /// Returns the records that a round offers. If the last call was for another round, selects them first, and rolls
    /// random slots that have no kind yet.
    const std::vector<Boss>& GetCurrentBossList(int bossRound);
    /// Returns the records that a round offers, with their chances, but doesn't roll anything.
    std::vector<Boss*> FindOffer(int bossRound);

    // These choose a record.
    void SelectBoss(int bossRound, int nextBoss);
    /// Does nothing if no record has this title.
    void SelectBossByName(const std::string& title);
    void SelectBossByOrder(int bossRound, bool onlyTwinBoss);

    // These are about the chosen record.
    const Boss* CurrentBoss() const { return currentBoss ? &*currentBoss : nullptr; }
    int GetBossCount() const { return currentBoss ? static_cast<int>(currentBoss->bosses.size()) : 1; }
    float GetBossSpacing() const { return currentBoss ? currentBoss->spacing : 1; }
    float GetBossHPMod() const { return currentBoss ? currentBoss->hpModifier : 1; }
    /// Returns the kind of the chosen record's boss with this index, or nullptr if there are no kinds at all.
    const UnitCreep* GetBossUnit(int index) const;

    std::string GetBaseBossName(int index) const;
    /// Returns 0 if no kind has this name.
    int GetBaseBossIndex(std::string_view name) const;

    /// Between two players, the random numbers come from the master, and both devices use them in the same order.
    std::deque<int> BossRandomNumbers;
    /// Returns a number from 0 to count - 1, the same on both devices, even when the master's numbers have run out.
    int TakeSharedNumber(int count);

    void Describe(engine::Fields& f);

private:
    void SelectBosses(int bossRound);
    void FillSlots(Boss& record);
    int RollSlot(const Boss& record, std::size_t slot);
    void NameSlots(Boss& record) const;
    Boss* FindRecord(const std::string& title);
    void Choose(Boss& record);

    std::vector<Boss> currentBossList;
    std::optional<Boss> currentBoss;
    int currentBossRound = -1;
    unsigned lastSharedNumber = 0;
};

} // namespace TDCore
