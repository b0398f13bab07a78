#pragma once

#include "engine/scene/Component.h"
#include "game/battle/waves/bosses/BossArenaInfo.h"

namespace engine {
class Image;
}

/// Shows a boss of an arena, or a pair of them.
class BossGateDisplay : public engine::Component {
public:
    void Init(const TDCore::BossArenaInfo::BossGate& gate);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Image> singleBoss, doubleBoss1, doubleBoss2;
    engine::Ref<engine::SceneObject> doubleBossContainer;
};
