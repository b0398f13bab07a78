/*
 * Keeps the number of stars and the chosen item of each category in the prefs. Each raised onAward
 * reaches Award, which adds stars once per achievement, and SetStars then announces the items that
 * have come within reach. Activate stores a choice and runs the function registered for the item;
 * Load queues the same for the choices of earlier sessions.
 */
#include "game/achievements/NbQuestRewards.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "game/achievements/AchievementManager.h"
#include "game/achievements/NbAchievement.h"
#include "game/core/MainThreadDispatcher.h"
#include "game/persistence/prefs/NbPrefs.h"

static constexpr const char* starsKey = "NbQuestRewards_Stars";

// The key contains the category's name, so a renamed category no longer finds its stored choice.
static std::string ChoiceKey(NbQuestRewards::RewardCategory category) {
    return fmt::format("NbQuestRewards_SelectedRewardID_{}", engine::NameOf(category));
}

std::string NbQuestRewards::Reward::ToString() const {
    return fmt::format("ID: {}, Category: {}, Cost: {}", ID, engine::NameOf(Category), Cost);
}

void NbQuestRewards::Reward::Describe(engine::Fields& f) {
    f("ID", ID)("Category", Category)("Cost", Cost)("TexturePath", TexturePath);
}

void NbQuestRewards::Load() {
    const auto json = engine::Assets::TryRead("resources/NbQuestRewards.json");
    if (!json) return;
    Rewards = engine::FromJson<std::vector<Reward>>(*json);
    RewardActivators.clear();
    MainThreadDispatcher::Enqueue([] {
        using enum RewardCategory;
        // Skips ids beyond the end, which can remain from a longer list.
        for (const RewardCategory category : {background, tileset, CardFace, CardBack})
            if (const int id = GetSelectedRewardID(category); id >= 0 && id < std::ssize(Rewards))
                Activate(Rewards[id]);
    });
}

int NbQuestRewards::GetStars() { return NbPrefs::GetInt(starsKey); }

void NbQuestRewards::SetStars(int stars) {
    // Runs before the new number is stored, because IsAffordable reads the old one. From 3 to 6
    // stars, an item for 5 is announced, but one for 3 isn't. Handlers still see the old number in
    // GetStars().
    for (const Reward& reward : Rewards) {
        if (reward.IsAffordable() || reward.Cost > stars) continue;
        engine::Log::Info("Unlocked reward {}", reward.ToString());
        onUnlocked(reward);
    }
    NbPrefs::SetInt(starsKey, stars);
}

void NbQuestRewards::Award(const NbAchievement& achievement) {
    const std::string granted = "NbQuestRewards_Granted_" + achievement.ID;
    // Needed because onAward is raised repeatedly for the same achievement.
    if (NbPrefs::GetBool(granted)) return;
    SetStars(GetStars() + starsPerAchievement);
    NbPrefs::SetBool(granted, true);
    engine::Log::Info("Added {} stars for {}", starsPerAchievement, achievement.CanonicalName);
}
// Subscribes during static initialization. onAward is defined in a header included above, so it is
// initialized first.
static const engine::PermanentSubscription achievementsGiveStars(AchievementManager::onAward, &NbQuestRewards::Award);

void NbQuestRewards::Activate(const Reward& reward) {
    const auto activator = RewardActivators.find(reward.ID);
    // Without an activator the choice isn't stored either, and the earlier one remains.
    if (activator == RewardActivators.end())
        return engine::Log::Error(
            "No activator for reward {}. Add one in the game's NbGameManager void start() override!",
            reward.ToString());
    engine::Log::Info("Activating reward {}", reward.ToString());
    // Stored first, so the activator can already read the new choice.
    SetSelectedRewardID(reward.Category, reward.ID);
    activator->second();
}

void NbQuestRewards::SetSelectedRewardID(RewardCategory category, int id) { NbPrefs::SetInt(ChoiceKey(category), id); }

int NbQuestRewards::GetSelectedRewardID(RewardCategory category) {
    const auto free =
        std::ranges::find_if(Rewards, [&](const Reward& each) { return each.Category == category && each.Cost == 0; });
    // The index can serve as the id because an item's id is its position in the list.
    return NbPrefs::GetInt(ChoiceKey(category), free == Rewards.end() ? 0 : static_cast<int>(free - Rewards.begin()));
}
