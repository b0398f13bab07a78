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

/// Converts achievements to stars, and stars to items of a collection. The game ships without any items.
class NbQuestRewards {
public:
    static constexpr int starsPerAchievement = 3;
    enum class RewardCategory { background, tileset, CardFace, CardBack };
    struct Reward {
        int ID = 0; ///< The position in the list.
        RewardCategory Category{};
        int Cost = 0; ///< In stars.
        std::string TexturePath;

        bool IsAffordable() const { return GetStars() >= Cost; }
        std::string ToString() const;
        void Describe(engine::Fields& f);
    };

    inline static std::vector<Reward> Rewards;
    /// The functions that apply the items, by item id.
    inline static std::map<int, std::function<void()>> RewardActivators;
    inline static engine::Event<const Reward&> onUnlocked;

    /// If the content has any items, reads them and removes all activators. Add the activators right after this call:
    /// the chosen items are applied soon afterwards.
    static void Load();

    static int GetStars();
    static void SetStars(int stars);
    /// Gives the stars for an achievement, but only once.
    static void Award(const NbAchievement& achievement);

    static void Activate(const Reward& reward);
    static void SetSelectedRewardID(RewardCategory category, int id);
    /// Without a choice, returns the category's first free item, or 0 if there is none.
    static int GetSelectedRewardID(RewardCategory category);
};
