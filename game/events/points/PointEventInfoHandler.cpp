/*
 * Gives screens the running point event together with its rewards, the player's progress and the
 * pictures of its theme. `Active` is the way in: it joins the event with its reward track and
 * keeps the rewards that can be given. The other methods rely on the `info` and `rewards` it has
 * filled in, but ask the player's record for points and claims at each call, so these stay
 * current.
 */
#include "game/events/points/PointEventInfoHandler.h"

#include "engine/core/Json.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

#include <ranges>

std::optional<PointEventInfoHandler> PointEventInfoHandler::Active() {
    if (!UserData::FinishedLoading()) return std::nullopt;
    PointEventInfoHandler event;
    event.info = PointEventInfos::Current().GetActiveEvent(NbGameManager::GetUtcNowTicks());
    const auto* track = event.info != nullptr ? PointEventRewardCatalog::Of(event.info->eventId) : nullptr;
    // An event without a reward track counts as no event.
    if (track == nullptr) return std::nullopt;
    // Copies the reward, because the player's arena is written into it and the catalog must stay
    // unchanged.
    for (PointEventRewardInfo reward : track->rewards) {
        reward.rewardArena = UserData::Instance()->Arena();
        if (reward.uniqueID >= 0 && RewardKind::CanGive(reward)) event.rewards.push_back(std::move(reward));
    }
    return event;
}

// ---------------------------------------------------------------- the track

int PointEventInfoHandler::Points() const { return UserData::Instance()->GetEventPoints(info->ProgressKey()); }

// Relies on rewards sorted by points. With rewards at 100, 200 and 300, a player with 250 points
// gets index 1. Below 100 points, or without rewards, the result is -1.
int PointEventInfoHandler::HighestRewardIndex() const {
    int index = static_cast<int>(rewards.size()) - 1;
    while (index >= 0 && rewards[index].points > Points()) --index;
    return index;
}

const PointEventRewardInfo* PointEventInfoHandler::NextReward() const {
    // An index of -1 becomes 0, so a player below the first threshold is shown the first reward.
    // After the last reward, there is no next one.
    const int next = HighestRewardIndex() + 1;
    return next < std::ssize(rewards) ? &rewards[next] : nullptr;
}

// The claim depends on the event's name and the reward's id, so changing either in the data
// detaches the reward from its claim.
bool PointEventInfoHandler::IsClaimed(const PointEventRewardInfo& reward) const {
    return UserData::Instance()->HasReceivedPointEventReward(info->eventName, reward.uniqueID);
}

int PointEventInfoHandler::WaitingRewards() const {
    return static_cast<int>(std::ranges::count_if(rewards, [this](const auto& reward) { return IsWaiting(reward); }));
}

bool PointEventInfoHandler::RequestReward(int uniqueId) const {
    // If two rewards had the same id, the later one would count. An unknown id returns false.
    for (const PointEventRewardInfo& reward : rewards | std::views::reverse)
        if (reward.uniqueID == uniqueId)
            return IsWaiting(reward) &&
                   UserData::Instance()->RequestPointEventReward(info->eventName, reward, reward.points);
    return false;
}

int PointEventInfoHandler::LastPoints() const { return NbPrefs::GetInt("last" + info->eventName + "points"); }

// Has to build the same key as `LastPoints`. For an event named "Fair", it is "lastFairpoints".
void PointEventInfoHandler::SetLastPoints(int points) const {
    NbPrefs::SetInt("last" + info->eventName + "points", points);
}

// ---------------------------------------------------------------- what screens show

LocText PointEventInfoHandler::RewardSummary() const {
    // Chests are counted as they are in this arena, not in the player's.
    constexpr int typicalArena = 6;
    int legendaries = 0, emotes = 0;
    for (const PointEventRewardInfo& reward : rewards) {
        emotes += reward.Is("Emote");
        // The last entry of a chest's `cards` is counted as the legendaries, so the order of these
        // entries matters.
        if (reward.Is("Chest"))
            legendaries += Chests::GetChestInfo(Chests::ParseChestType(reward.rewardId).value(), typicalArena)
                               ->cards.back()
                               .guaranteed;
    }
    // Without guaranteed legendaries, the general text is used, even if there are emotes.
    if (legendaries < 1) return "PointEventRewards";
    if (emotes < 1) return {"PointEventRewards2", {std::to_string(legendaries)}};
    return {"PointEventRewards3", {std::to_string(legendaries), std::to_string(emotes)}};
}

engine::Picture PointEventInfoHandler::Art(const char* what, const char* asset) const {
    const std::string name = fmt::format("{}_{}", asset, info->eventGraphicIndex);
    engine::Picture picture = AssetManager::LoadSprite(BundleType::PointEvent, name);
    // A missing picture is only logged, and the caller gets the empty one.
    if (picture.IsEmpty()) engine::Log::Error("No event {} sprite found with name {}", what, name);
    return picture;
}

engine::IconSheet PointEventInfoHandler::TextIcons() const {
    // Icon 0 is the event's own icon. It is there even without a sheet, but a sheet with an entry
    // 0 replaces it.
    engine::IconSheet icons = {{0, IconSprite()}};
    const auto sheet = AssetManager::LoadTextAsset(BundleType::PointEvent,
                                                   fmt::format("EventSpriteAsset_{}", info->eventGraphicIndex));
    if (!sheet) return icons;
    for (const auto& [number, asset] : engine::FromJson<std::map<int, std::string>>(*sheet))
        icons[number] = AssetManager::LoadSprite(BundleType::PointEvent, asset);
    return icons;
}

// For the part "Popup" and theme 3, looks for a template named "Popup_3". If its text is empty,
// the usual layout is used.
std::string PointEventInfoHandler::LayoutOf(const char* part, const char* usual) const {
    const std::string own =
        AssetManager::LoadTemplate(BundleType::PointEvent, fmt::format("{}_{}", part, info->eventGraphicIndex))
            .ToText();
    return own.empty() ? usual : own;
}
