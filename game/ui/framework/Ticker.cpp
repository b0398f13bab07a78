#include "game/ui/framework/Ticker.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Motions.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<Ticker> registered;

void Ticker::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("window", window)("message", message);
}

void Ticker::Show(const LocText& message, float seconds) {
    if (!instance) return;
    engine::CanvasGroup& window = *instance->window;
    instance->message->Show(message);
    window.object->SetActive(true);
    instance->showing.Kill();
    constexpr float fade = 0.2f;
    instance->showing = engine::Tween::Start(instance.Get(), engine::AlphaTo(window, 1, fade))
                            .AppendInterval(seconds - fade)
                            .Append(engine::AlphaTo(window, 0, fade))
                            .OnComplete([&window] { window.object->SetActive(false); });
}
