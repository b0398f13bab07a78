/*
 * Draws a boss from the offered records, announces the result, and starts the boss's countdown
 * when the roll has run its length. The result is fixed before the listeners hear of the roll, so
 * they know from the start where it ends. It comes from the shared numbers between two players,
 * otherwise from a recording or a tester's title if there is one, and from a weighted draw in the
 * remaining cases.
 */
#include "game/battle/waves/bosses/BossRoll.h"

#include "game/battle/fight/FightClock.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/WaveLog.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/recordings/CassettePlayer.h"

#include <fmt/format.h>

namespace TDCore {
namespace {

// The queue must not be empty.
std::string TakeFirst(std::deque<std::string>& titles) {
    std::string title = std::move(titles.front());
    titles.pop_front();
    return title;
}

/// Returns the index of the boss that the recorded match rolled. Stops the replay if that boss isn't on offer.
std::optional<int> RecordedRoll(const std::vector<Boss>& bossList) {
    // This takes the title out of the recording. On either failure below, the recording is removed
    // and the caller uses its own draw.
    const std::optional<std::string> title = CassettePlayer::TakeBossTitle();
    if (!title) {
        AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::NoBossTitlesToRoll);
        return std::nullopt;
    }
    std::vector<std::string> offered;
    // These titles include the rolled kinds, so twins match only if their random slots got the
    // same kinds as in the recording.
    for (const Boss& record : bossList) offered.push_back(record.GetRecordingTitle());
    if (const auto found = std::ranges::find(offered, *title); found != offered.end()) {
        WaveLog("Recording is forcing boss {} to spawn", *title);
        return static_cast<int>(found - offered.begin());
    }
    AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::WrongBossForArena);
    engine::Log::Warning("Cannot find boss for this matchup; Looking for {}, only found {} clearing recording..",
                         *title, fmt::join(offered, ","));
    return std::nullopt;
}

std::optional<int> TestersRoll(const std::vector<Boss>& bossList, const std::string& title) {
    for (int i = 0; i < std::ssize(bossList); ++i) {
        // Part of a title is enough, and the first match wins: "Twin" finds "Twins".
        if (bossList[i].title.find(title) == std::string::npos) continue;
        engine::Log::Warning("Testing boss titles is not empty - Grabbed boss {} from {}", i, title);
        return i;
    }
    return std::nullopt;
}

} // namespace

engine::Event<const std::vector<Boss>&, int> BossRoll::onBegan;

std::vector<int> BossRoll::GetWeightedBossList(const std::vector<Boss>& bossList) {
    std::vector<int> weighted;
    // Each index is repeated as often as its chance, and at least once: chances of 3, 0 and 1 give
    // 0, 0, 0, 1, 2.
    for (int i = 0; i < std::ssize(bossList); ++i)
        weighted.insert(weighted.end(), std::max(bossList[i].currentChances, 1), i);
    return weighted;
}

int BossRoll::GetBossToRoll(const std::vector<Boss>& bossList) {
    WaveLog("Getting recording boss to roll");
    const std::vector<int> weighted = GetWeightedBossList(bossList);
    if (weighted.empty()) return 0;
    const int count = static_cast<int>(weighted.size());
    // This draw is made even if another source decides, so `MatchRandom` advances here in the same
    // way in each case, and a fallback is ready.
    const int drawn = weighted[MatchRandom::Get().Range(0, count)];
    if (GameController::IsMultiplayerGame()) return weighted[manager.bosses.picker.TakeSharedNumber(count)];
    if (CassettePlayer::UseAndReady()) return RecordedRoll(bossList).value_or(drawn);
    if (!testingBossTitles.empty()) return TestersRoll(bossList, TakeFirst(testingBossTitles)).value_or(drawn);
    return drawn;
}

void BossRoll::Start(std::vector<Boss> bossList, float delay) {
    // Ends an earlier roll first, so that two routines can't both start a countdown.
    Stop();
    rollRoutine = manager.StartRoutine(RollBosses(std::move(bossList), delay));
}

void BossRoll::Stop() {
    rollRoutine.Stop();
    // A stopped routine no longer reaches its own reset of `beganAt`, so that is done here.
    beganAt = -1;
}

float BossRoll::Elapsed() const { return IsRolling() ? static_cast<float>(FightClock::Now() - beganAt) : 0; }

engine::Routine BossRoll::RollBosses(std::vector<Boss> bossList, float delay) {
    co_await engine::StepSeconds(delay);
    // The match can end during the delay, and then nothing is drawn or announced.
    if (GameControl::IsGameOver()) co_return;
    const int rolled = GetBossToRoll(bossList);
    WaveLog("Random boss roll = {}", rolled);
    beganAt = FightClock::Now();
    onBegan(bossList, rolled);

    co_await engine::StepSeconds(length);
    beganAt = -1;
    // The list needs at least one record, because `at` throws if `rolled` is outside it.
    manager.bosses.BeginCountdown(rolled, bossList.at(rolled));
}

} // namespace TDCore
