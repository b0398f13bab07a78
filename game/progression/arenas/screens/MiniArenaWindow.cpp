#include "game/progression/arenas/screens/MiniArenaWindow.h"

#include "game/core/texts/LocText.h"
#include "game/persistence/record/topics/PlayCounters.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"
#include "game/progression/chests/screens/ChestFacts.h"
#include "game/ui/notices/TooltipPrefab.h"

void MiniArenaWindow::Show(const ArenaInfo& arena, engine::SceneObject& beside) {
    const std::string coins = ChestFacts::Range(arena.coinGrantWinMin, arena.coinGrantWinMax);
    const std::string text =
        fmt::format("<sprite=1> {} {}\nx{} {}\n<sprite=0>+{}   <sprite=0>{}", coins, LocText("txtPerWin").Get(),
                    PlayCounters::maxDailyWinCount, LocText("txtDaily").Get(), arena.trophyWin, arena.trophyLose);
    TooltipPrefab::Show(LocText::Final(text), beside, "arenas/MiniArenaWindow");
}
