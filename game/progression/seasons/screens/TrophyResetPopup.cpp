/*
 * Plays the end of a season as one chain of tweens. `Init` fills the cards of both seasons at
 * once, then queues the steps: the old trophies count up, the new card appears and counts, and the
 * bank's coins follow if there are any. The end of the chain shows the hint to close. `Tapped`
 * depends on `counting` to tell whether a tap skips the animation or closes the window.
 */
#include "game/progression/seasons/screens/TrophyResetPopup.h"

#include "game/core/texts/AmountText.h"
#include "game/device/AudioManager.h"
#include "game/persistence/record/topics/SeasonRollover.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/seasons/SeasonManager.h"
#include "game/ui/coach/SpeechBubble.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/ArenaIconDisplay.h"

static const engine::Registered<TrophyResetPopup> registeredTrophyResetPopup;

namespace {

constexpr float countSeconds = 1;
constexpr const char *oldCard = "Frame/Seasons/Old", *newCard = "Frame/Seasons/New";

// The count covers at most the last 500 trophies, so large numbers don't race by: 5200 starts at
// 4700, and 300 starts at 0.
int CountStart(int trophies) { return std::max(0, trophies - 500); }
// The tween passes fractions, so the count is rounded to the nearest whole number: 4700.6 shows as
// 4701.
LocText Counted(const char* before, double count) {
    return LocText::Final(before + GroupedText(static_cast<int>(std::lround(count))));
}
// Numbers below 1 stand for the time before the first season.
LocText SeasonTitle(int season) {
    return season < 1 ? LocText("txtPreSeason") : LocText("txtSeasonNumbered", {std::to_string(season)});
}

} // namespace

void TrophyResetPopup::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f.Method("Tapped", this, &TrophyResetPopup::Tapped);
}

void TrophyResetPopup::Open(const NewSeasonInfo& info) {
    StandardUIController::Instance()
        ->OpenWindow("seasons/TrophyResetPopup")
        ->GetComponent<TrophyResetPopup>()
        ->Init(info);
}

void TrophyResetPopup::Init(const NewSeasonInfo& info) {
    const Parts parts(*object);
    ShowSeason(oldCard, info.oldSeason, info.oldTrophy);
    ShowSeason(newCard, info.newSeason, info.newTrophy);
    // This is the name of the season that runs now, by the clock, and not one looked up from
    // `info`. It is empty if the list has no season for this month.
    parts.Text("Frame/Name", LocText::Final(SeasonManager::GetSeasonName()));
    const std::string kept = GroupedText(info.newTrophy);
    // Only a player who loses trophies gets the text that names the number they keep.
    parts.Get<SpeechBubble>("Frame/Herald")
        .Say(info.newTrophy < info.oldTrophy ? LocText("txtSeasonFarewellHigh", {kept}) : LocText("txtSeasonFarewell"),
             Face::Herald);

    // Each step starts when the one before it has ended, so the new card stays as it is until the
    // old count is done. The pause and the two counts take 0.4 + 1 + 1 = 2.4 seconds, and coins
    // add another second.
    counting = engine::Tween::Start(this)
                   .AppendInterval(0.4f)
                   .Append(CountTrophies(oldCard, info.oldTrophy))
                   .Append([this] { StartCountNewTrophies(); })
                   .Append(CountTrophies(newCard, info.newTrophy));
    if (info.coinsBanked > 0) {
        const auto show = [this](double coins) {
            Parts(*object).Text("Frame/Bank/Plate/Coins", Counted("+ <sprite=1> ", coins));
        };
        counting.Append([this] { StartCountBonusBankCoins(); })
            .Append(engine::Count(0, info.coinsBanked, countSeconds, show))
            .Append([] { CollectRewardsParticles::EnqueueRewardParticle(CollectRewardsParticles::Kind::Freemium); });
    }
    // Without banked coins, the whole bank is hidden and the chain has no steps for it.
    parts["Frame/Bank"].SetActive(info.coinsBanked > 0);
    counting.OnComplete([this] { AnimationEnd(); });
}

void TrophyResetPopup::ShowSeason(const char* card, int season, int trophies) {
    const Parts parts(*object, card);
    parts.Text("Title", SeasonTitle(season));
    // The label begins at the number from which `CountTrophies` will count, so it doesn't jump
    // when the count starts. The rank shows the final trophies from the beginning.
    parts.Text("Trophies", Counted("<sprite=0> ", CountStart(trophies)));
    parts.Get<ArenaIconDisplay>("Rank").SetArena(ArenaCatalog::Current().GetCurrentArenaLevel(trophies));
}

engine::Motion TrophyResetPopup::CountTrophies(const char* card, int trophies) {
    // The lambda keeps only the pointer `card`, which must stay valid until the count ends. The
    // callers pass `oldCard` or `newCard`, which point to literals.
    return engine::Count(CountStart(trophies), trophies, countSeconds, [this, card](double count) {
        Parts(*object, card).Text("Trophies", Counted("<sprite=0> ", count));
    });
}

void TrophyResetPopup::StartCountNewTrophies() {
    const Parts parts(*object);
    parts[newCard].SetActive(true);
    parts.Get<Celebration>("Frame/Seasons/Celebration").Play();
    AudioManager::PlaySFX("UI_Trophies");
}

void TrophyResetPopup::StartCountBonusBankCoins() {
    Parts(*object)["Frame/Bank/Plate"].SetActive(true);
    AudioManager::PlaySFX("UI_Coins");
}

void TrophyResetPopup::AnimationEnd() { Parts(*object)["Frame/End/TapToClose"].SetActive(true); }

void TrophyResetPopup::Tapped() {
    // The first tap during the animation jumps to the final numbers, so closing takes a second
    // tap.
    if (counting.IsActive()) counting.Complete();
    else CloseWindow();
}
