#include "game/progression/arenas/screens/MiniArenaWindow.h"

#include "game/core/texts/LocText.h"
#include "game/persistence/record/topics/PlayCounters.h"
#include "game/progression/arenas/ArenaInfo.h"
#include "game/progression/chests/screens/ChestFacts.h"
#include "game/ui/framework/TooltipPrefab.h"

void MiniArenaWindow::Show(const ArenaInfo& arena, engine::SceneObject& beside) {
    const std::string coins = ChestFacts::Range(arena.coinGrantWinMin, arena.coinGrantWinMax);
    TooltipPrefab::ShowFacts(LocText("txtArenaNumber", {std::to_string(arena.id + 1)}).Get(),
                             {fmt::format("<sprite=1> {} {}", coins, LocText("txtPerWin").Get()),
                              fmt::format("x{} {}", PlayCounters::maxDailyWinCount, LocText("txtDaily").Get()),
                              fmt::format("<sprite=14>+{}   <sprite=14>{}", arena.trophyWin, arena.trophyLose)},
                             beside);
}
