/*
 * Asks for a rating with either the game's own panel or the store's review, and sends a rating
 * event for what it shows or tries. The store's way takes two steps: the review is prepared first,
 * and shown only if the answer says that it is ready.
 */
#include "game/core/links/RatingPrompt.h"

#include "engine/core/Log.h"
#include "engine/scene/Layout.h"
#include "game/core/NbGameManager.h"
#include "game/liveops/EventNames.h"
#include "game/liveops/PlayerStat.h"
#include "game/liveops/UnityRate.h"
#include "services/store/Store.h"

using services::Answer;
using services::Nothing;
using services::Store;

namespace {

// An event carries either `type2` or `result`: the number is used only if `type2` is empty.
void Tell(const char* type, const char* type2, int result = 0) {
    PlayerStat stat;
    stat.counter = StatConsts::counterRate;
    stat.type = type;
    if (*type2 != '\0') stat.type2 = type2;
    else stat.grantBalance = result;
    stat.SendEvent(StatConsts::rating);
}

} // namespace

void RatingPrompt::ShowRatePopup(engine::SceneObject& canvas) {
    if (UnityRate::IsFakeReviewPopupShownAndroid()) {
        UnityRate::CountPopup();
        UnityRate::AskLater();
        Tell("impression", "native");
        return StartStoreReview();
    }
    Tell("impression", "fake");
    const engine::TemplateName panel(NbGameManager::GetExperimentValue("showNewRatePopUpAndroid") == 1
                                         ? "ui/PanelAppRating_2025"
                                         : "ui/PanelAppRating");
    if (panel) engine::Instantiate(*panel, &canvas);
    else engine::Log::Error("[Rating] The game's own rating panel was not found.");
}

void RatingPrompt::StartStoreReview() {
    Store::Instance().PrepareReview([](const Answer<Nothing>& ready) {
        if (!ready) engine::Log::Warning("[Rating] The store can't ask for a rating: {}", ready.error);
        // Sent for both outcomes, with 0 if the review is ready and 1 if it isn't. After a
        // failure, nothing is postponed or shown here.
        Tell("rated_native", "", ready ? 0 : 1);
        if (!ready) return;
        UnityRate::AskLater();
        Store::Instance().ShowReview({});
    });
}
