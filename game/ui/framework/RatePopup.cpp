#include "game/ui/framework/RatePopup.h"

#include "game/core/links/StoreLinks.h"
#include "game/liveops/UnityRate.h"
#include "game/ui/framework/NbWindow.h"
#include "services/links/Links.h"

static const engine::Registered<RatePopup> registered;

void RatePopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("GoToGameRating", this, &RatePopup::GoToGameRating)
        .Method("AskLaterClose", this, &RatePopup::AskLaterClose);
}

void RatePopup::GoToGameRating() {
    UnityRate::RegisterUserRated();
    services::Links::Open(StoreLinks::GetGameRatingLink());
    GetComponent<NbWindow>()->CloseWindow();
}

void RatePopup::AskLaterClose() {
    UnityRate::AskLater();
    GetComponent<NbWindow>()->CloseWindow();
}
