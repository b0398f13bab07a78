/*
 * Builds the analytics events about quests and sends them. `QuestStat` fills in what they share
 * and reuses general fields for it: the quest's tracking ID travels in `currentLevel` and the
 * player's arena in `price`.
 */
#include "game/quests/QuestReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/inventory/CardGrants.h"
#include "game/goods/Goods.h"
#include "game/persistence/record/UserData.h"
#include "game/quests/Quest.h"

static PlayerStat QuestStat(const char* counter, const char* type, std::string gameMode = {}, int trackingID = 0) {
    PlayerStat stat;
    stat.counter = counter;
    stat.type = type;
    stat.gameMode = std::move(gameMode);
    stat.currentLevel = trackingID;
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    return stat;
}

void Report::QuestEvent(const char* what, const Quest& quest) {
    // The name of the type comes first, then that of the category, then a fixed 0.
    const std::string kind =
        fmt::format("{}_{}_0", engine::NameOf(quest.questType), engine::NameOf(quest.questCategory));
    QuestStat("quest", what, kind, quest.trackingID).SendEvent(StatConsts::achievement);
}

void Report::QuestsOfSeasonExpired(int count) {
    QuestStat("quest", "expire_all", std::to_string(count)).SendEvent(StatConsts::achievement);
}

void Report::QuestRedeemed(const Quest& quest, const Goods& goods, int hearts) {
    // For example, 50 coins, 5 gems and 2 hearts give "50_5_0_0_2". The hearts are passed
    // separately, as `QuestManager::RedeemQuest` returns the goods without them.
    PlayerStat stat = QuestStat("currency_grant", "finish_quest",
                                fmt::format("{}_{}_0_0_{}", goods.Coins(), goods.Gems(), hearts), quest.trackingID);
    std::vector<std::pair<int, int>> cards;
    // Only cards go into `endState`, each as a pair of ID and amount.
    for (const RewardLine& line : goods)
        if (line.Is("Card")) cards.emplace_back(line.Id(), line.amount);
    stat.endState = CardGrants::GetEndStateCardString(cards);
    stat.SendEvent(StatConsts::search);
}

void Report::QuestsOpened() { QuestStat("menu", "quests").SendEvent(StatConsts::tutorialComplete); }
