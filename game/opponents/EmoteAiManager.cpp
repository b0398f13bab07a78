/*
 * Makes a bot opponent react to the match with emotes. Once a match with a bot is ready, a routine
 * repeatedly waits, records the value of both boards and then decides what to send. The recording
 * must come first, because the reactions read the newest entry of that history. Boss rolls can
 * trigger anger separately.
 */
#include "game/opponents/EmoteAiManager.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/bosses/Boss.h"
#include "game/opponents/planner/BotView.h"

namespace TDCore {

using enum EmoteType;

static const engine::Registered<EmoteAiManager> registeredEmoteAiManager;

// At the later pace of 1 to 3 seconds, this covers roughly 30 to 90 seconds.
constexpr std::size_t remembered = 30; // evaluations
constexpr int welcomeBoss = 1;         // this boss makes no bot angry

void EmoteAiManager::OnCreate() { onMatchReadyE.Subscribe(this, &EmoteAiManager::OnMatchReady); }

void EmoteAiManager::OnMatchReady() {
    if (GameController::IsMultiplayerGame() || GameController::IsTutorialGame() ||
        GameController::match.opponent.driver.empty())
        return;
    playerType = DrawPlayerType();
    InitEmoteAI();
    // Subscribed only after the checks above, so boss rolls cause no emotes in matches without a
    // bot.
    onCloseNextBossWindowE.Subscribe(this, &EmoteAiManager::OnBossRollFinish);
    StartRoutine(RunEmoteAI());
}

engine::Routine EmoteAiManager::RunEmoteAI() {
    while (!GameControl::IsGameOver()) {
        // Looks often while the bot has bought at most 4 towers, then slows down to irregular
        // pauses.
        co_await engine::Seconds(TowerManager::GetSide(false).spawnCounter <= 4 ? 0.2f : Draw(1.0f, 3.0f));
        EvaluatePosition();
        SendEmotes();
    }
}

void EmoteAiManager::EvaluatePosition() {
    const auto worth = [](bool isPlayer) {
        const BotView view{.isPlayer = isPlayer};
        float sum = 0;
        for (const UnitTower* tower : view.Towers()) sum += view.EvaluateTower(*tower);
        return sum;
    };
    evaluationOverTime.push_back({worth(false), worth(true)});
    if (evaluationOverTime.size() > remembered) evaluationOverTime.pop_front();
}

void EmoteAiManager::SendEmotes() {
    const bool isCoop = GameControl::IsCoopMode();
    if (!isCoop) RageWhenOvertaken();
    SulkOverRuins();
    if (!isCoop) SayLastWord();
    // The roll comes before the flag, so a failed roll doesn't use up the single chance.
    if (Happens(1 / 200'000.0f) && !std::exchange(gotmad, true)) StartRoutine(GetMad(Draw(8, 15)));
    if (Happens(1 / 4000.0f) && !std::exchange(taunted, true)) ShowOff();
    if (!isCoop) return;
    for (const auto& [mood, odds] : {std::pair(Shock, 1.0f), {Mad, 0.15f}, {Happy, 0.15f}})
        QueueEmote(mood, odds / 2000);
}

void EmoteAiManager::RageWhenOvertaken() {
    // Compares the newest ratio with the one three evaluations earlier: 1.2, 1.1, 1.0, 0.9 counts
    // as overtaken, because 1.2 is above 1 and 0.9 below.
    const bool isOvertaken = evaluationOverTime.size() >= 5 && evaluationOverTime.end()[-4].Ratio() > 1 &&
                             evaluationOverTime.back().Ratio() < 1;
    if (!isOvertaken || FightClock::Now() > nextrage) return;
    nextrage = FightClock::Now() + (ragecount - 3) * (ragecount - 3);
    ++ragecount;
    QueueEmote(Mad, 0.5f);
}

void EmoteAiManager::SulkOverRuins() {
    const Evaluation& now = evaluationOverTime.back();
    const float best = std::ranges::max(evaluationOverTime, {}, &Evaluation::own).own;
    // Needs a full history and a board worth less than half its remembered best: after a best of
    // 10, a value of 4 qualifies and 5 doesn't. `sentsob` is tested last, so it is only set when
    // everything else holds.
    if (evaluationOverTime.size() < remembered || now.rival <= 4 || best <= 2 * now.own || std::exchange(sentsob, true))
        return;
    QueueEmote(Sad, 0.2f);
    for (const EmoteType mood : {Thinking, Taunt, Gg}) QueueEmote(mood, 0.05f);
}

void EmoteAiManager::SayLastWord() {
    const float ratio = evaluationOverTime.back().Ratio();
    const bool isDecided =
        (GameControl::GetLife(true) == 1 || GameControl::GetLife(false) == 1) && (ratio > 1.8f || ratio < 0.5f);
    if (isDecided && !std::exchange(sentgg, true)) QueueEmote(Happens(0.25f) ? Gg : Mad);
}

void EmoteAiManager::ShowOff() {
    QueueEmote(Happens(0.5f) ? Thinking : Taunt, 1, 1);
    for (int round = 0; round < 2; ++round) {
        QueueEmote(Happens(0.9f) ? Shock : Gg, 1, 2.5f);
        QueueEmote(Happens(0.9f) ? Happy : Gg, 1, 4);
    }
    QueueEmote(Shock, 0.1f, 5.5f);
    QueueEmote(Happy, 0.5f, 9);
}

void EmoteAiManager::OnBossRollFinish(int, const Boss& boss) {
    if (!IsActive()) return; // the roll may end after the match, when the HUD is gone
    // A single welcome boss in the list prevents anger. This path neither reads nor sets `gotmad`,
    // so it can happen more than once in a match.
    if (std::ranges::count(boss.bosses, welcomeBoss) == 0 && Happens(0.04f)) StartRoutine(GetMad(Draw(1, 5)));
}

} // namespace TDCore
