#pragma once

#include "game/battle/units/databases/TemplateOf.h"
#include "game/battle/waves/bosses/Boss.h"

#include <deque>
#include <optional>

namespace TDCore {

class UnitCreep;

/// Knows the kinds of boss and their records, says which of these a round offers, and remembers the chosen one.
class BossPicker {
public:
    using Boss = TDCore::Boss;

    /// A kind of boss.
    struct BaseBoss {
        TemplateOf<UnitCreep> prefab;
        std::string bossName; ///< In recordings and gates; without its spaces, the tag of its text.
        engine::Picture icon;
        engine::Color bossColour{0, 0, 0, 1};
        void Describe(engine::Fields& f);
    };

    /// What a round's offer depends on, beside the round.
    struct Gate {
        BossMode mode = BossMode::PVP;
        int key = 0; ///< The arena; in a special event, the wins.
        static Gate OfThisMatch();
    };

    std::vector<BaseBoss> bossPrefabs;
    std::vector<Boss> completeBossList;
    float bossSpacing = 0;                  ///< One board's boss comes half of this later.
    std::vector<std::string> bossOrderCoop; ///< Titles.
    bool dualBossWaveLoop = true;           ///< Late in co-op only twins come.
    Gate gate;

    /// Takes the game's bosses, for this match.
    void Load();
    void Read(std::string_view json);

    /// The records that a round offers. They are selected, and their random slots rolled, when first asked for.
    const std::vector<Boss>& GetCurrentBossList(int bossRound);
    /// The same records with their chances, but nothing is rolled.
    std::vector<Boss*> FindOffer(int bossRound);

    // Choosing.
    void SelectBoss(int bossRound, int nextBoss);
    /// Nothing changes when no record has this title.
    void SelectBossByName(const std::string& title);
    void SelectBossByOrder(int bossRound, bool onlyTwinBoss);

    // The chosen record.
    const Boss* CurrentBoss() const { return currentBoss ? &*currentBoss : nullptr; }
    int GetBossCount() const { return currentBoss ? static_cast<int>(currentBoss->bosses.size()) : 1; }
    float GetBossSpacing() const { return currentBoss ? currentBoss->spacing : 1; }
    float GetBossHPMod() const { return currentBoss ? currentBoss->hpModifier : 1; }
    /// None only where there are no kinds at all.
    const UnitCreep* GetBossUnit(int index) const;

    std::string GetBaseBossName(int index) const;
    /// 0 when no kind has this name.
    int GetBaseBossIndex(std::string_view name) const;

    /// Between two players chance comes from the master, and both take it in the same order.
    std::deque<int> BossRandomNumbers;
    /// From 0 to count - 1. When the master's numbers run out, both devices derive the same further ones.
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
