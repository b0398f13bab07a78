#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

namespace engine {
class CanvasGroup;
}
class LocalizedTMPro;
class LocText;

/// One line at the top of the screen, in the menu as in a match. A new one takes the place of the old at once.
class Ticker : public engine::Component {
public:
    static void Show(const LocText& message, float seconds);

    void Describe(engine::Fields& f) override;
    void OnCreate() override { instance = this; }

private:
    inline static engine::Ref<Ticker> instance;
    engine::Ref<engine::CanvasGroup> window;
    engine::Ref<LocalizedTMPro> message;
    engine::Tween showing;
};
