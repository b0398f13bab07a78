/*
 * Drives the home page's button for the trophy road and the badge that counts its unclaimed
 * rewards. UpdateDisplay redraws the whole button from the player's data and the arena catalog,
 * once at the start and again after each of the events subscribed to in OnStart. Both the button
 * and the badge ask IsRoadOn first, so with the road switched off there is no reward, no count,
 * and a tap leads to the arenas instead.
 */
#include "game/progression/road/screens/ArenaRoadDisplay.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Slider.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/road/ArenaRoadData.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/rewards/SimpleRewardPrefab.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/ArenaIconDisplay.h"

static const engine::Registered<ArenaRoadDisplay> registeredArenaRoadDisplay;

namespace {

// The order matters: the catalog's setting is only consulted once the player's data has loaded.
bool IsRoadOn() { return UserData::FinishedLoading() && ArenaCatalog::Current().showTrophyPass; }
int CountWaitingRoadRewards() { return IsRoadOn() ? ArenaRoadData::Current().UnclaimedRewardsCount() : 0; }

const BadgeSource roadRewardsWait("TrophyRoad", BadgeKind::Claim, &CountWaitingRoadRewards, UserData::OnTrophyChange,
                                  UserData::OnTrophyRewardChange, UserData::OnExperienceChange, UserData::OnNewSeason,
                                  UserData::OnFinishedLoading);

} // namespace

void ArenaRoadDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("OnArenaDisplayClick", this, &ArenaRoadDisplay::OnArenaDisplayClick);
}

void ArenaRoadDisplay::OnStart() {
    for (engine::Event<>* change : {&UserData::OnTrophyChange, &UserData::OnTrophyRewardChange, &UserData::OnNewSeason,
                                    &UserData::OnFinishedLoading})
        change->Subscribe(this, &ArenaRoadDisplay::UpdateDisplay);
    UpdateDisplay();
}

void ArenaRoadDisplay::UpdateDisplay() {
    const ArenaCatalog& arenas = ArenaCatalog::Current();
    // Nothing is drawn before loading has finished. OnFinishedLoading then calls this method
    // again.
    if (!UserData::FinishedLoading() || arenas.arena.empty()) return;
    const Parts parts(*object);
    const UserData& player = *UserData::Instance();
    const int trophies = player.TotalTrophies(), nextArena = arenas.GetCurrentArenaLevel(trophies) + 1;
    parts.Picture("Ribbon",
                  engine::Picture(trophies < SeasonRollover::trophyResetLevel ? "UI/ribbon_purple" : "UI/ribbon"));

    // The last arena only marks the end of the one before it.
    const bool hasNextArena = nextArena + 1 < std::ssize(arenas.arena);
    // With ten arenas, a player in arena 7 sees arena 8, because 8 + 1 < 10. In arena 8, the next
    // one would be the last, so it is hidden.
    parts["Progress/NextArena"].SetActive(hasNextArena);
    if (hasNextArena) parts.Get<ArenaIconDisplay>("Progress/NextArena").SetArena(nextArena);

    const TrophyRewardInfo* reward = IsRoadOn() ? ArenaRoadData::Current().NextReward() : nullptr;
    // NextReward may return nullptr, and `isShown` is what guards each later use of `reward`.
    const bool isShown = reward != nullptr && !player.HasReceivedReward(reward->uniqueID);
    parts["Progress/Way/NextReward"].SetActive(isShown);
    // The slider shows where the reward lies between two arenas, not where the player is. With
    // arenas at 400 and 600, a reward at 450 gives 50/200 = 0.25. A reward beyond the next arena
    // is clamped to 1, and the same value is used when both limits are equal, as there is nothing
    // to divide by.
    const int from = arenas.GetCurrentArenaTrophy(trophies), to = arenas.GetNextArenaTrophy(trophies);
    const float share =
        !isShown    ? 0
        : to > from ? std::clamp(static_cast<float>(reward->trophy - from) / static_cast<float>(to - from), 0.0f, 1.0f)
                    : 1;
    parts.Get<engine::Slider>("Progress/Way").SetValue(share);
    if (isShown) parts.Get<SimpleRewardPrefab>("Progress/Way/NextReward/Tile").SetRewardDisplay(*reward);
}

void ArenaRoadDisplay::OnArenaDisplayClick() {
    if (IsRoadOn()) StandardUIController::Instance()->OpenWindow("road/ArenaRoad");
    else onArenasRequested();
}
