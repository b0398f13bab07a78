#pragma once

#include "engine/core/Event.h"
#include "engine/tween/Tween.h"
#include "game/core/texts/LocText.h"
#include "game/core/singletons/SceneSingleton.h"

#include <deque>

namespace engine {
class RectTransform;
}
class LocalizedTMPro;

/// Good news, in the menu as in a match: a banner slides in from above, stays a while and leaves. One at a time.
///
///     AchievementToastController::Send({"txtCollectionItemUnlocked", {category}});
class AchievementToastController : public SceneSingleton<AchievementToastController> {
public:
    static constexpr float ToastDisplayTime = 4;
    /// Of the same text, three may wait.
    static void Send(const LocText& message, float seconds = ToastDisplayTime);
    /// With its text. While nobody listens, taps go through to what lies below.
    inline static engine::Event<const std::string&> onClicked;

    void Describe(engine::Fields& f) override;

private:
    void ShowNext();
    void OnClick();

    struct Toast {
        std::string message;
        float seconds;
    };
    engine::Ref<engine::RectTransform> toastContainer; ///< Stands where it is to be seen.
    engine::Ref<LocalizedTMPro> toastText;
    std::deque<Toast> toastQueue;
    std::string shownMessage;
    engine::Tween sliding;
};
