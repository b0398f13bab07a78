#include "game/shop/support/screens/SupportChestController.h"

#include "game/ads/screens/AdOffer.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/prefs/Pref.h"
#include "game/shop/support/SupportChestHelper.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

namespace {

constexpr const char* tipsWindow = "tutorial/TipsWindow";
constexpr const char* supportMessage = "Prefabs/SupportChestCustomMessage";

constexpr Pref<int> firstTip{"firstTip"};

/// Starts with a different tip each time.
void ShowTips() {
    const engine::SceneObject* window = StandardUIController::Instance()->OpenWindow(tipsWindow);
    if (window == nullptr) return;
    SupportChestHelper::shownTipsWindow = true;
    auto* pages = window->GetComponentInChildren<VrScrollSnapBehaviour>();
    const auto tips = static_cast<int>(pages->object->Child(0)->Children().size());
    pages->startingPage = firstTip % tips;
    firstTip = (firstTip + 1) % tips;
}

bool DetermineShowSupportChest() {
    if (AdOffer::IsReady() && NbGameManager::showAds) return true;
    engine::Log::Info("Rewarded ad not loaded yet");
    return false;
}

LocText SupportContents(const ChestInfo& chest) {
    std::string text = LocText("txtSupportGiftContents").Get();
    for (const auto& [amount, icon] : {std::pair{chest.gemMin, "  <sprite=0>"},
                                       {chest.goldMin, "  <sprite=1>"},
                                       {chest.cards[0].guaranteed, " <sprite=10>"},
                                       {chest.cards[1].guaranteed, " <sprite=11>"},
                                       {chest.cards[2].guaranteed, " <sprite=8>"}})
        if (amount > 0) text += fmt::format(" <nobr>{}{}</nobr>", GroupedText(amount), icon);
    return LocText::Final(text);
}

void ShowSupportAd() {
    AdOffer::Play("support_chest", [](bool isRewarded) {
        if (isRewarded) SupportChestHelper::OpenSupportChest();
        else engine::Log::Warning("Support chest rewarded ad failed");
    });
}

const StartupCheck supportCheck{StartupCheck::Step::SupportChest, &SupportChestController::OnReturnToMenu};

} // namespace

void SupportChestController::OnReturnToMenu() {
    using Consolation = SupportChestHelper::Consolation;
    const Consolation consolation = SupportChestHelper::TakeConsolation();
    if (consolation == Consolation::Tips) PopupManager::Show(PopupType::Tips, {&ShowTips});
    if (consolation != Consolation::Chest) return;
    if (DetermineShowSupportChest()) PopupManager::Show(PopupType::SupportChest, {&ShowSupportChestPopup});
    else engine::Log::Info("Do not give support chest");
}

void SupportChestController::ShowSupportChestPopup() {
    const ChestInfo* chest = SupportChestHelper::SupportChest();
    if (chest == nullptr) return;
    Session::OfferedNewSale = true;
    const bool isPainted = engine::Layout::Exists(supportMessage);
    const GenericPopupMessage greeting = isPainted ? GenericPopupMessage{.overridePrefab = {supportMessage}}
                                                   : GenericPopupMessage{"txtSupportChestMessage"};
    StandardUIController::ShowGenericPopup(
        {.title = isPainted ? "txtEnjoyFreeGift" : "txtOpenSupportChest",
         .messages = {greeting,
                      {SupportContents(*chest), engine::Picture(Chests::GetChestSprite(Chests::ChestType::GoldChest))}},
         .okText = "txtOpenLFNow",
         .onOk = &ShowSupportAd,
         .okAdIcon = true,
         .showExitButton = true});
}
