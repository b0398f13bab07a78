/*
 * Starts a match without waves and gives tests direct access to its boards. The constructor plays
 * the match until it is ready, starts it and then collects recorded actions and popup messages in
 * two lists. `Merge` and `Clear` act through `TowerManager`, and `Towers` turns a board into text
 * that tests can compare.
 */
#include "tests/battle/board/MatchWithoutCreeps.h"

#include "engine/assets/Assets.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/opponents/recordings/CassetteRecorder.h"

using namespace TDCore;

MatchWithoutCreeps::MatchWithoutCreeps(MatchDescription description) {
    // The folder is found from the running program, so tests don't depend on the working
    // directory.
    engine::Assets::AddFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "test-files/battle");
    GameController::Play(std::move(description), "BoardTest");
    game.WaitUntil(GameControl::IsReady);
    GameControl::StartGame();
    // Subscribed after the start, so the lists don't contain what starting the match caused.
    CassetteRecorder::onActionE.Subscribe(this, [this](std::string_view line) { recorded.emplace_back(line); });
    onPopupMessageE.Subscribe(this, [this](const std::string& message, bool) { messages.push_back(message); });
}

MatchWithoutCreeps::~MatchWithoutCreeps() {
    // The listeners hold `this` and the events outlive this object, so a later match would write
    // into destroyed lists.
    CassetteRecorder::onActionE.Unsubscribe(this);
    onPopupMessageE.Unsubscribe(this);
}

bool MatchWithoutCreeps::Merge(int from, int to, bool isPlayer) {
    return TowerManager::MergeTower(TowerOn(from, isPlayer), TowerOn(to, isPlayer));
}

void MatchWithoutCreeps::Clear() {
    for (const bool isPlayer : {true, false}) TowerManager::DestroyAllTowers(isPlayer);
}

std::string MatchWithoutCreeps::Towers(bool isPlayer, bool nameDeckCards) {
    const auto standing = TowerManager::GetPlatform(isPlayer)->GetTowers();
    // Towers are kept in two places that must agree. If they don't, this text makes any comparison
    // with an expected board fail.
    if (standing.size() != TowerManager::GetActiveTowerList(isPlayer).size()) return "the list and the nodes differ";
    std::string text;
    for (const UnitTower* tower : standing) {
        const bool named = nameDeckCards || !TowerManager::DeckHas(isPlayer, tower->PlayerInfoStaticId);
        // The name ends at its first space, and levels count from 0: a tower of level 2 on node 7
        // gives "7:Wolf*3".
        text += fmt::format("{}{}:{}*{}", text.empty() ? "" : " ", tower->nodeID,
                            named ? tower->unitName.substr(0, tower->unitName.find(' ')) : "", tower->level + 1);
    }
    return text;
}
