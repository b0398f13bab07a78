#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/ui/localization/LocText.h"

#include <deque>

namespace engine {
class RectTransform;
}
class LocalizedTMPro;

/// Good news, in the menu as in a match: a banner slides in from above, stays a while and leaves. One at a time.
///
///     AchievementToastController::Send({"txtCollectionItemUnlocked", {category}});
class AchievementToastController : public engine::Component {
public:
    static constexpr float ToastDisplayTime = 4;
    /// Of the same text, three may wait.
    static void Send(const LocText& message, float seconds = ToastDisplayTime);

    void Describe(engine::Fields& f) override;
    void OnCreate() override { instance = this; }

private:
    void ShowNext();

    struct Toast {
        std::string message;
        float seconds;
    };
    inline static engine::Ref<AchievementToastController> instance;
    engine::Ref<engine::RectTransform> toastContainer; ///< Stands where it is to be seen.
    engine::Ref<LocalizedTMPro> toastText;
    std::deque<Toast> toastQueue;
    engine::Tween sliding;
};
