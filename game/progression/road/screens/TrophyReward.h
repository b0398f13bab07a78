#pragma once

#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "game/ui/framework/NbWindow.h"

namespace engine {
class Slider;
}
class VrScrollSnapBehaviour;
struct ArenaCatalog;

/// The rewards of the trophy road as a row that snaps to its tiles. A tap claims one reward, and only trophies count.
/// The menu uses `ArenaRoad` instead; only testers can open this window.
class TrophyReward : public NbWindow {
public:
    static constexpr int arenaPlaceholder = -1; ///< The `uniqueID` of tiles for arenas.

    /// Returns the rewards, sorted by trophies, with additional tiles for arenas.
    static std::vector<TrophyRewardInfo> RewardsAndArenas(std::vector<TrophyRewardInfo> rewards,
                                                          const ArenaCatalog& arenas);
    /// Returns the index of the last tile that the player has reached, or -1 if there is none.
    static int GetHighestRewardLevel(const std::vector<TrophyRewardInfo>& tiles, int trophies);
    /// Returns how far the progress bar behind the tiles is filled, from 0 to 1. It reaches the middle of a tile when
    /// the player has the trophies for it.
    static float ProgressOf(const std::vector<TrophyRewardInfo>& tiles, int trophies);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void UpdateRewardProgress();
    void PageChanged(int page);
    void GoToNextArenaButtonClicked() { GoToArena(nextArena); }
    void GoToPrevArenaButtonClicked() { GoToArena(prevArena); }
    void GoToCurrentTrophies();
    void GoToArena(int arena);
    int ArenaOfTile(int tile) const;
    int HighestLevel() const;

    engine::Ref<VrScrollSnapBehaviour> hss;
    engine::Ref<engine::SceneObject> rewardContainer;
    engine::Ref<engine::Slider> progress; ///< Behind the tiles, and moves with them.
    std::vector<TrophyRewardInfo> rewardsAndArenas;
    int nextArena = 0, prevArena = 0;
};
