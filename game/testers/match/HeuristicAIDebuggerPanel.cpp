/*
 * Draws an overlay of text with the bot's latest observation: its panic score, creeps, towers and
 * the cards in its deck. An option switches it on, and it appears only while the scene has a
 * `HeuristicAIManager`.
 */
#include "engine/scene/Scene.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameController.h"
#include "game/core/testers/Option.h"
#include "game/core/testers/Overlay.h"
#include "game/opponents/heuristic/HeuristicAIManager.h"

/// Shows what the heuristic bot knows about the match.
namespace HeuristicAIDebuggerPanel {
namespace {

using namespace TDCore;

bool isShown = false;

std::string DescribeObservation(const ObservationState& seen) {
    // Boss phases add ", boss" to the line of creeps. Cards that deal no damage are listed as
    // "support" instead of with a ranking.
    std::string text = fmt::format("Panic: {:.2f}\nCreeps: {}, {:.0f} HP on average{}\nTowers: {}, can build {}",
                                   seen.PanicScore, seen.AiCreeps.size(), seen.AverageCreepHp,
                                   seen.IsBossPhase ? ", boss" : "", seen.TowerCount(), seen.NofBuildsAvailable);
    for (const ObservationState::Card& card : seen.AiDecks)
        text += fmt::format("\n{} x {}: {}", seen.Count(*card.tower), card.tower->unitName,
                            card.DealsDamage() ? fmt::format("ranks {:.2f}", card.ranking) : "support");
    return text;
}

std::string Text() {
    // The result isn't checked, because the overlay's condition below has already found a bot. Any
    // other caller would have to check it.
    const auto* bot = engine::SceneManager::FindFirst<HeuristicAIManager>();
    // As long as the bot has no observation, only the heading appears.
    return fmt::format("<b>Observation({}):</b>\n{}", GameController::IsCoopGame() ? "Coop" : "Pvp",
                       bot->Observation() ? DescribeObservation(*bot->Observation()) : "");
}

const testers::Option option{"AI", "ShowHeuristicAIPanel", &isShown};
const testers::Overlay overlay{
    "HeuristicAI", [] { return isShown && engine::SceneManager::FindFirst<HeuristicAIManager>() != nullptr; }, &Text};

} // namespace
} // namespace HeuristicAIDebuggerPanel
