/*
 * Shows one tile per number of wins and moves the rail to the run's count. UpdateRewardProgress
 * can be called repeatedly: it rebuilds the steps only when their number changes, refills the
 * tiles, and calls Fill only when the wins differ from those this road last showed. seenWins is
 * shared by all roads and supplies the starting point of the animation.
 */
#include "game/events/special/screens/EventRewardRoad.h"

#include "game/cards/chests/ChestType.h"
#include "game/device/AudioManager.h"
#include "game/events/special/EventRun.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/kit/ClaimMarks.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/rewards/BaseRewardPrefab.h"

/// The tile of the reward for a certain number of wins.
class EventRewardPrefab : public BaseRewardPrefab {
public:
    void SetRewardInfo(const EventRun& ofRun, const RewardLine& reward, int index) {
        run = ofRun;
        const int wins = index + 1;
        const bool paysEachWin = run.Info().collectRewardsEachMatch;
        // With 3 wins, the tile at index 3 stands for 4 wins and can be next, while the tile at
        // index 2 is the one to be framed or collected.
        isNext = wins == run.Wins() + 1 && !run.IsFinished() && !run.IsRewardWaiting();
        // If the event pays at the end, the reward for the player's number of wins has a gold frame.
        GetComponent<ClaimMarks>()->SetPremium(!paysEachWin && wins == run.Wins());
        SetRewardDisplay(reward, paysEachWin && UserData::Instance()->HasReceivedSpecialEventReward(run.Type(), wins),
                         paysEachWin && wins == run.Wins(), index, true);
    }

protected:
    // This only turns the frame on. The SetPremium call in SetRewardInfo must therefore not come
    // after it, or it could take the frame from a legendary chest again.
    void SetChestDisplay(Chests::ChestType chestType) override {
        BaseRewardPrefab::SetChestDisplay(chestType);
        if (chestType == Chests::ChestType::LegendaryChest) GetComponent<ClaimMarks>()->SetPremium(true);
    }
    // Claiming refills this tile and so changes `run`, which is why this uses a copy.
    bool RewardRequestHandler() override { return EventRun(run).ClaimWaitingReward(); }
    bool IsLocked() const override { return false; }
    LocText CannotReceive() const override {
        return run.Info().collectRewardsEachMatch ? "EventCannotReceive" : "EventCannotReceive2";
    }

private:
    EventRun run;
};

static const engine::Registered<EventRewardPrefab> registeredEventRewardPrefab;
static const engine::Registered<EventRewardRoad> registeredEventRewardRoad;

void EventRewardRoad::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("track", track);
}

void EventRewardRoad::UpdateRewardProgress(const EventRun& run) {
    const std::vector<RewardLine> rewards = run.Road();
    if (track->StepCount() != std::ssize(rewards)) {
        track->Clear();
        for (int wins = 1; wins <= std::ssize(rewards); ++wins)
            track->AddStep(static_cast<float>(wins),
                           LocText::Final(fmt::format("{} {}", wins, LocText(wins == 1 ? "txtWin" : "txtWins").Get())));
        if (run.Exists() && std::ssize(rewards) < run.Progress()->maxWins)
            engine::Log::Error("ERROR - Cannot get reward {0} of {0} for eventId {1}", rewards.size(),
                               static_cast<int>(run.Type()));
    }
    for (int step = 0; step < track->StepCount(); ++step)
        Parts(track->Lane(step)).Get<EventRewardPrefab>("Tile").SetRewardInfo(run, rewards[step], step);

    const int wins = run.Wins();
    // An unchanged count returns here, so a refresh doesn't disturb a filling that is still
    // running.
    if (std::exchange(shownWins, wins) == wins) return;
    // A type seen for the first time starts at its present wins and isn't animated. If 2 wins were
    // seen and there are now 3, the rail fills from 2 to 3. If 5 were seen and a new run has 0,
    // min makes it start at 0 instead of running backwards.
    int& seen = seenWins.try_emplace(run.Type(), wins).first->second;
    Fill(std::min(std::exchange(seen, wins), wins), wins);
}

void EventRewardRoad::Fill(int fromWins, int toWins) {
    constexpr float pause = 0.5f, seconds = 0.6f;
    // An earlier filling would otherwise keep moving the rail against this one.
    filling.Kill();
    track->SetProgress(static_cast<float>(fromWins));
    track->JumpTo(track->Progress());
    if (fromWins == toWins) return;
    const auto show = [this](double wins) {
        track->SetProgress(static_cast<float>(wins));
        track->JumpTo(track->Progress());
    };
    filling = engine::Tween::Start(this)
                  .AppendInterval(pause)
                  .Append(engine::Count(fromWins, toWins, seconds, show).With(engine::Ease::OutCubic))
                  .OnComplete([this, toWins] {
                      // Wins beyond the last tile have no lane to pulse.
                      if (toWins > track->StepCount()) return;
                      track->Lane(toWins - 1).GetComponent<Pulse>()->Play();
                      AudioManager::PlaySFX("UI_Reward");
                  });
}
