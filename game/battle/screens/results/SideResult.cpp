/*
 * Fills in one side's result from the state of the match: GameController supplies the mode and the
 * deck, GameControl the lives and the damage statistics. Show also adds a bar for each deck card
 * without removing earlier ones, so a second call would add a second set. Trophies are set
 * separately, with numbers from the caller.
 */
#include "game/battle/screens/results/SideResult.h"

#include "engine/text/Look.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/screens/hud/HealthBar.h"
#include "game/core/texts/AmountText.h"
#include "game/core/utilities/WholePercents.h"

#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<SideResult> registeredSideResult;

void SideResult::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("lives", lives)("crown", crown)("roleText", roleText)("plusMinus", plusMinus)("trophiesText", trophiesText);
    f("roster", roster)("share", share);
}

void SideResult::Show(bool isPlayer, bool hasWon) {
    const bool isCoop = GameController::IsCoopGame();
    crown->SetActive(hasWon);
    roleText->SetActive(isCoop && !isPlayer);
    lives->object->SetActive(!isCoop);
    lives->SetHealth(GameControl::GetLife(isPlayer));
    ShowShares(isPlayer);
}

void SideResult::ShowTrophies(int change, int total) {
    plusMinus->SetText(change != 0 ? fmt::format("{:+}", change) : "");
    plusMinus->color = engine::Look::ColorNamed(change > 0 ? "successLight" : "dangerLight");
    trophiesText->SetText(GroupedText(total));
}

void SideResult::ShowShares(bool isPlayer) {
    const MatchStatistics& statistics = GameControl::Instance()->statistics;
    const std::vector<TowerPerformance> performances = statistics.GetTowerPerformances(isPlayer);
    // Without performances there are no shares to round, so the roster gets no bars.
    if (performances.empty()) return;

    std::vector<float> shares;
    for (const TowerPerformance& performance : performances) shares.push_back(performance.share);
    // The percents are in the order of the performances, which lets the loop below use one index
    // for both.
    const std::vector<int> percents = FloorAsPercentsWithoutDeficit(shares);
    const TowerPerformance best = statistics.GetTowerMVP();

    for (std::size_t slot = 0; const MatchCard& card : GameController::match.Side(isPlayer).deck) {
        // A card without a performance entry keeps 0 and still gets its bar, so the bars stay in
        // step with the deck positions.
        int percent = 0;
        for (std::size_t i = 0; i < performances.size(); ++i)
            if (performances[i].cardId == card.id) percent = percents[i];
        const engine::SceneObject& bar = *engine::Instantiate(*share, roster->Child(slot++));
        bar.GetComponent<engine::Slider>()->SetValue(static_cast<float>(percent) / 100);
        bar.GetComponentInChildren<engine::Label>()->SetText(fmt::format("{}%", percent));
        // The best tower is chosen without regard to side, so the side has to match too: both
        // decks may hold the same card.
        bar.Find("Best")->SetActive(best.isPlayer == isPlayer && best.cardId == card.id);
    }
}

} // namespace TDCore
