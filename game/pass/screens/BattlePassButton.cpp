#include "game/core/texts/CountdownText.h"
#include "game/core/texts/LocText.h"
#include "game/core/time/Calendar.h"
#include "game/pass/BattlePass.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/prefs/Pref.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"

/// The button for the pass on the home page. Its bar fills with each heart. It also shows whether a reward is waiting
/// or the daily limit has been reached.
class BattlePassButton : public engine::Component {
public:
    void OnStart() override {
        UserData::OnBattlePassChange.Subscribe(this, &BattlePassButton::UpdateButtonDisplay);
        Calendar::onSecond.Subscribe(this, &BattlePassButton::UpdateTimes);
        UpdateButtonDisplay();
    }

private:
    void UpdateButtonDisplay() {
        static constexpr Pref<int> lastSeenPoints{"lastBattlePassPoints"};
        hasClaimable = BattlePass::FirstClaimableIndex() >= 1;
        UpdateTimes();
        const int points = UserData::Instance()->GetBattlePassPoints(), seen = lastSeenPoints.Get();
        if (seen != points) lastSeenPoints = points;
        if (seen < points && !hasClaimable) PassWindows::ShowHeartsArrive();
    }

    void UpdateTimes() {
        UserData& player = *UserData::Instance();
        if (player.userDataInfo.pass.battlePassPointsToday != 0) player.UpdateBattlePassTimeStamp();
        const bool isOver = BattlePass::IsOver(),
                   isLimited = !isOver && !hasClaimable && player.HasHitBattlePassDailyLimit();
        const Parts parts(*object);
        GetComponent<NbButton>()->SetInteractable(!isOver);
        parts.Text("Title", isOver         ? LocText("txtSeasonOver")
                            : hasClaimable ? LocText("txtPassClaim")
                                           : LocText("txtPassTier", {std::to_string(player.BattlePassTier() + 1)}));
        parts.Picture("Icon",
                      engine::Picture(BattlePass::IsAccumulatingBank(true) ? "Icons/coin" : "Icons/battle_pass"));
        parts.Bar("Bar", player.BattlePassCurrentTierPoints(), BattlePass::PassData().passTierLength);
        if (!isLimited) return;
        parts.Text("Bar/Label", {"txtPassLimitResetIn", {ToCustomString(Calendar::SecondsUntil(Calendar::NextDay()))}});
    }

    bool hasClaimable = false;
};

static const engine::Registered<BattlePassButton> registeredBattlePassButton;
static const BadgeSource passRewardsWait(
    "BattlePass", BadgeKind::Claim, [] { return BattlePass::IsOver() ? 0 : BattlePass::ClaimableCount(); },
    UserData::OnBattlePassChange, Calendar::onNewSeason);
