/*
 * Shows trophy rewards and arena thresholds as one horizontal row of tiles sorted by trophies.
 * OnCreate merges the two kinds into `rewardsAndArenas` and creates the tiles in that order, so an
 * index into the list is also a page of the scroller. The progress bar follows the player's
 * trophies, and the footer follows the page in view, offering jumps to neighboring arenas and back
 * to the player's position.
 */
#include "game/progression/road/screens/TrophyReward.h"

#include "engine/scene/Layout.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/road/ArenaRoadData.h"
#include "game/progression/road/screens/TrophyRewardPrefab.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/ArenaIconDisplay.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

#include <cmath>

static const engine::Registered<TrophyReward> registeredTrophyReward;
// Lets testers open this window from the main menu.
static const testers::Action trophyRewardAction{
    "Screens",
    "ShowTrophyRewardRow",
    [] { StandardUIController::Instance()->OpenWindow("road/TrophyReward"); },
    {.needs = &StandardUIController::MainMenuActive, .closes = true}};

// ---------------------------------------------------------------- the row

std::vector<TrophyRewardInfo> TrophyReward::RewardsAndArenas(std::vector<TrophyRewardInfo> tiles,
                                                             const ArenaCatalog& arenas) {
    // Without tiles there is no highest reward, and std::ranges::max requires a range that isn't
    // empty.
    if (tiles.empty()) return tiles;
    // Arenas are included up to the one after the arena of the highest reward. If that reward lies
    // in arena 4, thresholds up to arena 5 appear. This compares IDs with levels, so the two must
    // match.
    const int lastArena =
        arenas.GetCurrentArenaLevel(std::ranges::max(tiles, {}, &TrophyRewardInfo::trophy).trophy) + 1;
    for (const ArenaInfo& arena : arenas.arena) {
        // Skips the start of the road and any threshold whose trophies already have a tile. Tiles
        // added by this loop count too, so arenas with equal minimums share one.
        if (arena.trophyMin == 0 || arena.id > lastArena ||
            std::ranges::count(tiles, arena.trophyMin, &TrophyRewardInfo::trophy) > 0)
            continue;
        TrophyRewardInfo& tile = tiles.emplace_back();
        tile.uniqueID = arenaPlaceholder;
        tile.rewardArena = arena.id;
        tile.trophy = arena.trophyMin;
    }
    // The lookups below use a binary search and need this order.
    std::ranges::stable_sort(tiles, {}, &TrophyRewardInfo::trophy);
    return tiles;
}

// Returns the index of the last tile within the player's trophies, or -1 before the first. With
// tiles at 100, 200 and 300, 200 trophies give 2 - 1 = 1.
int TrophyReward::GetHighestRewardLevel(const std::vector<TrophyRewardInfo>& tiles, int trophies) {
    return static_cast<int>(std::ranges::upper_bound(tiles, trophies, {}, &TrophyRewardInfo::trophy) - tiles.begin()) -
           1;
}

// Maps trophies to a share of the row's width, where each tile is one unit wide and its trophies
// lie at its center. With tiles at 100, 200, 300 and 400, 250 trophies give level 1 and part 0.5,
// so the place is 1 + 0.5 + 0.5 = 2, and 2/4 = 0.5.
float TrophyReward::ProgressOf(const std::vector<TrophyRewardInfo>& tiles, int trophies) {
    if (tiles.empty()) return 0;
    const int level = GetHighestRewardLevel(tiles, trophies), from = level < 0 ? 0 : tiles[level].trophy;
    const bool hasNext = level + 1 < std::ssize(tiles) && tiles[level + 1].trophy > from;
    const float part =
        hasNext ? static_cast<float>(trophies - from) / static_cast<float>(tiles[level + 1].trophy - from) : 0;
    // Only half a tile lies before the first center, so 50 trophies in that example give 0.25/4.
    // Past the last tile, the bar stops at its center, at 3.5/4.
    const float place = level < 0 ? part / 2 : static_cast<float>(level) + 0.5f + part;
    return std::clamp(place / static_cast<float>(tiles.size()), 0.0f, 1.0f);
}

int TrophyReward::HighestLevel() const {
    return GetHighestRewardLevel(rewardsAndArenas, UserData::Instance()->TotalTrophies());
}
// The index must be valid, since `at` throws otherwise.
int TrophyReward::ArenaOfTile(int tile) const {
    return ArenaCatalog::Current().GetCurrentArenaLevel(rewardsAndArenas.at(tile).trophy);
}

// ---------------------------------------------------------------- the window

void TrophyReward::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("hss", hss)("rewardContainer", rewardContainer)("progress", progress);
    f.Method("GoToNextArenaButtonClicked", this, &TrophyReward::GoToNextArenaButtonClicked);
    f.Method("GoToPrevArenaButtonClicked", this, &TrophyReward::GoToPrevArenaButtonClicked);
    f.Method("GoToCurrentTrophies", this, &TrophyReward::GoToCurrentTrophies);
}

void TrophyReward::OnCreate() {
    NbWindow::OnCreate();
    const auto rewards = ArenaRoadData::Current().Rewards();
    rewardsAndArenas = RewardsAndArenas({rewards.begin(), rewards.end()}, ArenaCatalog::Current());
    for (const TrophyRewardInfo& info : rewardsAndArenas) {
        engine::SceneObject& column =
            *engine::Instantiate(engine::Layout::Template("road/TrophyRewardTile"), rewardContainer.Get());
        column.name = "At" + std::to_string(info.trophy);
        auto& tile = *column.GetComponent<TrophyRewardPrefab>();
        // Tiles made by RewardsAndArenas carry the placeholder ID and show an arena instead of a
        // reward.
        if (info.uniqueID == arenaPlaceholder) tile.SetAsArenaThreshold(info.rewardArena, info.trophy);
        else tile.SetRewardPrefabInfo(info);
    }
    // HighestLevel is -1 before the first tile, but pages start at 0. OnStart reads this value
    // again.
    hss->startingPage = std::max(0, HighestLevel());
}

void TrophyReward::OnStart() {
    UserData::OnTrophyChange.Subscribe(this, &TrophyReward::UpdateRewardProgress);
    hss->onScrollToPage.Subscribe(this, &TrophyReward::PageChanged);
    hss->onScrollEnded.Subscribe(this, &TrophyReward::PageChanged);
    UpdateRewardProgress();
    // Sets up the footer for the first page without waiting for a scroll.
    PageChanged(hss->startingPage);
}

void TrophyReward::UpdateRewardProgress() {
    progress->SetValue(ProgressOf(rewardsAndArenas, UserData::Instance()->TotalTrophies()));
}

// Copies the row's offset and width to the bar each frame, so that it moves with the row while
// scrolling.
void TrophyReward::OnLateUpdate() {
    const engine::RectTransform& row = engine::RectTransform::Of(*rewardContainer);
    engine::RectTransform::Of(*progress->object).Place(0, row.OffsetMin().x, row.Width());
}

void TrophyReward::PageChanged(int page) {
    // An empty row has no first child to measure and no last tile.
    if (rewardsAndArenas.empty()) return;
    const Parts footer(*object, "Frame/Footer");
    const int level = std::max(0, HighestLevel()), last = static_cast<int>(rewardsAndArenas.size()) - 1;
    const float tileWidth = engine::RectTransform::Of(*rewardContainer->Child(0)).Width();
    // Estimates how many tiles fit on one side of the centered page. With a view 1000 wide and
    // tiles of 200, (500 + 100) / 200 gives 3.
    const int inSight =
        static_cast<int>(std::nearbyint((engine::RectTransform::Of(*hss->object).Width() / 2 + 100) / tileWidth));
    footer["ToTrophiesNext"].SetActive(page < level);
    footer["ToTrophiesPrev"].SetActive(page > level);

    // An arrow to an arena appears only when it doesn't lead back toward the player, as the
    // buttons above cover that direction. Both can appear when the page is the player's own. With
    // 10 tiles, 3 in sight and the player on page 5, 5 - 3 >= 2 and 5 + 3 < 9 show both.
    const bool hasPrevious = page <= level && page - inSight >= 2, hasNext = page >= level && page + inSight < last;
    footer["PrevArena"].SetActive(hasPrevious);
    footer["NextArena"].SetActive(hasNext);
    if (hasPrevious) {
        prevArena = ArenaOfTile(page - inSight);
        footer.Get<ArenaIconDisplay>("PrevArena/Label/Rank").SetArena(prevArena);
    }
    if (hasNext) {
        // Starts at the edge of the view and walks right to the first tile of a higher arena. If
        // there is none, it ends on the last tile.
        int tile = page + inSight;
        while (tile < last && ArenaOfTile(tile) <= ArenaOfTile(page + inSight)) ++tile;
        nextArena = ArenaOfTile(tile);
        footer.Get<ArenaIconDisplay>("NextArena/Label/Rank").SetArena(nextArena);
    }
}

void TrophyReward::GoToArena(int arena) {
    // Scrolls to the arena's first tile, or does nothing if no tile belongs to it.
    for (int tile = 0; tile < std::ssize(rewardsAndArenas); ++tile)
        if (ArenaOfTile(tile) == arena) return hss->LerpToPage(tile);
}

void TrophyReward::GoToCurrentTrophies() { hss->LerpToPage(std::max(0, HighestLevel())); }
