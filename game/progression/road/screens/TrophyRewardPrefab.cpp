/*
 * Fills one column of the trophy road, either with a reward to claim or with an arena's picture
 * and number. Both ways end in `ShowStop`, which writes the trophies below the column and shows a
 * rank where an arena begins.
 */
#include "game/progression/road/screens/TrophyRewardPrefab.h"

#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/road/ArenaRoadData.h"
#include "game/progression/road/screens/ArenaRoadRewardVis.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/ArenaIconDisplay.h"

static const engine::Registered<TrophyRewardPrefab> registeredTrophyRewardPrefab;

void TrophyRewardPrefab::SetRewardPrefabInfo(const TrophyRewardInfo& reward) {
    // With upgrade level 0, the check and the claim go by trophies alone. The handler keeps its
    // own copy because it runs on a later tap, when `reward` may be gone.
    TrophyRewardInfo byTrophies = reward;
    byTrophies.upgradeLevel = 0;
    auto& tile = Parts(*object).Get<ArenaRoadRewardVis>("Tile");
    tile.rewardHandler = [byTrophies] { return ArenaRoadData::Claim(byTrophies); };
    tile.SetRewardInfo(byTrophies, ArenaRoadData::IsReceivable(byTrophies));
    ShowStop(reward.trophy);
}

void TrophyRewardPrefab::SetAsArenaThreshold(int arena, int trophies) {
    const Parts parts(*object);
    parts["Tile"].SetActive(false);
    parts.Picture("Island", engine::Picture(ArenaCatalog::Current().GetArenaPicture(arena)));
    parts.Text("Island/Name", {"txtArenaNumber", {std::to_string(arena + 1)}});
    ShowStop(trophies);
}

void TrophyRewardPrefab::ShowStop(int trophies) {
    const Parts parts(*object);
    const ArenaCatalog& arenas = ArenaCatalog::Current();
    // With arenas at 0 and 300 trophies, 300 shows a rank, but 350 doesn't because its arena began
    // at 300.
    const bool beginsArena = arenas.GetCurrentArenaTrophy(trophies) == trophies;
    parts.Text("Stop/Label", LocText::Final(GroupedText(trophies)));
    parts["Rank"].SetActive(beginsArena);
    if (beginsArena) parts.Get<ArenaIconDisplay>("Rank").SetArena(arenas.GetCurrentArenaLevel(trophies));
}
