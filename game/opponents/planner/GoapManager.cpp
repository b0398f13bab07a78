/*
 * Runs the planning bot for one side. `Play` waits until towers can spawn, sets the bot up once,
 * and then works at two speeds: a slower analysis chooses upgrades and sets facts about the board,
 * and a quick thought updates what the bot can pay and lets the agent act. The facts in
 * `agent.world` link the two, because the actions' needs and bans are checked against them.
 * Refills of ammo run beside this as a routine with pauses.
 */
#include "game/opponents/planner/GoapManager.h"

#include "engine/core/Text.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/opponents/planner/PlannerActions.h"

namespace TDCore {

static const engine::Registered<GoapManager> registeredGoapManager;

void GoapManager::OnCreate() {
    SideDriver::OnCreate();
    onCloseNextBossWindowE.Subscribe(this, [this](int, const Boss& boss) { OnBossRolled(boss.title); });
    // Uses this object's own `isPlayer`, because `view.isPlayer` isn't set until `Init`.
    view.wasPlayingFromCassette = !isPlayer && AiManager::Available() && AiManager::Instance()->wasPlayingFromCassette;
    // A bot that takes over from a replay joins a running match, whose next boss may already be known.
    if (SpawnManager::Available() && !SpawnManager::Instance()->bosses.nextBossName.empty())
        OnBossRolled(SpawnManager::Instance()->bosses.nextBossName);
}

void GoapManager::OnBossRolled(const std::string& title) {
    bossrollFinished = true;
    view.nextBossTitle = engine::text::Lower(title);
}

void GoapManager::Init() {
    // Must come first, because `FetchGoalCounts` reads the deck through the view, which would
    // otherwise look at the default side.
    view.isPlayer = isPlayer;
    // Capped at 1, because the other part of the value is weighted with 1 minus this and would
    // turn negative.
    view.mergeGoalWeight = std::min(NbGameManager::settings.aiMergeGoalSlider, 1.0f);
    view.upgradeGoalWeight = std::min(NbGameManager::settings.aiUpgradeGoalSlider, 1.0f);

    FetchGoalCounts();
    agent.goals = {Merged, Invested, LookedAround};
    agent.actions = MakePlannerActions(*this);
}

/// Reads how many towers of each card the bot wants. The deck of a recording doesn't say this, but may be the same as
/// one of the bots' decks.
void GoapManager::FetchGoalCounts() {
    const MatchDescription& match = GameController::match;
    MatchSide side{.deck = match.Side(isPlayer).deck};
    const auto hasGoals = [&] { return std::ranges::any_of(side.deck, &MatchCard::aiLogic); };
    if (!hasGoals()) TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(match.type, match.eventId).SetGoals(side.deck);
    for (const UnitTower* tower : view.Deck()) {
        const MatchCard* card = side.FindCard(tower->PlayerInfoStaticId);
        // Goals are checked again, as the catalog may have supplied them by now. If any card has
        // one, a card with 0 keeps 0 and isn't wanted. The default applies if the whole deck has
        // no goals or the card isn't found.
        view.layoutGoals[tower->prefabID] = hasGoals() && card != nullptr ? card->aiLogic : goalWithoutLoadout;
    }
}

bool GoapManager::WantsAnyTower() const {
    return std::ranges::any_of(view.Deck(), [this](const UnitTower* tower) {
        return std::ranges::count(allowedTowerTypes, Strategies::Of(tower->PlayerInfoStaticId).build) > 0;
    });
}

void GoapManager::Play() {
    if (!TowerManager::ReadyForSpawn()) return;
    if (!std::exchange(initialized, true)) Init();

    const double now = FightClock::Now();
    if (now >= nextAnalysis) {
        GoapAnalysis();
        if (!isRefilling && chance.NextDouble() <= 0.3) StartRoutine(HandleRefills());
        // The bot looks more often while the other side builds its first towers.
        nextAnalysis = now + (TowerManager::GetSide(!isPlayer).spawnCounter <= 4 ? 0.2f : chance.Range(1.0f, 3.0f));
    }
    if (now < nextThought) return;
    nextThought = now + secondsBetweenThoughts;
    // Hammers change between analyses, so the facts about money are renewed before each thought.
    Set(CanPayTower, view.Hammers() >= view.TowerPrice());
    // Keeps the next tower affordable: with an upgrade for 100 and a tower for 60, this needs 160
    // hammers. A bargain below only has to be affordable itself.
    Set(CanPayUpgrade, upgradeTower && view.Hammers() >= upgradeTower->cost + view.TowerPrice());
    Set(CanPayBargain, bargain && TowerUpgrades::CanBuy(isPlayer, bargain->towerIndex));
    agent.Think(now);
}

void GoapManager::GoapAnalysis() {
    GetBestTowerToUpgradeCost();
    // `Best` compares recent damage, so `Watch` has to add the latest damage first.
    bargains.Watch(view, FightClock::Now());
    bargain = bargains.Best(view);
    Set(UpgradeIsDue, bargain.has_value());
    Set(BoardFull, std::ssize(view.Towers()) >= BotView::fullBoard);
    Set(IdealLayoutAchieved, view.IdealLayoutAchieved());
}

void GoapManager::GetBestTowerToUpgradeCost() {
    float best = 0;
    for (int slot = 0; slot < std::ssize(view.Deck()); ++slot) {
        const UnitTower& tower = *view.Deck()[slot];
        if (!TowerUpgrades::PriceOf(isPlayer, slot) || view.Count(tower) == 0) continue;
        AiActionUpgrade upgrade(view, slot);
        upgrade.potentialDmg = upgrade.value * tower.Level().cooldown * 100;
        // Starting from 0 drops cards that are never upgraded, whose value is 0. On a tie the
        // earlier slot wins. If no card qualifies, `upgradeTower` keeps its last choice.
        if (upgrade.potentialDmg <= best) continue;
        best = upgrade.potentialDmg;
        upgradeTower = upgrade;
    }
}

engine::Routine GoapManager::HandleRefills() {
    view.refillsHappening = false;
    std::vector<engine::Ref<UnitTower>> towers;
    // Inserting each tower at a random place shuffles the order of the refills.
    for (UnitTower* tower : view.Towers())
        if (tower->Level().useAmmo)
            towers.insert(towers.begin() + chance.Range(0, static_cast<int>(towers.size()) + 1), tower);

    // Stops `Play` from starting a second round while this one pauses.
    isRefilling = true;
    for (const engine::Ref<UnitTower>& tower : towers) {
        bool hasFiller = false;
        // Looks for a filler on the current board for each tower, because merges and purchases may
        // have changed it during the pause.
        for (const UnitTower* filler : view.Towers())
            hasFiller |= tower && TowerManager::CanAmmoRefill(*tower, *filler);
        if (!hasFiller) continue;
        TowerManager::RefillTowerAmmo(*tower);
        view.refillsHappening = true;
        co_await engine::StepSeconds(chance.Range(0.0f, 2.0f));
    }
    isRefilling = false;
}

} // namespace TDCore
