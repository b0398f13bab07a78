#include "game/ui/kit/ClaimMarks.h"

#include "engine/ui/Image.h"

static const engine::Registered<ClaimMarks> registeredClaimMarks;

void ClaimMarks::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("state", state)("isPremium", isPremium);
}

void ClaimMarks::Show(ClaimState newState) {
    using enum ClaimState;
    state = newState;
    GetComponent<engine::Image>()->SetPicture(state == Claimable ? "UI/tile_ready"
                                              : isPremium        ? "UI/tile_premium"
                                                                 : "UI/tile");
    for (const auto& [mark, shownIn] :
         {std::pair{"Next", Next}, {"Claim", Claimable}, {"Claimed", Claimed}, {"Locked", Locked}})
        object->Find(mark)->SetActive(state == shownIn);
}

void ClaimMarks::SetPremium(bool premium) {
    isPremium = premium;
    Show(state);
}
