#include "game/testers/profiles/Setup.h"

#include "game/cards/inventory/Inventory.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/quests/QuestManager.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/offers/DailyEmotes.h"
#include "game/shop/sales/DailySale.h"

void NbPlayTests::TestBank::Setup::ReloadAllFiles() {
    Inventory::Instance()->ReloadInventory();
    UserData::Instance()->LoadUserData();
    ChestSaveContainer::Instance()->ReadChestDataFromMemory();
    QuestManager::Instance()->ReloadQuests();
    DailyDeals::Init();
    DailyEmotes::Load();
    DailySale::Instance().Wake();
}
