/*
 * Sets up matches by loading asset bundles in the constructor, handing a description to
 * `GameController`, and stepping the owned `GameDriver` until `GameControl` reports the state that
 * is waited for. `Start` comes first, then `PlayIntro` or `PlayToEnd`. The board helpers go
 * straight to the static `TowerManager`, so they keep no match of their own.
 */
#include "tests/support/MatchDriver.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/core/bundles/AssetManager.h"

using namespace TDCore;

MatchDriver::MatchDriver() : MatchDriver({.frameSeconds = engine::Time::FixedStep()}) {}

MatchDriver::MatchDriver(GameDriver::Settings settings) : game(std::move(settings)) {
    // Matches begin here without the menu, so these bundles are loaded by hand, once `game` has
    // been constructed.
    for (const char* bundle : {"data", "databases", "gameboard", "specialevent"}) AssetManager::LoadAssetBundle(bundle);
}

std::vector<MatchCard> MatchDriver::Deck(std::initializer_list<int> cardIds, int level) {
    std::vector<MatchCard> deck;
    for (const int id : cardIds) deck.push_back({.id = id, .level = level});
    return deck;
}

MatchDescription MatchDriver::Duel(std::uint32_t seed) {
    MatchDescription duel{.type = MatchType::New, .seed = seed};
    duel.player.deck = duel.opponent.deck = Deck({0, 1, 2, 3, 5});
    duel.player.name = "Player";
    duel.opponent.name = "Opponent";
    return duel;
}

void MatchDriver::Start(MatchDescription description, Visible seen) {
    GameController::Play(std::move(description),
                         seen == Visible::Yes ? GameController::matchScene : GameController::unseenMatchScene);
    game.PlayFrames();
    // A match that ends while it loads also stops the wait, so callers can't assume that the
    // boards are ready. Twice the game's own load limit leaves that limit time to expire first.
    game.WaitUntil([] { return GameControl::IsReady() || GameControl::IsGameOver(); }, 2 * GameControl::maxLoadTime,
                   "the boards");
}

void MatchDriver::PlayIntro() { game.WaitUntil(GameControl::HasGameStarted, 30, "the first wave"); }

MatchResult MatchDriver::PlayToEnd(double atMostSeconds) {
    // The limit counts the game's clock, not real time: with frames of 1/60 s, the default of 1800
    // s is about 108,000 frames.
    const double end = engine::Time::Now() + atMostSeconds;
    while (!GameControl::IsGameOver() && engine::Time::Now() < end) game.PlayFrames();
    return GameControl::Instance()->result;
}

UnitTower& MatchDriver::Build(int cardId, int node, int level, bool isPlayer) {
    UnitTower* tower = TowerManager::BuildTower({.prefab = Tower_DB::GetByPlayerInfoStaticID(cardId),
                                                 .isPlayer = isPlayer,
                                                 .nodeId = node,
                                                 .level = level,
                                                 .playStandardMergeEffect = false});
    // Refusals come back as null, and throwing here keeps the returned reference valid.
    if (tower == nullptr) throw std::runtime_error(fmt::format("Can't build card {} on node {}", cardId, node));
    return *tower;
}

UnitTower& MatchDriver::TowerOn(int node, bool isPlayer) {
    UnitTower* tower = TowerManager::GetTowerOnNode(isPlayer, node);
    if (tower == nullptr) throw std::runtime_error(fmt::format("Node {} is empty", node));
    return *tower;
}

glm::vec2 MatchDriver::PositionOfNode(int node, bool isPlayer) const {
    return game.WorldToScreen(TowerManager::GetNodePosition(isPlayer, node));
}
