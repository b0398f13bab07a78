#pragma once

#include "engine/scene/Layout.h"
#include "game/pass/BattlePass.h"
#include "game/ui/framework/NbWindow.h"

class BattlePassEnd;
class BattlePassFeatureBar;
class RewardTrack;

/// The window of the pass: its season, the hearts for the next tier, and the rewards of both tracks. `BattlePass`
/// contains the rules.
class BattlePassController : public NbWindow {
public:
    float tierUnlockedAnimationLength = 4, passUnlockedAnimationLength = 4;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    engine::Routine BeginSetup();
    void UpdateTiers();
    void SetTier(int index);
    void SetProgressBar();
    void SetDailyLimitDisplay();
    void UpdateSeasonRemainingTime();

    void PassOrTierUnlockedCheck();
    engine::Routine Celebrate(bool isPass);
    void ScrollToClaimable();
    void OnScroll();

    void UnlockTier(int tier);
    void OnFeatureBarClick();
    void PurchasePassClicked();
    void InfoClicked();

    engine::TemplateName tierPrefab, passEndPrefab;
    engine::Ref<RewardTrack> track;
    engine::Ref<BattlePassFeatureBar> featureBar;
    engine::Ref<engine::SceneObject> banner, status, purchaseButton, unlockedSign, celebration;
    engine::Ref<BattlePassEnd> end;

    std::vector<BattlePassTier> tiers;
    int season = 0;
    engine::RoutineHandle celebrating;
    bool isStale = false;
};
