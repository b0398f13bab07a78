/*
 * Shows queued banners one after another. Send adds a message and starts ShowNext if no banner is
 * moving; from then on, the end of each animation calls ShowNext again, until the queue is empty
 * and the container is hidden.
 */
#include "game/ui/notices/AchievementToastController.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Motions.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "game/device/AudioManager.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <algorithm>

static const engine::Registered<AchievementToastController> registeredAchievementToastController;

void AchievementToastController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("toastContainer", toastContainer)("toastText", toastText);
    f.Method("OnClick", this, &AchievementToastController::OnClick);
}

void AchievementToastController::Send(const LocText& message, float seconds) {
    if (!Available()) return;
    std::string text = message.Get();
    auto& queue = Instance()->toastQueue;
    // The visible banner has already left the queue, so the same text can appear four times in a
    // row: once shown and three times waiting.
    if (std::count_if(queue.begin(), queue.end(), [&](const Toast& toast) { return toast.message == text; }) >= 3)
        return;
    queue.push_back({std::move(text), seconds});
    if (!Instance()->sliding.IsActive()) Instance()->ShowNext();
}

void AchievementToastController::ShowNext() {
    toastContainer->object->SetActive(!toastQueue.empty());
    if (toastQueue.empty()) return;
    const Toast toast = std::move(toastQueue.front());
    toastQueue.pop_front();
    // Kept for OnClick, because the toast itself is gone when this method returns.
    shownMessage = toast.message;
    toastText->SetText(toast.message);
    // Decided per banner: a listener that subscribes later can get taps only from the next one.
    toastContainer->GetComponent<engine::CanvasGroup>()->blocksPointer = onClicked.HasListeners();
    // The height read below has to fit the new text.
    engine::LayoutQueue::ArrangeNow(*object);

    const glm::vec2 shown = {0, 0},
                    hidden = {0, toastContainer->Height() + 300}; // off the screen, even if a notch covers its edge
    toastContainer->SetAnchoredPosition(hidden);
    AudioManager::PlaySFX("UI_Reward");
    sliding = engine::Tween::Start(this, engine::AnchorTo(*toastContainer, shown, 0.4f).With(engine::Ease::OutBack))
                  .AppendInterval(toast.seconds)
                  .Append(engine::AnchorTo(*toastContainer, hidden, 0.25f).With(engine::Ease::InQuad))
                  .OnComplete([this] { ShowNext(); });
}

void AchievementToastController::OnClick() {
    engine::Log::Info("Achievement toast clicked");
    onClicked(shownMessage);
}
