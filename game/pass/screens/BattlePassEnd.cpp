#include "game/pass/screens/BattlePassEnd.h"

#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocText.h"
#include "game/pass/BattlePass.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<BattlePassEnd> registeredBattlePassEnd;

static bool PassHasBank() { return BattlePass::PassData().coinsPerBonusTier >= 1; }

void BattlePassEnd::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("PassEndClick", this, &BattlePassEnd::PassEndClick);
}

void BattlePassEnd::SetActiveDisplay() {
    const UserData& player = *UserData::Instance();
    const BattlePassData& pass = BattlePass::PassData();
    const Parts parts(*object);
    const LocText::Values numbers{std::to_string(UserData::SeasonPass().TierCount()),
                                  std::to_string(pass.passTierLength), GroupedText(pass.coinsPerBonusTier),
                                  GroupedText(pass.maxBonusCoins)};
    parts.Text("Panel/Words/Description", !PassHasBank() ? LocText("txtPassEnd")
                                          : BattlePass::IsAccumulatingBank(true)
                                              ? LocText("BankDescriptionLong2", numbers)
                                              : LocText("BankDescriptionLong", numbers));
    const bool isActive = PassHasBank() && player.IsBattlePassUnlocked();
    parts["Panel/Lock"].SetActive(PassHasBank() && !isActive);
    parts.Text("Panel/Words/Progress",
               !isActive ? LocText()
                         : LocText::Final(fmt::format("{}: <sprite=1> {}", LocText("BankProgress").Get(),
                                                      player.BattlePassBonusCoins())));
}

void BattlePassEnd::CollectBankParticle() {
    const int tier = UserData::Instance()->BattlePassTier();
    if (!PassHasBank() || PassWindows::lastSeenTier.Get() >= tier || tier <= UserData::SeasonPass().TierCount()) return;
    PassWindows::lastSeenTier = tier;
    Parts(*object).Get<Celebration>("Panel/Cheer").Play();
}

void BattlePassEnd::PassEndClick() {
    if (!PassHasBank()) onBackToClaimable();
    else if (!UserData::Instance()->IsBattlePassUnlocked()) PassWindows::ShowBattlePassPurchasePopup();
}
