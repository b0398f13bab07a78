/*
 * Changes the contract for a tower before it is built, swapping a sprout of high level for a
 * random other card of the side's deck.
 */
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// From a certain level on, builds another card of the deck instead of a sprout.
class SproutSafetyFirst : public LevelPerk {
public:
    int maxSproutLevel = 0;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("maxSproutLevel", maxSproutLevel);
    }

private:
    void OnPreProcessBuildTower(TowerContract& contract) override {
        // The limit itself is already replaced: with maxSproutLevel 3, sprouts of levels 0 to 2
        // stay and one of level 3 doesn't.
        if (contract.CardId() != TowerIDs::Sprout17 || contract.level < maxSproutLevel) return;
        std::vector<const UnitTower*> others;
        for (const UnitTower* card : TowerManager::GetDeck(IsPlayer))
            if (card->PlayerInfoStaticId != TowerIDs::Sprout17) others.push_back(card);
        // A deck of nothing but sprouts leaves no card to pick, so the sprout is built after all.
        if (others.empty()) return;
        // Only the prefab changes, so the new tower keeps the sprout's level and node.
        contract.prefab = others[MatchRandom::Get().Range(0, static_cast<int>(others.size()))];
        if (contract.nodeId >= 0) ShowSignOnBoth(IsPlayer, contract.nodeId);
    }
};

static const engine::Registered<SproutSafetyFirst> registeredSproutSafetyFirst;

} // namespace TDCore
