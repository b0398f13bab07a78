#include "game/liveops/rating/screens/RatingPrompt.h"

#include "engine/core/Log.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/AppReports.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocText.h"
#include "game/links/StoreLinks.h"
#include "game/liveops/rating/UnityRate.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/popups/PopupManager.h"
#include "services/store/Store.h"

using services::Answer;
using services::Nothing;
using services::Store;

/// Desktops have no review dialog. This links to the rating page, or thanks the player if there is none.
static void OpenReviewSheet() {
    const auto text = [](const char* tag) { return LocText(tag).Get(); };
    if (!StoreLinks::HasRatingPage())
        return NativeDialog::OpenDialog(text("txtReviewTitle"), text("txtReviewThanks"), text("txtOK"));
    NativeDialog::OpenDialog(
        text("txtReviewTitle"), text("txtRateMsg"), text("txtRateNow"), text("txtLater"),
        [] { UnityRate::SendToRating(StoreLinks::GetGameRatingLink()); }, {}, true);
}

void RatingPrompt::ShowRateDialog(engine::SceneObject& canvas, bool forceStoreOpen) {
    checkRateOnReturnToMenu = false;
    if (!forceStoreOpen && !UnityRate::Check(UserData::Instance()->TotalTrophies())) return;
    PopupManager::Show(PopupType::Rate,
                       {[canvas = engine::Ref<engine::SceneObject>(&canvas)] { ShowRatePopup(canvas.Get()); }});
}

engine::SceneObject& RatingPrompt::CreateRateCanvas() {
    constexpr const char* name = "TempRateDialogCanvas";
    engine::SceneObject* host = NbGameManager::Instance()->object;
    if (engine::SceneObject* earlier = host->Find(name)) engine::Destroy(earlier);
    engine::SceneObject* canvas = engine::SceneObject::Create(name, host);
    canvas->AddComponent<engine::Canvas>()->order = 999;
    return *canvas;
}

void RatingPrompt::ShowRatePopup(engine::SceneObject* canvas) {
    if (UnityRate::IsFakeReviewPopupShownAndroid()) {
        UnityRate::CountPopup();
        UnityRate::AskLater();
        Report::RatingAsked(true);
        return StartStoreReview();
    }
    Report::RatingAsked(false);
    const engine::TemplateName panel(NbGameManager::GetExperimentValue("showNewRatePopUpAndroid") == 1
                                         ? "rating/PanelAppRating_2025"
                                         : "rating/PanelAppRating");
    if (panel && canvas == nullptr) engine::Log::Info("[Rating] No rate popup canvas is given, using the fallback one");
    if (panel) engine::Instantiate(*panel, canvas != nullptr ? canvas : &CreateRateCanvas());
    else engine::Log::Error("[Rating] The game's own rating panel was not found.");
}

void RatingPrompt::StartStoreReview() {
    Store::Instance().PrepareReview([](const Answer<Nothing>& ready) {
        if (!ready) engine::Log::Warning("[Rating] The store can't ask for a rating: {}", ready.error);
        Report::StoreReviewStarted(static_cast<bool>(ready));
        if (!ready) return;
        UnityRate::AskLater();
        Store::Instance().ShowReview({});
        OpenReviewSheet();
    });
}
