#pragma once

#include "engine/core/Event.h"
#include "engine/tween/Tween.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"

#include <deque>

namespace engine {
class RectTransform;
}
class LocalizedTMPro;

/// Shows good news in the menu and in matches, one at a time, on a banner that slides in from the top.
///
///     AchievementToastController::Send({"txtCollectionItemUnlocked", {category}});
class AchievementToastController : public SceneSingleton<AchievementToastController> {
public:
    static constexpr float ToastDisplayTime = 4;
    /// Queues a banner. Does nothing if three with the same text are already waiting.
    static void Send(const LocText& message, float seconds = ToastDisplayTime);
    /// Raised with the banner's text when the player taps it. Without subscribers, taps go through to what lies below.
    inline static engine::Event<const std::string&> onClicked;

    void Describe(engine::Fields& f) override;

private:
    void ShowNext();
    void OnClick();

    struct Toast {
        std::string message;
        float seconds;
    };
    engine::Ref<engine::RectTransform> toastContainer; ///< The banner. Its anchors define where it is shown.
    engine::Ref<LocalizedTMPro> toastText;
    std::deque<Toast> toastQueue;
    std::string shownMessage;
    engine::Tween sliding;
};
