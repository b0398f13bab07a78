#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/ui/shell/StandardMenuPage.h"

namespace engine {
class Image;
}

/// The picture behind the menu. It depends on the page. On the main page, it shows the land around the player's arena.
class Backdrop : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    static engine::Picture PlaceOf(StandardMenuPage page);
    void FadeTo(StandardMenuPage page);

    engine::Ref<engine::Image> shown, coming; ///< `coming` lies above `shown`, and is only visible while it fades in.
    engine::Tween fading;
};
