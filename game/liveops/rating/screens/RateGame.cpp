#include "game/liveops/rating/screens/RateGame.h"

#include "engine/scene/Loop.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/core/NbGameManager.h"
#include "game/links/StoreLinks.h"
#include "game/liveops/rating/RatingReports.h"
#include "game/liveops/rating/UnityRate.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "services/links/Links.h"

static const engine::Registered<RateGame> registeredRateGame;

void RateGame::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("remindRating", remindRating)("starButtons", starButtons)("mainPanel", mainPanel)("feedBackPanel", feedBackPanel);
    f("ratingMarketPanel", ratingMarketPanel)("tmpUserMessage", tmpUserMessage);
    f.Method("RateApplication", this, &RateGame::RateApplication).Method("ClosePopUp", this, &RateGame::ClosePopUp);
    f.Method("SendMail", this, &RateGame::SendMail).Method("SkipMail", this, &RateGame::SkipMail);
    f.Method("RateMarket", this, &RateGame::RateMarket).Method("RateLater", this, &RateGame::RateLater);
}

void RateGame::OnCreate() { ShowPanel(*mainPanel); }

/// Closing the window without an answer, for example with the back key, declines the rating.
void RateGame::OnDisable() {
    if (!engine::Loop::IsQuitting()) ClosePopUp();
}

void RateGame::ShowPanel(const engine::SceneObject& shown) {
    for (const auto& panel : {mainPanel, feedBackPanel, ratingMarketPanel}) panel->SetActive(panel.Get() == &shown);
}

void RateGame::RateApplication(int stars) {
    if (isAnswered || ratedApp > 0) return;
    ratedApp = stars;
    for (int count = 0; engine::SceneObject * star : starButtons->Children())
        Parts(*star)["Full"].SetActive(++count <= stars);
    if (stars > 0) AcceptRating();
}

void RateGame::AcceptRating() {
    constexpr double secondsToSeeTheStars = 0.6;
    engine::Log::Info("[Rating] : Fake rate popup got a rating of {}", ratedApp);
    Report::StarsGiven(ratedApp);
    if (ratedApp < NbGameManager::settings.minAcceptableRatingForFakePopup) {
        UnityRate::AskLater();
        CallLaterInRealTime(secondsToSeeTheStars, [this] { ShowFeedBack(); });
        return;
    }
    UnityRate::SetFakeReviewPopupShownAndroid();
    isAnswered = true;
    CallLaterInRealTime(secondsToSeeTheStars, [this] {
        RatingPrompt::ShowRatePopup(object->Parent());
        CloseWindow(true);
    });
}

void RateGame::ShowFeedBack() { ShowPanel(*feedBackPanel); }
void RateGame::ShowRateMarket() { ShowPanel(*ratingMarketPanel); }

void RateGame::FinishFeedback(bool isSent) {
    if (isAnswered) return;
    Report::RatingFeedback(isSent, ratedApp, tmpUserMessage->Text());
    if (isSent) ToasterManager::Toast("txtRateFeedbackThanks");
    CloseWindow(false);
}

void RateGame::RateMarket() {
    services::Links::Open(StoreLinks::GetGameRatingLink());
    CloseWindow(true);
}

void RateGame::RateLater() {
    constexpr int most = std::numeric_limits<int>::max();
    NbPrefs::Increment<std::int32_t>("remindRating", remindRating, -most, most, remindRating);
    CloseWindow(false);
}

void RateGame::ClosePopUp() {
    if (isAnswered) return;
    UnityRate::AskLater();
    Report::RatingDeclined();
    CloseWindow(false);
}

void RateGame::CloseWindow(bool rated) {
    isAnswered = true;
    NbPrefs::SetBool("isAppRated", rated);
    if (IsActive()) GetComponent<NbWindow>()->CloseWindow();
}
