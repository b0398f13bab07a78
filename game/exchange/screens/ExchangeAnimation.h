#pragma once

#include "engine/scene/Component.h"

class Celebration;
class ExchangePlayerPrefab;
class PlayerInfoStatic;
namespace engine {
class Image;
class Label;
} // namespace engine

/// Shows two cards that whirl together over the cauldron, a flash, and a third card that turns over. The animation
/// doesn't decide the result, and a tap shortens it.
class ExchangeAnimation : public engine::Component {
public:
    float exchangePlayersAnimationLength = 4;

    void Play(const PlayerInfoStatic& in1, const PlayerInfoStatic& in2, const PlayerInfoStatic& result, int count,
              std::function<void()> done);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void Skip();
    void Pose();

    float part = 0; ///< The progress of the animation, from 0 to 1.
    std::function<void()> onDone;

    engine::Ref<ExchangePlayerPrefab> animPlayer1, animPlayer2, resultPlayer;
    engine::Ref<engine::SceneObject> resultBack;
    engine::Ref<engine::Label> resultName;
    engine::Ref<engine::Image> flash;
    engine::Ref<Celebration> celebration;
};
