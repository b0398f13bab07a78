/*
 * Turns rows of the quest catalog into `Quest` values and sorts quests by category for the code
 * that gives, locks and counts them. `From` converts the row's names to enumeration values and
 * joins its parallel lists by index, and each reward passes through `QuestReward::Of`, which
 * parses the candidates and usually draws one at once. An exception anywhere in that conversion
 * drops the one row with a warning, so the rest of the catalog stays usable.
 */
#include "game/quests/Quest.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/pools/CardPools.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/utilities/Lists.h"
#include "game/quests/QuestCatalog.h"

#include <charconv>
#include <sstream>

namespace {

// An empty text gives an empty list. "1__3" gives "1", "" and "3", and an underscore at the end
// adds no further part.
std::vector<std::string> SplitAtUnderscores(const std::string& text) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, '_');) parts.push_back(part);
    return parts;
}

// The number must fill the whole text: "12" and "-5" are accepted, but "", "12a", " 12" and values
// too large for an int give nothing.
std::optional<int> WholeNumberIn(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// Throws if the enumeration has no such name.
template <class E> E Named(const std::string& name) {
    // The result of parsing isn't trusted by itself: a value without a name counts as unknown.
    // `Quest::From` catches the exception.
    const auto value = static_cast<E>(engine::Enumeration::Of<E>().Parse(name));
    if (engine::NameOf(value).empty()) throw std::invalid_argument(name + " is an unknown name");
    return value;
}

// The lists of a row may differ in length, so a missing entry reads as empty text.
std::string TextAt(const std::vector<std::string>& list, std::size_t index) {
    return index < list.size() ? list[index] : std::string();
}

} // namespace

QuestReward QuestReward::Of(Type type, int quantity, const std::string& candidates, const std::string& display) {
    QuestReward reward{type, quantity};
    // Parts that aren't whole numbers are skipped, so "4_x_7" leaves the candidates 4 and 7.
    for (const std::string& part : SplitAtUnderscores(candidates))
        if (const auto number = WholeNumberIn(part)) reward.specialRewardIndex.push_back(*number);
    if (type == Type::Cards) reward.rolledRewardIndex = -1; // drawn when the reward is paid: tiles only show the rarity
    else reward.RollReward();
    // One space for each digit of the amount, up to four: 5 gets one, 42 two, 150 three and 2000
    // four. Cards get two whatever their quantity.
    const int spaces = type == Type::Cards ? 2 : quantity > 999 ? 4 : quantity > 99 ? 3 : quantity < 10 ? 1 : 2;
    reward.rewardDisplay = std::string(spaces, ' ') + display;
    return reward;
}

// Draws from the candidates themselves, except for `Cards`, whose candidates are rarity codes that
// must first be turned into card ids. Calling it again draws anew.
void QuestReward::RollReward() {
    std::vector<int> candidates = specialRewardIndex;
    if (rewardType == Type::Cards) {
        // The codes must go before the ids are added, or code 2 could be drawn as if it were the
        // card with id 2.
        candidates.clear();
        for (const int code : specialRewardIndex) {
            const char* rarity = code == 1 ? "rare" : code == 2 ? "epic" : code == 3 ? "legendary" : "common";
            for (const PlayerInfoStatic* card : CardPools::GetCardsFromPoolByRarity(
                     CardPools::GetPool("BasicCardPool"), rarity, 1, {.allowDuplicates = true}))
                candidates.push_back(card->id);
        }
    }
    if (!candidates.empty()) rolledRewardIndex = Lists::RandomElement(candidates);
    else if (IsCard()) rolledRewardIndex = -1; // no card; 0 is the id of a card
}

void QuestReward::Describe(engine::Fields& f) {
    f("rewardType", rewardType)("rewardQuantity", rewardQuantity)("specialRewardIndex", specialRewardIndex);
    f("rolledRewardIndex", rolledRewardIndex)("rewardDisplay", rewardDisplay);
}

// The handler belongs to the whole function, so it also covers the initializers below, where
// `Named` throws for an unknown type, category or expiry.
std::optional<Quest> Quest::From(const JSONQuest& json) try {
    Quest quest{.trackingID = json.ID,
                .questSet = json.Set,
                .questType = Named<QuestType>(json.qType),
                .questCategory = Named<QuestCategory>(json.qCategory),
                .questExpire = Named<QuestExpire>(json.qExpire),
                .questTarget = json.qTarget,
                .questDescription = json.qDescription,
                .allowAddMidseason = json.allowAddMidseason,
                .newUsersOnly = json.newUsersOnly,
                .resetOnGameEnd = json.gameEndReset,
                .resetOnPVPGameLoss = json.pvpGameLossReset,
                .resetOnCoopGameLoss = json.coopGameLossReset,
                .resetOnEventGameLoss = json.eventGameLossReset,
                .resetOnSeasonEnd = json.seasonEndReset,
                .rerollOnComplete = json.rerollOnComplete,
                .lockDuration = json.lockDuration,
                .hideDuration = json.hideDuration,
                .isPlaceholder = json.isPlaceholder,
                .assignedByPlaceholder = json.assignedByPlaceholder,
                .replacedByID = json.replacedByID,
                .replacedByIDPayer = json.replacedByIDPayer,
                .removeForPayers = json.removeForPayers};
    // Uses only indexes that both lists have. A quantity of 0 skips its index before the type is
    // parsed, so an unknown type there doesn't reject the row. Quantities {0, 5} give one reward,
    // with the type, candidates and display text at index 1.
    for (std::size_t i = 0; i < std::min(json.rType.size(), json.rQuantity.size()); ++i)
        if (json.rQuantity[i] != 0)
            quest.questRewards.push_back(QuestReward::Of(Named<QuestReward::Type>(json.rType[i]), json.rQuantity[i],
                                                         TextAt(json.rSpecial, i), TextAt(json.rDisplay, i)));
    // A variant without a name is left out, while a missing `sID2` only leaves its text id empty.
    for (std::size_t i = 0; i < json.sID.size(); ++i)
        if (!TextAt(json.sName, i).empty())
            quest.questSpecifics.push_back({json.sID[i], TextAt(json.sID2, i), json.sName[i]});
    return quest;
} catch (const std::exception& error) {
    engine::Log::Warning("Quest {} is left out: {}", json.ID, error.what());
    return {};
}

// Replaces the present variants. Ids and names are paired by position before bad pairs are
// dropped, so "7_x_9" with "A_B_C" gives 7 with A and 9 with C.
void Quest::AddSpecifics(const std::string& ids, const std::string& names) {
    questSpecifics.clear();
    const std::vector<std::string> idList = SplitAtUnderscores(ids), nameList = SplitAtUnderscores(names);
    for (std::size_t i = 0; i < idList.size(); ++i)
        if (const auto id = WholeNumberIn(idList[i]); id && !TextAt(nameList, i).empty())
            questSpecifics.push_back({*id, {}, nameList[i]});
}

bool Quest::CanAdd() const {
    return !assignedByPlaceholder && !(newUsersOnly && StandardUIConditions::HasClaimedAnyQuest());
}

bool Quest::IsDaily() const {
    using enum QuestCategory;
    return questCategory == Ad || questCategory == Daily || questCategory == Bonus;
}

bool Quest::IsWeekly() const {
    using enum QuestCategory;
    return questCategory == Weekly || questCategory == Special || questCategory == WeeklyBonus;
}

// Depends on the order of the enumeration: the four weeks and their four bonuses must stay next to
// each other.
bool Quest::IsSeasonBased() const {
    return questCategory >= QuestCategory::WeekOne && questCategory <= QuestCategory::WeekFourBonus;
}

// Bonus quests fall under the default, so collecting a bonus doesn't count towards another one.
// The ad quest counts as a daily quest.
std::optional<QuestType> Quest::CountsTowards() const {
    if (isPlaceholder) return {};
    switch (questCategory) {
    case QuestCategory::Ad:
    case QuestCategory::Daily: return QuestType::ClearDaily;
    case QuestCategory::Weekly: return QuestType::ClearWeekly;
    case QuestCategory::WeekOne: return QuestType::ClearWeekOne;
    case QuestCategory::WeekTwo: return QuestType::ClearWeekTwo;
    case QuestCategory::WeekThree: return QuestType::ClearWeekThree;
    case QuestCategory::WeekFour: return QuestType::ClearWeekFour;
    case QuestCategory::Main: return QuestType::ClearMain;
    default: return {};
    }
}

void Quest::SpecificEntry::Describe(engine::Fields& f) {
    f("entryID", entryID)("entryStringID", entryStringID)("entryName", entryName);
}

void Quest::Describe(engine::Fields& f) {
    f("trackingID", trackingID)("questSet", questSet)("questType", questType)("questCategory", questCategory);
    f("questExpire", questExpire)("questRewards", questRewards)("questTarget", questTarget);
    f("questDescription", questDescription)("allowAddMidseason", allowAddMidseason)("newUsersOnly", newUsersOnly);
    f("resetOnGameEnd", resetOnGameEnd)("resetOnPVPGameLoss", resetOnPVPGameLoss);
    f("resetOnCoopGameLoss", resetOnCoopGameLoss)("resetOnEventGameLoss", resetOnEventGameLoss);
    f("resetOnSeasonEnd", resetOnSeasonEnd)("rerollOnComplete", rerollOnComplete)("lockDuration", lockDuration);
    f("hideDuration", hideDuration)("isPlaceholder", isPlaceholder)("assignedByPlaceholder", assignedByPlaceholder);
    f("replacedByID", replacedByID)("replacedByIDPayer", replacedByIDPayer)("removeForPayers", removeForPayers);
    f("questSpecifics", questSpecifics);
}
