#include "game/battle/board/effects/NukeLaunch.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameController.h"
#include "game/opponents/recordings/CassetteRecorder.h"

namespace TDCore {

/// Launches a rocket from the target's node.
class NukeEffect : public IMergeEffect {
public:
    NukeEffect() : IMergeEffect(MergeEffect::Nuke) {}

    bool Trigger(Merge& merge) const override {
        if (merge.isPlayer && !GameController::IsTutorialGame())
            CassetteRecorder::RecordAction(fmt::format("Launch Nuke:{}", merge.target.nodeID));
        NukeLaunch::SpawnNuke(merge.target);
        return true;
    }
};

static const NukeEffect registeredNukeEffect;

} // namespace TDCore
