#include "game/liveops/rating/screens/RatePopup.h"

#include "game/links/StoreLinks.h"
#include "game/liveops/rating/UnityRate.h"
#include "game/ui/framework/NbWindow.h"

static const engine::Registered<RatePopup> registeredRatePopup;

void RatePopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("GoToGameRating", this, &RatePopup::GoToGameRating)
        .Method("AskLaterClose", this, &RatePopup::AskLaterClose);
}

void RatePopup::GoToGameRating() {
    UnityRate::SendToRating(StoreLinks::GetGameRatingLink());
    GetComponent<NbWindow>()->CloseWindow();
}

void RatePopup::AskLaterClose() {
    UnityRate::AskLater();
    GetComponent<NbWindow>()->CloseWindow();
}
