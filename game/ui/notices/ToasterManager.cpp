/*
 * Shows short messages one by one. Toast queues a text and starts ShowOldest if none is on show;
 * each animation calls it again at its end. While the object is inactive, messages wait in the
 * queue until OnEnable.
 */
#include "game/ui/notices/ToasterManager.h"

#include "engine/input/Input.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Motions.h"
#include "engine/window/Window.h"
#include "game/device/AudioManager.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<ToasterManager> registeredToasterManager;

void ToasterManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("toast", toast)("infoText", infoText).Method("ToastOnClick", this, &ToasterManager::ToastOnClick);
}

void ToasterManager::Toast(const LocText& message) {
    if (!Available()) return;
    std::string text = message.Get();
    auto& queue = Instance()->queue;
    // Only waiting texts count as duplicates. The one on show has left the queue, so it can be
    // queued once more.
    if (std::find(queue.begin(), queue.end(), text) == queue.end()) queue.push_back(std::move(text));
    if (!Instance()->toastSeq.IsActive()) Instance()->ShowOldest();
}

void ToasterManager::OnEnable() {
    // Hides a toast whose animation OnDisable cut short. Its text is lost, as it had already left
    // the queue.
    toast->object->SetActive(false);
    ShowOldest(); // messages that arrived while this object was inactive
}
void ToasterManager::OnDisable() { toastSeq.Kill(); }

void ToasterManager::ShowOldest() {
    toast->object->SetActive(false);
    if (queue.empty() || !IsActive()) return;
    infoText->SetText(std::move(queue.front()));
    queue.pop_front();
    toast->object->SetActive(true);
    // Needs to happen before the fade makes the toast visible.
    KeepAwayFromFinger();
    toast->alpha = 0;
    toast->object->transform.SetLocalScale(0.8f);
    AudioManager::PlaySFX("UI_Toast");
    constexpr float fade = 0.2f;
    toastSeq = engine::Tween::Start(this, engine::AlphaTo(*toast, 1, fade))
                   .Join(engine::ScaleTo(*toast->object, 1, fade).With(engine::Ease::OutBack))
                   .AppendInterval(secondsShown - 2 * fade)
                   .Append(engine::AlphaTo(*toast, 0, fade))
                   .OnComplete([this] { ShowOldest(); });
}

/// Most toasts appear because the player has tapped something, so this shows them in the half of the screen that the
/// finger isn't in.
void ToasterManager::KeepAwayFromFinger() {
    // In a window 1000 high, a pointer at 700 gives 1400 > 1000, so the toast goes to 26% of the
    // height.
    const bool wasAbove = 2 * engine::Input::PointerPosition().y > static_cast<float>(engine::Window::Size().y);
    const glm::vec2 place(0.5f, wasAbove ? 0.26f : 0.74f);
    engine::RectTransform::Of(*toast->object).SetAnchors(place, place);
}
