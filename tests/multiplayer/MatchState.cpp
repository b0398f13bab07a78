#include "tests/multiplayer/MatchState.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/LeylineController.h"
#include "game/battle/board/scripts/TowerBuffs.h"
#include "game/battle/board/scripts/cards/PeerPressureTowerScript.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/RemoteCalls.h"

#include <algorithm>
#include <set>

using namespace TDCore;

static std::string WhatLasts(const UnitTower& tower) {
    std::multiset<std::string> effects;
    for (const StatusEffects::Active& active : tower.effects.allEffectList) {
        const Effect& effect = *active.effect;
        if (effect.FromCreep()) effects.insert(" cursed by " + effect.name);
        else if (std::isinf(active.durationRemain) && active.giver != TowerBuffs::giver)
            effects.insert(fmt::format(" has {} ({}, {})", effect.name, effect.stats.damageMax, effect.stats.cooldown));
    }
    return fmt::format("{}{}", fmt::join(effects, ""), tower.GetComponent<PeerPressureTowerScript>() ? " follows" : "");
}

static std::string Ground(bool side) {
    std::string text =
        fmt::format("  leylines on {}; charges", fmt::join(LeylineController::Instance()->GetLocations(side), " "));
    for (int id = 0; const NodeTD* node = TowerManager::GetPlatform(side)->GetNode(id); ++id)
        text += fmt::format(" {}", node->teslaCharge);
    return text + "\n";
}

std::string MatchState::Describe() {
    if (GameControl::IsGameOver()) // the rest is no longer sent
        return fmt::format("over at {} : {}", GameControl::GetLife(GameController::IsPlayerHost()),
                           GameControl::GetLife(!GameController::IsPlayerHost()));
    const BossRounds& bosses = SpawnManager::Instance()->bosses;
    std::string text = fmt::format("wave {}, round {}{}\n", SpawnManager::GetCurrentWaveIndex(), bosses.bossRound,
                                   TowerManager::Instance()->freeFormMode ? ", free ground" : "");
    for (const bool isHosts : {true, false}) {
        const bool side = isHosts == GameController::IsPlayerHost();
        text += fmt::format("{}: {} lives, {} hammers, price {}, combo {}, upgrades", isHosts ? "host" : "guest",
                            GameControl::GetLife(side), RscManager::GetRscAmount(side),
                            TowerManager::GetTowerPrice(side), TowerManager::GetComboTowerMergeCount(side));
        for (int slot = 0; slot < MatchSide::deckSize; ++slot)
            text += fmt::format(" {} (skill {})", TowerUpgrades::LevelOfSlot(side, slot),
                                GameController::match.Side(side).deck.at(slot).skill);
        text += fmt::format(", {} towers\n", TowerManager::GetActiveTowerList(side).size());
        text += Ground(side);

        const auto listed = TowerManager::GetActiveTowerList(side);
        std::vector<const UnitTower*> towers(listed.begin(), listed.end());
        std::ranges::sort(towers, {}, &UnitTower::nodeID);
        for (const UnitTower* tower : towers)
            text += fmt::format("  #{} {} level {} on {} ({}, {}){}{}\n", RemoteCalls::IdOf(*tower), tower->unitName,
                                tower->level, tower->nodeID, tower->GetPos().x, tower->GetPos().z,
                                tower->guestDeleted ? " resting" : "", WhatLasts(*tower));
        std::map<int, std::string> creeps;
        for (const Unit* creep : ActiveUnits::GetActiveUnitList())
            if (creep->IsPlayer == side)
                creeps[RemoteCalls::IdOf(*creep)] =
                    fmt::format("{} with {} + {}", creep->unitName, creep->hp, creep->sh);
        for (const auto& [id, creep] : creeps) text += fmt::format("  #{} {}\n", id, creep);
    }
    return text;
}
