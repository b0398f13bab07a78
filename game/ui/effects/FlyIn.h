#pragma once

#include "engine/drawing/Picture.h"
#include "engine/ui/Graphic.h"

/// A handful of what was won springs from one place and flies to where it is counted. It plays when its object is
/// switched on, and switches it off when the last piece has arrived. Let it fill the screen.
class FlyIn : public engine::Graphic {
public:
    engine::Picture picture;
    int count = 10;
    float pieceSize = 84;
    engine::Ref<engine::RectTransform> from; ///< Without one, the middle.
    engine::Ref<engine::RectTransform> to;   ///< A `Pulse` on it answers each piece.
    engine::Event<> onFinished;

    FlyIn() { touchable = false; }

    void Draw(const engine::Placement& placement, glm::vec2 size, const engine::Color& tint) override;
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    /// Units from the upper left corner.
    glm::vec2 PlaceOf(const engine::RectTransform& place) const;

    float time = 0;
    int arrived = 0;
};
