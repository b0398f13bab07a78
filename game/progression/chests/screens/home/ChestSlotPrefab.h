#pragma once

#include "engine/scene/Component.h"

#include <optional>

namespace engine {
class Image;
class Label;
} // namespace engine

/// Shows a chest in its slot, and whether it is locked, being unlocked or ready.
class ChestSlotPrefab : public engine::Component {
public:
    enum class ChestSlotState {
        TapToUnlock,
        Locked, ///< Another chest is being unlocked.
        CountingDown,
        ReadyToOpen
    };

    void Initialize(int newSlotId);
    void OnChestClickedListener();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void SetState();

    engine::Ref<engine::Image> background, chestImage;
    engine::Ref<engine::Label> arenaText, timeToOpen, costToOpenText;
    std::vector<engine::Ref<engine::SceneObject>> overlays; ///< One for each `ChestSlotState`.

    int slotId = -1;
    std::optional<ChestSlotState> currentState;
};
