#pragma once

#include "engine/tween/Tween.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"

#include <deque>

namespace engine {
class CanvasGroup;
}
class LocalizedTMPro;

/// Shows short messages that need no answer, one at a time. A text that is already waiting isn't queued again.
class ToasterManager : public SceneSingleton<ToasterManager> {
public:
    /// Does nothing in a scene without a toaster.
    static void Toast(const LocText& message);

    static constexpr float secondsShown = 3.5f;

    /// For layouts: `on.click="ToasterManager.ToastOnClick(txtNoInternet)"`.
    void ToastOnClick(std::string tag) { Toast(tag); }

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowOldest();
    void KeepAwayFromFinger();

    engine::Ref<engine::CanvasGroup> toast;
    engine::Ref<LocalizedTMPro> infoText;
    std::deque<std::string> queue;
    engine::Tween toastSeq;
};
