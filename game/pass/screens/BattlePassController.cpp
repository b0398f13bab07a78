#include "game/pass/screens/BattlePassController.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/core/texts/CountdownText.h"
#include "game/core/time/Calendar.h"
#include "game/device/AudioManager.h"
#include "game/economy/Price.h"
#include "game/pass/PassReports.h"
#include "game/pass/SeasonCheck.h"
#include "game/pass/screens/BattlePassEnd.h"
#include "game/pass/screens/BattlePassFeatureBar.h"
#include "game/pass/screens/BattlePassRewardVis.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/PriceButton.h"

static const engine::Registered<BattlePassController> registeredBattlePassController;

void BattlePassController::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("tierUnlockedAnimationLength", tierUnlockedAnimationLength)("passUnlockedAnimationLength",
                                                                  passUnlockedAnimationLength);
    f("tierPrefab", tierPrefab)("passEndPrefab", passEndPrefab)("track", track)("featureBar", featureBar);
    f("banner", banner)("status", status)("purchaseButton", purchaseButton)("unlockedSign", unlockedSign);
    f("celebration", celebration);
    f.Method("OnFeatureBarClick", this, &BattlePassController::OnFeatureBarClick);
    f.Method("PurchasePassClicked", this, &BattlePassController::PurchasePassClicked);
    f.Method("InfoClicked", this, &BattlePassController::InfoClicked);
}

// The window covers the header, so coins and gems can't fly there.
void BattlePassController::OnEnable() {
    NbWindow::OnEnable();
    CollectRewardsParticles::skipParticles = true;
}
void BattlePassController::OnDisable() {
    NbWindow::OnDisable();
    CollectRewardsParticles::skipParticles = false;
}

void BattlePassController::OnStart() {
    season = UserData::PassSeason();
    tiers = BattlePass::Tiers();
    const Parts parts(*banner);
    parts.Picture("Picture", engine::Picture(PassWindows::BattlePassBanner()));
    parts.Text("Name", LocText::Final(PassWindows::SeasonName()));
    parts.Text("Number", LocText::Final(PassWindows::SeasonNumber()));
    SetProgressBar();
    UpdateSeasonRemainingTime();

    StandardUIController::Instance()->OnPageChanged.Subscribe(this, [this](StandardMenuPage) { CloseWindow(); });
    Calendar::onSecond.Subscribe(this, &BattlePassController::UpdateSeasonRemainingTime);
    Report::PassOpened();
    StartRoutine(BeginSetup());
}

engine::Routine BattlePassController::BeginSetup() {
    constexpr int rowsAFrame = 5;
    for (int index = 0; index < std::ssize(tiers); ++index) {
        const int tier = tiers[index].tier;
        track->AddStep(static_cast<float>(tier * BattlePass::PassData().passTierLength),
                       LocText::Final(std::to_string(tier)), tierPrefab);
        Parts(track->Row(index)).Get<NbButton>("Unlock").onClick.Subscribe(this, [this, tier] { UnlockTier(tier); });
        SetTier(index);
        if (index % rowsAFrame == rowsAFrame - 1) co_await engine::EndOfFrame();
    }
    if (tiers.empty()) co_return;
    const float beyond = static_cast<float>((tiers.back().tier + 1) * BattlePass::PassData().passTierLength);
    end = track->Row(track->AddStep(beyond, LocText::Final("+"), passEndPrefab)).GetComponent<BattlePassEnd>();
    end->onBackToClaimable.Subscribe(this, &BattlePassController::ScrollToClaimable);
    end->CollectBankParticle();

    track->GetComponent<engine::ScrollView>()->onScrolled.Subscribe(this, [this](glm::vec2) { OnScroll(); });
    // Updates the tiers later in the frame, because claiming everything raises the event for each reward, while a tile
    // is still handling its tap.
    UserData::OnBattlePassChange.Subscribe(this, [this] { isStale = true; });
    UserData::OnEmoteChange.Subscribe(this, [this] { isStale = true; }); // a tier may contain gems instead now
    UpdateTiers();
}

void BattlePassController::OnLateUpdate() {
    if (!std::exchange(isStale, false)) return;
    if (season != UserData::PassSeason()) CloseWindow();
    else UpdateTiers();
}

// ---------------------------------------------------------------- what it shows

void BattlePassController::UpdateTiers() {
    // If newer content has another number of tiers, keep the old ones, because the new ones have no rows yet.
    if (std::vector<BattlePassTier> now = BattlePass::Tiers(); now.size() == tiers.size()) tiers = std::move(now);
    for (int index = 0; index < std::ssize(tiers); ++index) SetTier(index);
    end->SetActiveDisplay();
    track->SetProgress(static_cast<float>(UserData::Instance()->GetBattlePassPoints()));
    SetProgressBar();
    UpdateSeasonRemainingTime();
    OnScroll();
    PassOrTierUnlockedCheck();
}

void BattlePassController::SetTier(int index) {
    const BattlePassTier& tier = tiers[index];
    const Parts row(track->Row(index));
    for (const bool premium : {false, true}) {
        BattlePassRewardVis& tile = row.Get<BattlePassRewardVis>(premium ? "Lane1/Premium" : "Lane0/Free");
        tile.object->SetActive(tier.Reward(premium).has_value());
        if (tier.Reward(premium))
            tile.SetRewardInfo(*tier.Reward(premium), tier.CanClaim(premium), index + 1 == std::ssize(tiers));
    }
    row["Unlock"].SetActive(tier.tier == UserData::Instance()->BattlePassTier() + 1);
    row.Text("Unlock/Label", LocText::Final(PriceButton::TextOf(BattlePass::TierPrice())));
}

void BattlePassController::SetProgressBar() {
    const UserData& player = *UserData::Instance();
    const Parts parts(*status);
    const int points = player.BattlePassCurrentTierPoints(), length = BattlePass::PassData().passTierLength;
    for (int index = 0; engine::SceneObject * pip : parts["Pips"].Children()) {
        pip->SetActive(index < length);
        pip->GetComponent<engine::Image>()->SetPicture(index++ < points ? "Icons/heart" : "Icons/heart_empty");
    }
    parts.Text("Count", LocText::Final(fmt::format("{} / {}", points, length)));
    const int next = player.BattlePassTier() + 1;
    parts.Text("NextTier/Label", LocText::Final(std::to_string(next)));
    parts.Picture("NextTier", engine::Picture(PassWindows::TierSeal(next)));
    parts["NextTier/Bank"].SetActive(player.IsBattlePassUnlocked() && next > std::ssize(tiers));
}

void BattlePassController::SetDailyLimitDisplay() {
    UserData& player = *UserData::Instance();
    player.UpdateBattlePassTimeStamp();
    const int limit = BattlePass::PassData().dailyLimit;
    LocText text;
    if (player.HasHitBattlePassDailyLimit()) {
        const LocText reset("txtDailyLimitResetIn", {ToCustomString(Calendar::SecondsUntil(Calendar::NextDay()))});
        text = LocText::Final(LocText("txtDailyLimitReached").Get() + "</color>   " + reset.Get());
    } else if (limit > 0 && player.IsBattlePassUnlocked()) {
        text = "txtDailyLimitedRemoved";
    } else if (limit > 0) {
        text = {"txtPassDailyLimit",
                {std::to_string(player.userDataInfo.pass.battlePassPointsToday), std::to_string(limit)}};
    }
    Parts(*status).Text("Limit", text);
}

void BattlePassController::UpdateSeasonRemainingTime() {
    const bool isOver = BattlePass::IsOver(), isUnlocked = UserData::Instance()->IsBattlePassUnlocked();
    const double left = Calendar::SecondsUntil({SeasonCheck::seasonEndTimeTicks()});
    Parts(*banner).Text("Time/Label", isOver ? LocText("txtSeasonOver")
                                             : LocText::Final(WriteCountdown(left, CountdownFormat::CustomWithDays)));
    purchaseButton->SetActive(!isUnlocked && !isOver);
    unlockedSign->SetActive(isUnlocked);
    SetDailyLimitDisplay();
}

// ---------------------------------------------------------------- cheering and scrolling

void BattlePassController::PassOrTierUnlockedCheck() {
    const UserData& player = *UserData::Instance();
    if (celebrating.IsRunning()) return;
    if (player.IsBattlePassUnlocked() && !PlayerPrefsHandler::SeenPassUnlockAnim())
        celebrating = StartRoutine(Celebrate(true));
    else if (PassWindows::lastSeenTier.Get() < player.BattlePassTier()) celebrating = StartRoutine(Celebrate(false));
    else ScrollToClaimable();
}

engine::Routine BattlePassController::Celebrate(bool isPass) {
    const int tier = UserData::Instance()->BattlePassTier();
    const Parts parts(*celebration);
    celebration->SetActive(true);
    parts.Text("Sign/Number", isPass ? LocText() : LocText::Final(std::to_string(tier)));
    parts.Picture("Sign", engine::Picture(isPass ? "Icons/battle_pass" : PassWindows::TierSeal(tier)));
    parts.Text("Text", isPass ? "txtPassUnlocked" : "txtTierUnlocked");
    parts.Get<Celebration>("Cheer").Play();
    AudioManager::PlayPresetSFX(AudioManager::AudioTypeEnum::ReceiveChest);
    allowedToClose = false;
    co_await engine::RealSeconds(isPass ? passUnlockedAnimationLength : tierUnlockedAnimationLength);
    allowedToClose = true;
    celebration->SetActive(false);
    if (isPass) PlayerPrefsHandler::SetSeenPassUnlockAnim(true);
    PassWindows::lastSeenTier = tier;
    ScrollToClaimable();
}

void BattlePassController::ScrollToClaimable() {
    if (const int first = BattlePass::FirstClaimableIndex()) track->GlideTo(static_cast<float>(first - 1));
    else if (BattlePass::IsAccumulatingBank(false)) track->GlideTo(static_cast<float>(tiers.size()));
    else track->GlideToProgress();
}

void BattlePassController::OnScroll() {
    const auto heightOf = [](engine::SceneObject& part) {
        return engine::RectTransform::Of(part).ScreenRect().Center().y;
    };
    int inView = 0;
    for (int index = 0; index < std::ssize(tiers) && heightOf(track->Row(index)) >= heightOf(*track->object); ++index)
        inView = tiers[index].tier;
    featureBar->UpdateFeatureBar(tiers, std::max(inView, UserData::Instance()->BattlePassTier()));
}

// ---------------------------------------------------------------- taps

void BattlePassController::UnlockTier(int tier) {
    if (BattlePass::IsOver())
        return StandardUIController::ShowGenericPopup(
            {.title = "txtSeasonOver", .messages = {{"txtUnableToPurchaseTier"}}});
    const auto purchase = [] {
        if (!BattlePass::PurchaseUnlockTier() && !BattlePass::IsOver())
            StandardUIController::Instance()->ShowPinchPopup(true);
    };
    StandardUIController::ShowGenericPopup(
        {.title = "txtUnlockTier",
         .messages = {{{"txtFillUpProgress", {std::to_string(tier)}}, engine::Picture("Icons/heart")}},
         .okText = LocText::Final(PriceButton::TextOf(BattlePass::TierPrice())),
         .cancelText = "txtNotNow",
         .onOk = purchase,
         .cancelColour = TitleColours::Grey,
         .costs = true});
}

void BattlePassController::OnFeatureBarClick() {
    const auto featured = std::ranges::find(tiers, featureBar->CurrentRewardTier(), &BattlePassTier::tier);
    if (featured == tiers.end()) PurchasePassClicked();
    else track->GlideTo(static_cast<float>(featured - tiers.begin()));
}

void BattlePassController::PurchasePassClicked() { PassWindows::ShowBattlePassPurchasePopup(); }

void BattlePassController::InfoClicked() {
    PopupContent info{.title = "txtBattlePass",
                      .messages = {{"txtBPDesc1", engine::Picture("Icons/battle")},
                                   {"txtBPDesc2", engine::Picture("Icons/heart")},
                                   {"txtBPDesc3", engine::Picture("Icons/quests")}},
                      .okText = "txtGotItBtn"};
    if (const int limit = BattlePass::PassData().dailyLimit; limit > 0)
        info.messages.push_back({UserData::Instance()->IsBattlePassUnlocked()
                                     ? LocText("txtBPDesc4")
                                     : LocText("txtBPDesc5", {std::to_string(limit)}),
                                 engine::Picture("Icons/clock")});
    StandardUIController::ShowGenericPopup(std::move(info));
}
