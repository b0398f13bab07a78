#pragma once

#include "engine/scene/Component.h"
#include "game/cards/chests/ChestType.h"

namespace engine {
class Image;
}

/// One of today's chests. Tapping one that hasn't been opened yet shows its contents.
class DailyChestProgressItem : public engine::Component {
public:
    void SetClaimed();
    void SetComing(Chests::ChestType type, bool isNext);
    void ShowContents();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> claimedVisuals, nextMark;
    engine::Ref<engine::Image> unclaimedVisuals;
    Chests::ChestType coming{};
};
