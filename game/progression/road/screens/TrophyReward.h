#pragma once

#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "game/ui/framework/NbWindow.h"

namespace engine {
class Slider;
}
class VrScrollSnapBehaviour;
struct ArenaCatalog;

/// The trophy road's rewards once more, as a row that snaps from tile to tile. A tap takes one reward, and only
/// trophies count. The menu leads to `ArenaRoad` instead; testers open this one.
class TrophyReward : public NbWindow {
public:
    static constexpr int arenaPlaceholder = -1; ///< The `uniqueID` of a tile that stands for an arena.

    /// The rewards, and between them the arenas at whose beginning no reward lies.
    static std::vector<TrophyRewardInfo> RewardsAndArenas(std::vector<TrophyRewardInfo> rewards,
                                                          const ArenaCatalog& arenas);
    /// The last tile that is reached; -1 before the first.
    static int GetHighestRewardLevel(const std::vector<TrophyRewardInfo>& tiles, int trophies);
    /// From 0 to 1; a tile is reached at its middle.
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
    engine::Ref<engine::Slider> progress; ///< Lies behind the tiles and moves with them.
    std::vector<TrophyRewardInfo> rewardsAndArenas;
    int nextArena = 0, prevArena = 0;
};
