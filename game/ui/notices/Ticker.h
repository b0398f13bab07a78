#pragma once

#include "engine/tween/Tween.h"
#include "game/core/singletons/SceneSingleton.h"

namespace engine {
class CanvasGroup;
}
class LocalizedTMPro;
class LocText;

/// One line at the top of the screen, in the menu as in a match. A new one takes the place of the old at once.
class Ticker : public SceneSingleton<Ticker> {
public:
    static void Show(const LocText& message, float seconds);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::CanvasGroup> window;
    engine::Ref<LocalizedTMPro> message;
    engine::Tween showing;
};
