#include "game/cards/inventory/Inventory.h"
#include "game/core/scenes/Scenes.h"
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/rewards/RewardPopup.h"
#include "game/ui/shell/StandardUIController.h"

namespace PopupOptions {
namespace {

void ShowCardLevelUp() {
    const PlayerInfoStatic& card = *Inventory::Instance()->SelectedCards().at(0);
    RewardPopup::OfMenu().SetUpgradePopupContents(card, card.DisplayLevel(), card.DisplayLevel() + 1, {});
}

void ShowExperienceLevelUp() {
    const int level = UserData::Instance()->CurrentExperienceLevel();
    const int percent = UserData::Instance()->CurrentCriticalMultiplierDisplay();
    RewardPopup::OfMenu().SetExperienceLevelUpPopupContents(level, level + 1, percent, percent + 5, {});
}

// The popups below are only shown: the player gets nothing from them.
constexpr testers::Details inMenu{.needs = &StandardUIController::MainMenuActive, .closes = true};
const testers::Action actions[] = {
    {"UI testing", "ShowCardLevelUp", &ShowCardLevelUp, inMenu},
    {"UI testing", "ShowExperienceLevelUp", &ShowExperienceLevelUp, inMenu},
    {"UI testing", "ReopenMenu", [] { Scenes::Load("StandardMenu", "openedBy", "testers"); }, inMenu},
};

} // namespace
} // namespace PopupOptions
