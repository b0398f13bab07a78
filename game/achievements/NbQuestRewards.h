#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

struct NbAchievement;
namespace engine {
class Fields;
}

/// Turns achievements into stars, and stars into items of a collection. The game ships no items.
class NbQuestRewards {
public:
    static constexpr int starsPerAchievement = 3;
    enum class RewardCategory { background, tileset, CardFace, CardBack };
    struct Reward {
        int ID = 0; ///< Its place in the list.
        RewardCategory Category{};
        int Cost = 0; ///< Stars.
        std::string TexturePath;

        bool IsAffordable() const { return GetStars() >= Cost; }
        std::string ToString() const;
        void Describe(engine::Fields& f);
    };

    inline static std::vector<Reward> Rewards;
    /// What applies an item, by its id.
    inline static std::map<int, std::function<void()>> RewardActivators;
    inline static engine::Event<const Reward&> onUnlocked;

    /// Reads the items, if the content has any. In the next frame it applies the chosen ones: add the activators first.
    static void Load();

    static int GetStars();
    static void SetStars(int stars);
    /// Once for each achievement.
    static void Award(const NbAchievement& achievement);

    static void Activate(const Reward& reward);
    static void SetSelectedRewardID(RewardCategory category, int id);
    /// Without a choice, the category's first item that costs nothing.
    static int GetSelectedRewardID(RewardCategory category);
};
