#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/ui/shell/StandardMenuPage.h"

namespace engine {
class Image;
}

/// The place behind the menu. Each page has its own; that of the first page is the land around the player's arena.
class Backdrop : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    static engine::Picture PlaceOf(StandardMenuPage page);
    void FadeTo(StandardMenuPage page);

    engine::Ref<engine::Image> shown, coming; ///< The second lies above, and is only there while it fades in.
    engine::Tween fading;
};
