#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"
#include "game/progression/chests/FreeChests.h"

namespace engine {
class Button;
class Image;
class Label;
} // namespace engine

/// The button for the free chest, with the time until the next one.
class FreeChestTimer : public engine::Component {
public:
    /// Raised when the player taps a chest that requires the pass.
    inline static engine::Event<> OnPassRequested;

    void ChestClick();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    FreeChests chests;
    engine::Ref<engine::Button> chestButton;
    engine::Ref<engine::Label> timerText;
    std::vector<engine::Ref<engine::Image>> chestImages; ///< One for each chest that can wait.
    engine::Ref<engine::SceneObject> collectNotification;
    engine::Color unavailableRewardTint;
};
