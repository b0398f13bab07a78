/*
 * Counts down in `OnStep` while the tower works, then sets a flag that makes every later
 * `OnBoardChanged` give the buff again.
 */
#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/skills/markers/DelayedTransformBlock.h"

namespace TDCore {

/// Waits for a while, and is then stronger permanently.
class DelayedScript : public AbstractTowerScript {
public:
    void OnInit() override { secondsLeft = delay = tower->Get(&Stats::delayedTransformTime); }

    void OnStep() override {
        if (isBuffed || !IsWorking()) return;
        Sign().SetProgress(delay - secondsLeft, delay);
        if (secondsLeft > 0) {
            secondsLeft -= engine::Time::Delta();
            return;
        }
        // The flag has to be set before the call below, which reads it. Calling `OnBoardChanged`
        // directly gives the buff now instead of at the next change of the board.
        isBuffed = true;
        Sign().progress.reset();
        OnBoardChanged();
    }

    void OnBoardChanged() override {
        SetLit(isBuffed);
        if (isBuffed) Buff(*tower, OwnEffect());
    }

    bool AllowsTransform() const override { return Skill<DelayedTransformBlock>() == nullptr; }
    float* ActiveCooldownParameter() override { return &secondsLeft; }
    // Only the time left is carried over, not `isBuffed`. A tower that had finished waiting
    // restores a time of 0 or less and gets its buff in its first working step.
    void OnSaveMigratedArgs(TowerArgs& args) const override { args.Set("delayedTowerCooldown", secondsLeft); }
    void OnRestoreMigratedArgs(const TowerArgs& args) override { args.Get("delayedTowerCooldown", secondsLeft); }

private:
    float delay = 0, secondsLeft = 0;
    bool isBuffed = false;
};

static const engine::Registered<DelayedScript> registeredDelayedScript;

} // namespace TDCore
