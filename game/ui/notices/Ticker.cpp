/*
 * Shows one message at a time, without a queue: a new one takes over the window and restarts its
 * time.
 */
#include "game/ui/notices/Ticker.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Motions.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<Ticker> registeredTicker;

void Ticker::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("window", window)("message", message);
}

void Ticker::Show(const LocText& message, float seconds) {
    if (!Available()) return;
    engine::CanvasGroup& window = *Instance()->window;
    Instance()->message->Show(message);
    window.object->SetActive(true);
    // Otherwise the end of the old animation would hide the new message too early.
    Instance()->showing.Kill();
    constexpr float fade = 0.2f;
    Instance()->showing = engine::Tween::Start(Instance().Get(), engine::AlphaTo(window, 1, fade))
                              .AppendInterval(seconds - fade)
                              .Append(engine::AlphaTo(window, 0, fade))
                              .OnComplete([&window] { window.object->SetActive(false); });
}
