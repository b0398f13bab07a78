#include "game/cards/screens/UpgradeAll.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Label.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/KeyLook.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/notices/TooltipButton.h"
#include "game/ui/shell/StandardUIController.h"

#include <cmath>

static const engine::Registered<UpgradeAll> registeredUpgradeAll;

engine::Event<> UpgradeAll::OnUpgradeAll;

static const testers::Option lockedFaceOption{"Screens",
                                              "ShowLockedUpgradeAll",
                                              [] {
                                                  const auto all = engine::SceneManager::FindAll<UpgradeAll>(true);
                                                  return !all.empty() && all.front()->showWhileUnlocked;
                                              },
                                              [](bool isShown) {
                                                  for (UpgradeAll* each :
                                                       engine::SceneManager::FindAll<UpgradeAll>(true)) {
                                                      each->showWhileUnlocked = isShown;
                                                      each->RefreshUpgradeAllDisplay();
                                                  }
                                              },
                                              {.needs = &StandardUIController::MainMenuActive}};

bool UpgradeAll::UpgradeAllUnlocked() {
    return UserData::Instance() && UserData::Instance()->CurrentCriticalMultiplier() >= UnlockedAtCrit;
}

void UpgradeAll::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("visContainer", visContainer)("button", button)("totalUpgrades", totalUpgrades)("tooltipButton", tooltipButton);
    f("showWhileUnlocked", showWhileUnlocked)("lockedContainer", lockedContainer);
    f.Method("UpgradeAllCards", this, &UpgradeAll::UpgradeAllCards);
}

void UpgradeAll::OnEnable() {
    Inventory::onUpgradeCount.Subscribe(this, &UpgradeAll::RefreshUpgradeAllDisplay);
    UserData::OnFreemiumDiff.Subscribe(this, &UpgradeAll::OnFreemiumDiff);
    RefreshUpgradeAllDisplay();
}
void UpgradeAll::OnDisable() {
    Inventory::onUpgradeCount.Unsubscribe(this);
    UserData::OnFreemiumDiff.Unsubscribe(this);
}

void UpgradeAll::OnFreemiumDiff(int) { Inventory::Instance()->CountTotalUpgrades(); }

void UpgradeAll::RefreshUpgradeAllDisplay() {
    const bool isUnlocked = UpgradeAllUnlocked();
    const int count = isUnlocked ? Inventory::Instance()->totalUpgrades : 0;
    visContainer->SetActive(isUnlocked || showWhileUnlocked);
    lockedContainer->SetActive(!isUnlocked);
    tooltipButton->localizationTag = isUnlocked ? "NoUpgradesTooltip" : "NotUnlockedTooltip";
    tooltipButton->formatValues = {std::to_string(std::lround(UnlockedAtCrit * 100))};
    totalUpgrades->Owner().Parent()->SetActive(count > 0);
    totalUpgrades->SetText(std::to_string(count));
    SetKeyLook(*button, count > 0 ? "button_price" : "button_disabled");
}

void UpgradeAll::UpgradeAllCards() {
    if (showWhileUnlocked && !UpgradeAllUnlocked()) return tooltipButton->ShowTooltip();
    Inventory& inventory = *Inventory::Instance();
    inventory.CountTotalUpgrades();
    if (inventory.totalUpgrades == 0) {
        if (inventory.UpgradeableCards().empty()) tooltipButton->ShowTooltip();
        else StandardUIController::Instance()->ShowPinchPopup(false); // only coins are missing
        return;
    }
    if (!NbGameManager::ConnectionCheck()) return;
    const auto number = [](auto value) { return GroupedText(static_cast<int>(value)); };
    const bool canPay = UserData::Instance()->FreemiumCurrency() >= inventory.totalUpgradeCost;
    const std::string cost = number(inventory.totalUpgradeCost),
                      price = canPay ? cost : "<color=danger>" + cost + "</color>";
    StandardUIController::ShowGenericPopup(
        {.title = "txtUpgradeAll",
         .messages = {{{"PayToUpgradeAll",
                        {price, number(inventory.affordableUpgrades.size()), number(inventory.totalUpgrades)}},
                       engine::Picture("Icons/upgrade")},
                      {{"UpgradingGivesXP", {number(inventory.totalUpgradeXP)}}, engine::Picture("Icons/xp")}},
         .okText = "txtYes",
         .cancelText = "txtNotNow",
         .onOk =
             [canPay, named = inventory.affordableUpgrades] { // coins or cards that arrive later may allow more
                 if (canPay) ContinueUpgradeAll(named);
                 else StandardUIController::Instance()->ShowPinchPopup(false);
             },
         .titleColour = TitleColours::Green,
         .costs = true});
}

void UpgradeAll::ContinueUpgradeAll(const CardUpgrades::Plan& plan) {
    const auto risen = Inventory::Instance()->UpgradeAllPlayers(plan);
    if (risen.empty()) return;
    Goods upgrades;
    for (const auto& [card, steps] : risen) upgrades.push_back(RewardLine::Card(card->id, steps));
    const LocText title(risen.size() == 1 ? "txtUpgradedTower" : "txtUpgradedTowers", {std::to_string(risen.size())});
    StandardUIController::ShowUpgradedAllPopup(
        {.goods = upgrades, .title = title, .additionalText = "txtTowersUpgraded"});
    OnUpgradeAll();
}
