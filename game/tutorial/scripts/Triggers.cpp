// Decides whether a step of a lesson may start, by its timings and its conditions.

#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/road/ArenaRoadData.h"
#include "game/quests/QuestManager.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/tutorial/scripts/TutorialDB.h"

// `raised` holds what came with the event, and `wanted` what the script asks for. The cases that
// use `hasData` fail if either list is empty, so there a timing without parameters doesn't match.
// Timings without a case of their own match whatever was raised.
bool TutorialDB::TutorialTriggerTiming::Matches(const ScriptParams& raised, const std::string& myID) const {
    const ScriptParams& wanted = timingParams;
    const bool hasData = !raised.empty() && !wanted.empty();
    const auto isInDeck = [](int card) { return Inventory::Instance()->IsPlayerInActiveRoster(card); };
    switch (timing) {
    case TriggerTiming::SpecificCardEarned:
        // One match anywhere in the raised list is enough: a wanted 7 is met by "3", "7".
        return hasData && std::ranges::count(raised, std::to_string(wanted.Int(0))) > 0;
    // A raised value that can't be read counts as 0 here, while an unreadable value in the script
    // throws.
    case TriggerTiming::DetermineReward: return hasData && raised.LooseInt(0) == wanted.Int(0);
    case TriggerTiming::ChestOpened: return hasData && raised[0] == wanted[0];
    case TriggerTiming::StartMatchmaking:
        // The first parameters must be equal. The second and third are cards, one of which must be
        // in the active roster. If the second is missing or negative, the cards aren't checked at
        // all, even if there is a third.
        return hasData && raised[0] == wanted[0] &&
               (wanted.Int(1, -1) < 0 || isInDeck(wanted.Int(1)) ||
                (wanted.Int(2, -1) >= 0 && isInDeck(wanted.Int(2))));
    // Compares with the lesson's own ID and not with `wanted`, so this timing needs no parameters
    // in the script.
    case TriggerTiming::FollowUp: return !raised.empty() && raised[0] == myID;
    default: return true;
    }
}

// One matching timing is enough, and a step that lists none is not started by any timing.
bool TutorialDB::TutorialStep::TimingValid(TriggerTiming timing, const ScriptParams& raised,
                                           const std::string& myID) const {
    return std::ranges::any_of(triggerTimings, [&](const TutorialTriggerTiming& each) {
        return each.timing == timing && each.Matches(raised, myID);
    });
}

// May change the queue that it asks about. With `drops` alone, a filled queue is cleared but the
// answer is still false, so the condition can be met at a later check. With `accepts` as well, the
// same check already succeeds. `accepts` without `drops` changes nothing.
static bool IsRecordingQueueEmpty(bool drops, bool accepts) {
    NextMatchOverrides& overrides = NextMatchOverrides::Instance();
    if (overrides.recordingQueue.empty()) return true;
    if (drops) overrides.ClearRecordingQueue();
    return drops && accepts;
}

// A negative ID or type matches anything: -1 and 2 ask only for a completed quest of type 2, and
// -1 and -1 always succeed.
static bool IsQuestComplete(int id, int type) {
    QuestManager& quests = *QuestManager::Instance();
    return (id < 0 || quests.CompletedQuestWithID(id)) && (type < 0 || quests.CompletedQuestOfType(QuestType{type}));
}

// The `Has` checks look at the number of parameters, not at their content, so a parameter that is
// there but can't be read throws.
bool TutorialDB::TutorialTriggerCondition::Holds() const {
    using enum TriggerCondition;
    const ScriptParams& p = conditionParams;
    const UserData& player = *UserData::Instance();
    const Inventory& cards = *Inventory::Instance();
    // Both ends belong to the range: 2 and 5 accept 2, 3, 4 and 5. If the first is greater than
    // the second, nothing fits.
    const auto isWithin = [&p](int value, std::size_t first) {
        return p.Int(first) <= value && value <= p.Int(first + 1);
    };
    switch (condition) {
    case FirstLaunch:
    case None: return true;
    case BlockTutorial: return false;
    case TutorialProgress:
        // Holds while the stored progress is below the limit: with a limit of 3, progress 2 passes
        // and 3 doesn't.
        return !p.Has(2) || player.userDataInfo.flags.tutorialProgress.GetTutorialCompletion(p[0]) < p.Int(1);
    case CassetteQueueEmpty: return !p.Has(2) || IsRecordingQueueEmpty(p.Bool(0), p.Bool(1));

    case Wins: return !p.Has(1) || player.WinCount() >= p.Int(0);
    case ArenaRange: return !p.Has(2) || isWithin(player.Arena(), 0);
    case TrophyRange: return !p.Has(2) || isWithin(player.TotalTrophies(), 0);
    case CoinRange: return !p.Has(2) || isWithin(player.FreemiumCurrency(), 0);

    case CanUpgrade: return !cards.UpgradeableCards().empty();
    case NeverUpgraded: return player.CurrentCriticalMultiplier() <= 1;
    case PlayerUpgradable: return !p.Has(1) || cards.IsPlayerUpgradeable(p.Int(0));
    case PlayerIsLevel: return !p.Has(2) || cards.GetPlayerLevel(p.Int(0)) == p.Int(1);
    // The second parameter is the wanted answer, so false asks for a card that is not in the
    // roster.
    case SpecificPlayerRoster: return !p.Has(3) || cards.IsPlayerInActiveRoster(p.Int(0), p.Int(2)) == p.Bool(1);
    case SpecificPlayerLocked:
        if (!p.Has(3)) return true;
        // Two bounds below 1 ask for a locked card. Otherwise they are a range of copies: 7, 1, 10
        // asks for 1 to 10 copies of card 7, without asking whether it is unlocked.
        return p.Int(1) < 1 && p.Int(2) < 1 ? !cards.IsPlayerUnlocked(p.Int(0))
                                            : isWithin(cards.GetPlayerCopies(p.Int(0)), 1);

    // Chests that open automatically can also wait in slots until the next day, but the player doesn't see these slots.
    case HasChests: return !NbGameManager::settings.autoOpenChests && !ChestSaveContainer::Instance()->IsEmpty();
    case ChestInSlot:
        return !p.Has(2) || ChestSaveContainer::Instance()->ChestInSlot(p.Int(0), Chests::ChestType{p.Int(1)});

    case CanClaimArenaReward:
        if (!p.Has(1)) return true;
        if (!ArenaCatalog::Current().showTrophyPass) return false; // without the trophy road, there is nothing to claim
        // A negative ID asks whether any reward is unclaimed. Otherwise the check is just that the
        // player hasn't received this one.
        return p.Int(0) < 0 ? ArenaRoadData::Current().UnclaimedRewardsCount() > 0
                            : !player.HasReceivedReward(p.Int(0));
    case NoArenaRewardClaimed: return player.ClaimedTrophyRewardsCount() == 0;
    case CanClaimDailyCheckIn: return DailyCheckInRewardsHandler::IsDailyRewardAvailable();

    case TutorialQuestComplete: return QuestManager::Instance()->CompletedTutorialQuest();
    case NoQuestsRedeemed: return PlayerPrefsHandler::SkipQuestTutorial.Get() == 0;
    case SpecificQuestComplete: return !p.Has(2) || IsQuestComplete(p.Int(0), p.Int(1));
    }
    // Each enumerator returns in the switch, so this is reached only by a value outside the
    // enumeration.
    return true;
}

// `failStep` is set even if all conditions hold, so it has a meaning only when the result is
// false. The last failing condition with a positive step of its own wins: with a
// `conditionFailStep` of 2 and failing conditions that name 0, 5 and 4, the result is 4. Without
// conditions the step is valid.
bool TutorialDB::TutorialStep::ConditionsValid(int& failStep) const {
    failStep = conditionFailStep;
    bool allHold = true;
    // Checks all of them, because a check may empty a queue.
    for (const TutorialTriggerCondition& each : triggerConditions) {
        if (each.Holds()) continue;
        allHold = false;
        if (each.specificFailStep > 0) failStep = each.specificFailStep;
    }
    return allHold;
}
