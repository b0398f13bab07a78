#include "game/pass/screens/PassWindows.h"

#include "engine/scene/Scene.h"
#include "game/core/time/Seasons.h"
#include "game/pass/BattlePass.h"
#include "game/pass/screens/BattlePassController.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/StandardUIController.h"

void PassWindows::OpenBattlePass() {
    if (engine::SceneManager::FindFirst<BattlePassController>() == nullptr)
        StandardUIController::Instance()->OpenWindow("pass/PassWindow");
}

void PassWindows::ShowBattlePassPurchasePopup() { StandardUIController::Instance()->OpenWindow("pass/PurchasePopup"); }

void PassWindows::ShowHeartsArrive() {
    using Kind = CollectRewardsParticles::Kind;
    CollectRewardsParticles::EnqueueRewardParticle(BattlePass::IsAccumulatingBank(true) ? Kind::BonusBank
                                                                                        : Kind::BattlePass);
}

std::string PassWindows::BattlePassBanner() {
    return fmt::format("Banners/Pass/BattlePassBanner_{}", Seasons::MonthOf(UserData::PassSeason()));
}

const char* PassWindows::TierSeal(int tier) {
    constexpr int tiersOfOneSeal = 10;
    constexpr const char* seals[] = {"UI/seal", "UI/seal_blue", "UI/seal_violet", "UI/seal_gold"};
    return seals[std::min<std::size_t>(tier / tiersOfOneSeal, std::size(seals) - 1)];
}

std::string PassWindows::SeasonName() {
    if (!BattlePass::PassData().displaySeasonName) return {};
    const std::string tag = fmt::format("Season{}", Seasons::MonthOf(UserData::PassSeason()));
    return LocalizationManager::GetTextWithTag(tag, {}, XMLDatabase::Data);
}

std::string PassWindows::SeasonNumber() {
    if (!BattlePass::PassData().displaySeasonNumber) return {};
    return LocText("txtPassSeason", {std::to_string(UserData::PassSeason())}).Get();
}

std::string PassWindows::TotalsText() {
    return LocText("txtEarnUpTo").Get() + "\n" + BattlePass::TotalRewards().RewardString();
}
