#pragma once

#include "engine/drawing/Picture.h"
#include "engine/ui/Graphic.h"

/// Makes several copies of a picture burst from one place and fly to where the reward is counted. Activate the object
/// to play the animation; it deactivates itself when the last piece has arrived. Its rectangle should fill the screen.
class FlyIn : public engine::Graphic {
public:
    engine::Picture picture;
    int count = 10;
    float pieceSize = 84;
    engine::Ref<engine::RectTransform> from; ///< If null, the pieces start in the middle of this object.
    /// The place where the pieces arrive. If it has a `Pulse`, each arrival plays that.
    engine::Ref<engine::RectTransform> to;
    engine::Event<> onFinished;

    FlyIn() { touchable = false; }

    void Draw(const engine::Placement& placement, glm::vec2 size, const engine::Color& tint) override;
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    /// Returns the centre of `place` in units from this object's top left corner.
    glm::vec2 PlaceOf(const engine::RectTransform& place) const;

    float time = 0;
    int arrived = 0;
};
