/*
 * Gives access to the quest settings and the quest rows, and checks the content before players
 * meet it. `Audit` converts each row with `Quest::From`, as the game does, and tests the quests
 * one by one. It then builds the pool of each arena and tests what only shows in combination, such
 * as duplicates, missing sets, broken chains and bonus targets that are too high.
 */
#include "game/quests/QuestCatalog.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/quests/QuestPool.h"

static Catalog<QuestManagerData> questSettings("data/questManager", &AssetManager::LoadQuestManagerData);
static Catalog<QuestCatalog> questCatalog("data/quests", &AssetManager::LoadQuestData);

// The settings may be absent, so callers must handle nullptr. The quests have no such fallback.
const QuestManagerData* QuestManagerData::Current() { return questSettings.Exists() ? &questSettings.Get() : nullptr; }
const QuestCatalog& QuestCatalog::Current() { return questCatalog.Get(); }

void QuestManagerData::Describe(engine::Fields& f) {
    f("dailyQuestCap", dailyQuestCap)("dailyQuestGrant", dailyQuestGrant)("dailyQuestDuration", dailyQuestDuration);
    f("weeklyQuestCap", weeklyQuestCap)("weeklyQuestGrant", weeklyQuestGrant);
    f("weeklyQuestDuration", weeklyQuestDuration)("extendedDuration", extendedDuration);
    f("specialQuestCap", specialQuestCap)("specialQuestGrant", specialQuestGrant)("replaceAdQuest", replaceAdQuest);
    f("ftueDailyQuestSets", ftueDailyQuestSets)("useDailyQuestSets", useDailyQuestSets);
    f("ftueWeeklyQuestSets", ftueWeeklyQuestSets)("useWeeklyQuestSets", useWeeklyQuestSets);
    f("disableWeeklyQuests", disableWeeklyQuests)("useSeasonQuests", useSeasonQuests);
    f("midseasonInsertIndex", midseasonInsertIndex);
}

// `QuestManager::NewQuest` starts the countdowns to the next day and week with these durations,
// and they are what holds back the next grant.
void QuestManagerData::Check(CatalogCheck& check) const {
    check.That(dailyQuestDuration > 0 && weeklyQuestDuration > 0, "the duration of daily or weekly quests is 0");
}

void JSONQuest::Describe(engine::Fields& f) {
    f("ID", ID)("Set", Set)("qType", qType)("qCategory", qCategory)("qExpire", qExpire)("qTarget", qTarget);
    f("qDescription", qDescription)("newUsersOnly", newUsersOnly)("allowAddMidseason", allowAddMidseason);
    f("gameEndReset", gameEndReset)("pvpGameLossReset", pvpGameLossReset)("coopGameLossReset", coopGameLossReset);
    f("eventGameLossReset", eventGameLossReset)("seasonEndReset", seasonEndReset);
    f("minArena", minArena)("maxArena", maxArena);
    f("rType", rType)("rQuantity", rQuantity)("rDisplay", rDisplay)("rSpecial", rSpecial);
    f("sID", sID)("sID2", sID2)("sName", sName)("rerollOnComplete", rerollOnComplete);
    f("lockDuration", lockDuration)("hideDuration", hideDuration)("isPlaceholder", isPlaceholder);
    f("assignedByPlaceholder", assignedByPlaceholder)("replacedByID", replacedByID);
    f("replacedByIDPayer", replacedByIDPayer)("removeForPayers", removeForPayers);
}

void QuestCatalog::Describe(engine::Fields& f) { f("quests", quests); }
void QuestCatalog::Check(CatalogCheck& check) const { check.That(!quests.empty(), "there are no quests"); }

// ---------------------------------------------------------------- checks of the shipped quests

namespace {

bool IsAmong(QuestType type, std::initializer_list<QuestType> types) { return std::ranges::count(types, type) > 0; }

/// Returns whether the quest can be completed without money, accounts, other people, chests or luck with cards.
bool EverybodyCanFulfil(const Quest& quest) {
    using enum QuestType;
    // The player may get any one of the variants, so each of them has to be a starter card. A
    // quest without variants passes.
    if (IsAmong(quest.questType, {UseSpecificTower, EarnSpecificMVP, BuildSpecificMaxTower, SpecificTowerWin}))
        return std::ranges::all_of(quest.questSpecifics, [](const Quest::SpecificEntry& card) {
            // An id that the inventory doesn't know counts as a card that players can't have.
            const PlayerInfoStatic* known = Inventory::Instance()->GetPlayerInfoStatic(card.entryID);
            return known != nullptr && known->starter;
        });
    return !IsAmong(quest.questType,
                    {UnlockChest,       UnlockSpecificChest,    Purchase,        SpecificPurchase,  SignIn,
                     PlayWFriends,      InviteFriend,           JoinDiscord,     JoinReddit,        JoinTiktok,
                     JoinWhatsapp,      DraftSpecificTower,     EvensTowerQuest, NovaTowerQuest,    MachineTowerQuest,
                     ForgeTowerQuest,   RandomSproutTowerQuest, NukeTowerQuest,  HarvestTowerQuest, CometTowerQuest,
                     StackerTowerQuest, MotorTowerQuest});
}

// Tests what can be judged from one quest alone, without an arena. Each failed check adds its own
// message, so one quest can be reported several times.
void AuditQuest(const Quest& quest, CatalogCheck& check) {
    const int id = quest.trackingID;
    // The text of a quest is found by its id, as in "Quest12", and that of a variant by its name.
    const auto hasText = [](const std::string& tag) { return LocalizationManager::HasText(tag, XMLDatabase::Quests); };
    check.That(hasText(fmt::format("Quest{}", id)), "quest {} has no text", id);
    for (const Quest::SpecificEntry& specific : quest.questSpecifics)
        check.That(hasText(specific.entryName), "quest {}: {} has no text", id, specific.entryName);
    check.That(!quest.questRewards.empty() && quest.questTarget > 0, "quest {} has no reward or no target", id);
    check.That(EverybodyCanFulfil(quest), "not every player can complete quest {}", id);
    check.That(quest.questCategory != QuestCategory::Main || quest.questExpire != QuestExpire::Duration,
               "quest {} would expire at once", id);
    // A quest that is completed too early looks like damaged data, and the game locks the weeks again.
    const int week = static_cast<int>(quest.questCategory) - static_cast<int>(QuestCategory::WeekOne);
    // The remainder gives a week and its bonus the same number: `WeekThree` is 2 and
    // `WeekThreeBonus` is 6, and both must stay locked for 2 * 7 * 86400 = 1209600 seconds. For
    // quests outside the season the number means nothing, so it isn't used.
    if (quest.IsSeasonBased())
        check.That(quest.lockDuration >= week % 4 * 7 * 86400, "quest {} opens before its week", id);
}

// Tests the quests that a player in this arena can get, since an arena's limits may remove a quest
// that others rely on.
void AuditArena(const QuestPool& pool, int arena, CatalogCheck& check) {
    // Shared by all categories, because active and completed quests are looked up by this id
    // alone.
    std::set<int> ids;
    for (const auto& [category, quests] : pool.byCategory)
        for (const Quest& quest : quests)
            check.That(ids.insert(quest.trackingID).second, "arena {} has quest {} twice", arena, quest.trackingID);
    // Set numbers start at 1 when `QuestManager` gives sets in order, so a set 0 doesn't satisfy
    // this check.
    for (const QuestCategory category : {QuestCategory::Daily, QuestCategory::Weekly})
        check.That(!pool.SetsAbove(category, 0).empty(), "arena {} has no {} set", arena, engine::NameOf(category));

    // A quest with neither successor ends the chain. Otherwise both ids must lead to main quests
    // of this pool, so a quest with the same successor for everybody has to name it in both
    // fields.
    for (const Quest& link : pool.Of(QuestCategory::Main))
        check.That((link.replacedByID <= 0 && link.replacedByIDPayer <= 0) ||
                       (pool.Find(QuestCategory::Main, link.replacedByID) != nullptr &&
                        pool.Find(QuestCategory::Main, link.replacedByIDPayer) != nullptr),
                   "in arena {}, the chain breaks after quest {}: the next quest is missing", arena, link.trackingID);

    // The smallest set decides: a bonus with target 5 fails if any set of its category has 4
    // quests. Starting above -1 includes set 0, and an arena without the bonus passes.
    for (const auto& [counted, bonusCategory] : QuestPool::bonusOf) {
        const Quest* bonus = pool.Single(bonusCategory);
        for (const int set : pool.SetsAbove(counted, -1))
            check.That(bonus == nullptr || bonus->questTarget <= std::ssize(pool.Set(counted, set)),
                       "in arena {} the {} asks for more quests than there are", arena, engine::NameOf(bonusCategory));
    }
}

} // namespace

// `That` passes its condition on, so a row that can't be read is reported and then skipped, and
// the audit continues with the next one.
void QuestCatalog::Audit(CatalogCheck& check) const {
    for (const JSONQuest& row : quests)
        if (const auto quest = Quest::From(row); check.That(quest.has_value(), "quest {} can't be read", row.ID))
            AuditQuest(*quest, check);
    for (int arena = 0; arena < std::ssize(ArenaCatalog::Current().arena); ++arena)
        AuditArena(QuestPool(*this, arena), arena, check);
}
