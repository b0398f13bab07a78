#include "engine/assets/Assets.h"
#include "engine/world/WorldText.h"
#include "game/battle/board/TowerManager.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/AssetManager.h"
#include "tests/battle/Battle.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace TDCore;

namespace {

void LoadFight(GameDriver& game) {
    engine::Assets::AddFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "test-files/battle");
    AssetManager::LoadAssetBundle("data"); // towers have the colours of their cards
    Inventory::Instance()->ReloadInventory();
    game.LoadScene("BattleTest");
}

TEST(Fight, EveryTowerTakesPart) {
    GameDriver game;
    LoadFight(game);
    game.Wait(24); // until there are creeps everywhere
    std::string idle;
    for (const UnitTower* tower : TowerManager::GetActiveTowerList())
        // Towers that hit everything at once don't count their attacks.
        if (tower->towerType == TowerType::AOE ? tower->cooldown <= 0 : tower->attackCount == 0)
            idle += tower->unitName + ", ";
    EXPECT_EQ(idle, "");
    EXPECT_FALSE(game.Find("Numbers").GetComponentsInChildren<engine::WorldText>().empty())
        << "no damage numbers are shown";

    // Saves pictures of the fight if KORVANE_PICTURES names a folder.
    const char* folder = std::getenv("KORVANE_PICTURES");
    for (int i = 0; folder != nullptr && i < 8; ++i) {
        game.Wait(0.25);
        game.SavePicture(std::filesystem::path(folder) / fmt::format("fight{}.png", i));
    }
}

} // namespace
