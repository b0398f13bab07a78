/*
 * Runs a quest that the player has been given, from its start to its rewards. `Begin` copies an
 * entry, sets its timers and picks one of its variants, and `Refresh` puts another quest into the
 * same place. Actions arrive in `Count`, which filters them through `Matches` and passes them on
 * to `SetProgress`, where reaching the target is reported once. `SettleGoods` and `Hearts` divide
 * the rewards between them, and the text methods build what the player reads.
 */
#include "game/quests/ActiveQuest.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/time/Calendar.h"
#include "game/core/utilities/NbRandom.h"
#include "game/core/utilities/Saturating.h"
#include "game/goods/Goods.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/seasons/SeasonManager.h"
#include "game/quests/QuestCatalog.h"
#include "game/quests/QuestManager.h"
#include "game/quests/QuestReports.h"
#include "game/stats/QuestActions.h"

namespace {

// Replaces `word` only where no letter, digit or "_" touches it, so "NUM" changes in "Win NUM
// games" but not in "NUMBER".
void ReplaceWholeWord(std::string& text, std::string_view word, const std::string& by) {
    const auto isLetterAt = [&](std::size_t at) {
        return at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '_');
    };
    for (std::size_t at = 0; (at = text.find(word, at)) != std::string::npos;) {
        const bool isWhole = !(at > 0 && isLetterAt(at - 1)) && !isLetterAt(at + word.size());
        if (isWhole) text.replace(at, word.size(), by);
        // Continues after the inserted text, so a replacement that contains the word isn't
        // replaced again.
        at += isWhole ? by.size() : word.size();
    }
}

// The order of the checks matters: a main quest gets 0 even if it is based on a season, and a
// weekly quest based on a season lasts until the season ends. Quests that aren't weekly get the
// daily duration.
double SecondsToExpiry(const Quest& quest) {
    if (quest.questCategory == QuestCategory::Main) return 0;
    if (quest.IsSeasonBased()) return Calendar::SecondsUntil({SeasonManager::GetSeasonEndTimeTicks()});
    const QuestManagerData* settings = QuestManagerData::Current();
    if (settings == nullptr) return 0;
    return quest.IsWeekly() ? settings->weeklyQuestDuration : settings->dailyQuestDuration;
}

// Returns whether the value was added, which is how `Matches` lets each subject count once.
template <class T> bool AddIfNew(std::vector<T>& list, const T& value) {
    if (std::ranges::count(list, value) > 0) return false;
    list.push_back(value);
    return true;
}

} // namespace

ActiveQuest ActiveQuest::Begin(const Quest& entry, int questID) {
    ActiveQuest quest{entry, questID};
    quest.questTime = QuestTime::Of(SecondsToExpiry(entry));
    quest.LockUntilItsWeek();
    quest.hideTime = QuestTime::Of(entry.hideDuration);
    quest.ChooseSpecific();
    // Reported last, so the event sees the quest with its timers and its chosen variant.
    Report::QuestEvent("begin", quest);
    return quest;
}

void ActiveQuest::LockUntilItsWeek() {
    // `SecondsUntil` is negative for a time in the past, so the sign is turned. With a lock of
    // 604800 seconds, two days into the season leave 604800 - 172800 = 432000. Once the lock has
    // run out, the result stays at 0.
    const double sinceSeasonStart = -Calendar::SecondsUntil({SeasonManager::GetSeasonStartTimeTicks()});
    lockedTime = QuestTime::Of(lockDuration > 0 ? std::max(lockDuration - sinceSeasonStart, 0.0) : 0);
}

void ActiveQuest::Refresh(Quest newQuest) {
    // This must come before the assignment, so that the event describes the quest that is being
    // replaced.
    Report::QuestEvent("refresh", *this);
    // The quest keeps its place in a chain.
    newQuest.isPlaceholder = isPlaceholder;
    newQuest.assignedByPlaceholder = assignedByPlaceholder;
    newQuest.replacedByID = replacedByID;
    newQuest.replacedByIDPayer = replacedByIDPayer;
    newQuest.removeForPayers = removeForPayers;
    // Assigns only the `Quest` part. What `ActiveQuest` adds, such as `questID`, stays unless it
    // is reset below.
    static_cast<Quest&>(*this) = std::move(newQuest);
    questProgress = 0;
    complete = redeemed = false;
    hasRefreshed = true;
    exclusiveIDs.clear();
    exclusiveStrings.clear();
    // The new description still has its placeholders, so this must follow the assignment.
    ChooseSpecific();
}

// Picks a variant at random, or -1 if the quest has none, and writes the target and the variant's
// name into the description for good. "NUM" comes first, so a variant's name that contains it
// stays as it is.
void ActiveQuest::ChooseSpecific() {
    specificIndex = questSpecifics.empty() ? -1 : NbRandom::Next(static_cast<int>(questSpecifics.size()));
    ReplaceWholeWord(questDescription, "NUM", GroupedText(questTarget));
    if (Specific() != nullptr) ReplaceWholeWord(questDescription, "REPLACE", Specific()->entryName);
}

const Quest::SpecificEntry* ActiveQuest::Specific() const {
    // The index is described together with the quest, so it may come from stored data. The check
    // also covers an index that no longer fits the list.
    return specificIndex >= 0 && specificIndex < std::ssize(questSpecifics) ? &questSpecifics[specificIndex] : nullptr;
}

// ---------------------------------------------------------------- progress

bool ActiveQuest::Matches(const QuestAction& action) {
    const int* id = std::get_if<int>(&action.subject);
    switch (action.form) {
    // A plain action names no subject, so it can't count for a quest that asks for a certain one.
    case QuestAction::Form::Plain: return specificIndex < 0;
    case QuestAction::Form::Specific:
        if (Specific() == nullptr) return false;
        return id ? Specific()->entryID == *id : Specific()->entryStringID == std::get<std::string>(action.subject);
    case QuestAction::Form::Exclusive:
        return id ? AddIfNew(exclusiveIDs, *id) : AddIfNew(exclusiveStrings, std::get<std::string>(action.subject));
    default: return true;
    }
}

bool ActiveQuest::Count(const QuestAction& action) {
    // The type is compared first, so actions of other types never reach the lists that `Matches`
    // changes.
    if (questType != action.type || !Matches(action) || IsLocked() || IsHidden()) return false;
    // A milestone carries the total reached so far and replaces the progress. Other forms add to
    // it.
    if (action.form == QuestAction::Form::Milestone) SetProgress(action.value);
    else Progress(action.value);
    // A threshold must be reached by a single action. With a target of 5, a 3 falls back to 0, so
    // another 3 doesn't complete the quest, but a 6 does.
    if (action.form == QuestAction::Form::Threshold && !complete) questProgress = 0;
    return true;
}

// The sum stops at the limit of `int` instead of overflowing.
void ActiveQuest::Progress(int value) { SetProgress(SaturatingSum(questProgress, value)); }

void ActiveQuest::SetProgress(int value) {
    questProgress = value;
    // `std::exchange` returns the old value, so the report and the event happen only when the
    // quest first becomes complete. Below the target it isn't evaluated, and `complete` stays
    // unchanged.
    if (questProgress < questTarget || std::exchange(complete, true)) return;
    Report::QuestEvent("complete", *this);
    QuestManager::onQuestCompleted();
}

// Completes the quest silently: unlike `SetProgress`, it neither reports nor raises
// `onQuestCompleted`.
void ActiveQuest::AutoFinish() {
    complete = true;
    questProgress = questTarget;
}

bool ActiveQuest::IsFinishedForGood() {
    return (questExpire == QuestExpire::OnComplete && complete) || (questExpire == QuestExpire::OnRedeem && redeemed) ||
           (removeForPayers && StandardUIConditions::IsPayer() && IsHidden());
}

// ---------------------------------------------------------------- rewards and texts

std::optional<Goods> ActiveQuest::SettleGoods() {
    constexpr int maxRedraws = 4;
    Goods goods;
    for (QuestReward& reward : questRewards) {
        if (reward.rewardType == QuestReward::Type::Gold) goods.push_back(RewardLine::Coins(reward.rewardQuantity));
        if (reward.rewardType == QuestReward::Type::Gems) goods.push_back(RewardLine::Gems(reward.rewardQuantity));
        if (!reward.IsCard()) continue;
        // Looks the card up anew each time, because `RollReward` may change the index.
        const auto card = [&] { return Inventory::Instance()->GetPlayerInfoStatic(reward.rolledRewardIndex); };
        // Rolls again, up to four times, while the card is unknown or belongs to a later arena
        // than the player's. If the last roll is still from a later arena, it is kept.
        for (int left = maxRedraws; left > 0 && (!card() || card()->Arena() > UserData::Instance()->Arena()); --left)
            reward.RollReward();
        // An unknown card voids the whole result, including coins and gems already listed, so the
        // caller gets either all goods or none.
        if (card() == nullptr) return {};
        goods.push_back(RewardLine::Card(reward.rolledRewardIndex, reward.rewardQuantity));
    }
    return goods;
}

int ActiveQuest::Hearts() const {
    int hearts = 0;
    for (const QuestReward& reward : questRewards)
        if (reward.rewardType == QuestReward::Type::Hearts) hearts = SaturatingSum(hearts, reward.rewardQuantity);
    return hearts;
}

std::string ActiveQuest::GetDescription() const {
    const std::string tag = fmt::format("Quest{}", trackingID);
    if (!LocalizationManager::HasText(tag, XMLDatabase::Quests)) {
        engine::Log::Warning("Missing localization for {}", tag);
        // The stored description already contains its number and variant from `ChooseSpecific`. If
        // it is empty, quest 12 with a target of 5 reads "Quest 12: 5".
        return questDescription.empty() ? fmt::format("Quest {}: {}", trackingID, questTarget) : questDescription;
    }
    // Here the variant's name serves as a tag, so the player sees it translated.
    const std::string variant =
        Specific() ? LocalizationManager::GetTextWithTag(Specific()->entryName, {}, XMLDatabase::Quests) : "";
    return LocalizationManager::GetTextWithTag(tag, {GroupedText(questTarget), variant}, XMLDatabase::Quests);
}

// Puts two rewards on the first line and the rest on the second, with two spaces between
// neighbours.
std::string ActiveQuest::GetRewardString() const {
    std::string text;
    for (std::size_t i = 0; i < questRewards.size(); ++i)
        text += fmt::format("{}{}{}",
                            i == 0   ? ""
                            : i == 2 ? "\n"
                                     : "  ",
                            questRewards[i].rewardQuantity, questRewards[i].rewardDisplay);
    return text;
}

void ActiveQuest::Describe(engine::Fields& f) {
    Quest::Describe(f);
    f("questID", questID)("questProgress", questProgress)("complete", complete)("redeemed", redeemed);
    f("hasRefreshed", hasRefreshed)("specificIndex", specificIndex);
    f("questTime", questTime)("lockedTime", lockedTime)("hideTime", hideTime);
    f("exclusiveIDs", exclusiveIDs)("exclusiveStrings", exclusiveStrings);
}
