#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/levels/DeckLevels.h"
#include "game/core/testers/Option.h"
#include "game/core/utilities/DebugExtension.h"

namespace {

std::string DeckLevelsText(bool isPlayer) {
    const MatchSide& side = GameController::match.Side(isPlayer);
    return fmt::format("total {}, average {}, lowest {}", DeckLevels::GetTotalTowerLevel(side),
                       DeckLevels::GetAverageTowerLevel(side), DeckLevels::GetMinTowerLevel(side));
}

/// Draws a ruler for ranges, around the player's first place for a tower.
void DrawRangeRuler() {
    constexpr float seconds = 10;
    const glm::vec3 node = TDCore::TowerManager::GetNodePosition(true, 0) + glm::vec3(0, 0.1f, 0);
    for (const float radius : {1.0f, 2.0f, 3.0f}) DebugExtension::DrawCircle(node, radius, 32, {1, 1, 0, 1}, seconds);
    DebugExtension::DrawArc(node, {0, 0, 1}, 30, 4, {0, 1, 1, 1}, seconds);
}

constexpr testers::Details onTheBoards{.needs = &TDCore::GameControl::IsReady};
const testers::Option deckLevelOptions[] = {
    {"Measures", "PlayerDeckLevels", [] { return DeckLevelsText(true); }, onTheBoards},
    {"Measures", "OpponentDeckLevels", [] { return DeckLevelsText(false); }, onTheBoards}};
const testers::Option matchLogOption{"Measures", "LogMatch",
                                     [] { return DebugExtension::IsLogging(DebugExtension::All); },
                                     [](bool on) { DebugExtension::SetLogLevel(DebugExtension::All, on); }};
const testers::Action rangeRulerAction{"Measures", "DrawRangeRuler", &DrawRangeRuler, onTheBoards};

} // namespace
