#pragma once

#include "engine/tween/Tween.h"
#include "game/core/singletons/SceneSingleton.h"

namespace engine {
class CanvasGroup;
}
class LocalizedTMPro;
class LocText;

/// A line of text at the top of the screen, in the menu and in matches. A new message replaces the current one.
class Ticker : public SceneSingleton<Ticker> {
public:
    static void Show(const LocText& message, float seconds);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::CanvasGroup> window;
    engine::Ref<LocalizedTMPro> message;
    engine::Tween showing;
};
