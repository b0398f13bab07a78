// The toast for an item that stars have unlocked, and a small sample collection for testers.

#include "game/achievements/NbAchievement.h"
#include "game/achievements/NbQuestRewards.h"
#include "game/core/testers/Option.h"
#include "game/core/texts/LocText.h"
#include "game/ui/notices/AchievementToastController.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void ToastUnlockedItem(const NbQuestRewards::Reward& item) {
    AchievementToastController::Send({"txtCollectionItemUnlocked", {std::string(engine::NameOf(item.Category))}});
}
// This object at namespace scope subscribes the toast during static initialization, so unlocked
// items are announced even if nobody opens the sample.
const engine::PermanentSubscription starsAreToasted(NbQuestRewards::onUnlocked, &ToastUnlockedItem);

/// Shows the sample collection. From then on, a tap on an achievement toast opens it again.
void ShowStarSample(const std::string& /*message*/) {
    using enum NbQuestRewards::RewardCategory;
    // Outside the main menu nothing changes, not even the subscription below.
    if (!StandardUIController::MainMenuActive()) return;
    // Removing the handler first keeps it subscribed once however often the sample is opened.
    // Without this, each opening would add another handler, and one tap would show several popups.
    AchievementToastController::onClicked.Unsubscribe(&ShowStarSample);
    AchievementToastController::onClicked.Subscribe(&ShowStarSample);
    NbQuestRewards::Load();
    // Rewards that are already in the list are kept and shown. The three samples only fill an
    // empty list.
    if (NbQuestRewards::Rewards.empty())
        NbQuestRewards::Rewards = {
            {0, background, 0, "Icons/home"}, {1, tileset, 3, "Icons/tower"}, {2, CardBack, 6, "Icons/cards"}};
    // The title is built once, so it keeps the star count from the moment of opening.
    PopupContent popup{.title = LocText::Final(fmt::format("{} stars", NbQuestRewards::GetStars())),
                       .okText = LocText::Final("Achieve"),
                       .cancelText = LocText::Final("Close")};
    for (const NbQuestRewards::Reward& item : NbQuestRewards::Rewards) {
        NbQuestRewards::RewardActivators[item.ID] = [] {}; // the sample's items change nothing
        popup.messages.push_back(
            {LocText::Final(item.ToString()), engine::Picture(item.IsAffordable() ? item.TexturePath : "Icons/lock")});
    }
    popup.onOk = [] {
        // The count is read at the tap, not at the opening: with 4 stars the ID is "sample4".
        NbQuestRewards::Award({.CanonicalName = "Sample", .ID = fmt::format("sample{}", NbQuestRewards::GetStars())});
    };
    StandardUIController::ShowGenericPopup(std::move(popup));
}

const testers::Action starSampleAction{"Quests",
                                       "StarRewards",
                                       [] { ShowStarSample({}); },
                                       {.needs = &StandardUIController::MainMenuActive, .closes = true}};

} // namespace
