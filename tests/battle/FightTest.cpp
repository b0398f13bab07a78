#include "engine/assets/Assets.h"
#include "engine/world/WorldText.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbRandom.h"
#include "game/core/bundles/AssetManager.h"
#include "tests/battle/Battle.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace TDCore;

namespace {

void LoadFight(GameDriver& game) {
    engine::Assets::AddFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "test-files/battle");
    AssetManager::LoadAssetBundle("data"); // towers wear the colours of their cards
    Inventory::Instance()->ReloadInventory();
    game.LoadScene("BattleTest");
}

/// Writes down how a fight goes.
class Reporter : public engine::Component {
public:
    std::string report;
    bool isOver = false;

    void OnFixedUpdate() override {
        if (isOver || ++steps % 50 != 0) return;
        for (const Unit* unit : ActiveUnits::GetActiveUnitList()) report += fmt::format("{} ", unit->hp);
        report += fmt::format("{}\n", GameControl::instance->statistics.Of(true).totalDamage);
        isOver = steps == 2000;
    }

private:
    int steps = 0;
};
const engine::Registered<Reporter> registered;

std::string Fight(double frameSeconds, std::int32_t seed) {
    GameDriver::Settings settings;
    settings.frameSeconds = frameSeconds;
    GameDriver game(settings);
    NbRandom::SetGlobalSeed(seed, true);
    LoadFight(game);
    auto* reporter = &game.Get<Reporter>("Reporter");
    game.WaitUntil([&] { return reporter->isOver; }, 50);
    return reporter->report;
}

TEST(Fight, IsTheSameTwiceWhateverTheFrameRate) {
    // A process plays one game, so each fight is one of its own.
    const auto inAProcess = [](double frameSeconds, std::int32_t seed) {
        int pipes[2];
        if (pipe(pipes) != 0) throw std::runtime_error("no pipe");
        if (const pid_t child = fork(); child == 0) {
            const std::string text = Fight(frameSeconds, seed);
            const bool written = write(pipes[1], text.data(), text.size()) == std::ssize(text);
            _exit(written ? 0 : 1);
        }
        close(pipes[1]);
        std::string text;
        char buffer[4096];
        for (ssize_t got; (got = read(pipes[0], buffer, sizeof buffer)) > 0;)
            text.append(buffer, static_cast<std::size_t>(got));
        close(pipes[0]);
        return text;
    };
    const std::string first = inAProcess(1 / 60.0, 7);
    EXPECT_GT(first.size(), 800u) << "hardly anything happened: " << first;
    EXPECT_EQ(inAProcess(1 / 60.0, 7), first);
    EXPECT_EQ(inAProcess(1 / 25.0, 7), first);
    EXPECT_EQ(inAProcess(1 / 144.0, 7), first);
    EXPECT_NE(inAProcess(1 / 60.0, 8), first);
}

TEST(Fight, EveryTowerTakesPart) {
    GameDriver game;
    LoadFight(game);
    game.Wait(24); // until there are creeps everywhere
    std::string idle;
    for (const UnitTower* tower : TowerManager::GetActiveTowerList())
        if (tower->attackCount == 0) idle += tower->unitName + ", ";
    EXPECT_EQ(idle, "");
    EXPECT_FALSE(game.Find("Numbers").GetComponentsInChildren<engine::WorldText>().empty()) << "nobody sees the damage";

    // For people who want to look at it.
    const char* folder = std::getenv("KORVANE_PICTURES");
    for (int i = 0; folder != nullptr && i < 8; ++i) {
        game.Wait(0.25);
        game.SavePicture(std::filesystem::path(folder) / fmt::format("fight{}.png", i));
    }
}

} // namespace
