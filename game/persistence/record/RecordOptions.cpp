/*
 * Gives testers options and actions to change the player's record, replace it with a sample or
 * compare it with that sample. The entries are objects with static lifetime that hold functions,
 * so the record is looked up when an entry is used and not when it is created. Most setters go
 * through the methods of `UserData`, which keeps the game's usual handling of a change; a few
 * write a field directly.
 */
#include "engine/core/Json.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/RecordComparison.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/record/fields/PassFields.h"

namespace {

// Dereferences the instance without a check. Entries that reach it must therefore pass `hasRecord`
// as `needs`.
UserData& Tested() { return *UserData::Instance(); }
// Holds the function's address, not its result, because there may be no record yet when these
// statics are built.
constexpr auto hasRecord = &UserData::Available;

void ResetBattlePassDailyPoints() {
    Tested().userDataInfo.pass.battlePassPointsToday = 0;
    // The field is written directly, so the save has to be requested here.
    Tested().SaveUserData(true);
}

// An entry usually has a category, a name, a getter, a setter and details. `CoopWaves` uses the
// functions of `PlayerPrefsHandler`, so a change also reaches the prefs and raises the goal event.
// `ShowAds` points at a variable of the game manager and needs no record.
const testers::Option recordOptions[] = {
    {"UserData",
     "Coins",
     [] { return Tested().FreemiumCurrency(); },
     [](int coins) { Tested().SetFreemiumCurrency(coins); },
     {.step = 1000, .sort = -1, .needs = hasRecord}},
    {"UserData",
     "Gems",
     [] { return Tested().PremiumCurrency(); },
     [](int gems) { Tested().SetPremiumCurrency(gems); },
     {.step = 30, .sort = -1, .needs = hasRecord}},
    {"UserData",
     "Wins",
     [] { return Tested().userDataInfo.counters.userRecords.allTimeRecords.victories; },
     [](int wins) { Tested().userDataInfo.counters.userRecords.allTimeRecords.victories = wins; },
     {.announced = "", .needs = hasRecord}},
    {"UserData",
     "ExperiencePoints",
     [] { return Tested().ExperiencePoints(); },
     [](int points) { Tested().SetExperiencePoints(points); },
     {.step = 100, .needs = hasRecord}},
    {"UserData",
     "CoopWaves",
     &PlayerPrefsHandler::GoalTarget,
     &PlayerPrefsHandler::SetGoalTarget,
     {.step = 10, .needs = hasRecord}},
    {"UserData",
     "EventTickets",
     [] { return Tested().EventTickets(); },
     [](int tickets) { Tested().SetEventTickets(tickets); },
     {.needs = hasRecord}},
    {"UserData",
     "BattlePassPoints",
     [] { return Tested().GetBattlePassPoints(); },
     [](int points) { Tested().SetBattlePassPoints(points, true); },
     {.step = 10, .announced = "", .needs = hasRecord}},
    {"UserData", "ShowAds", &NbGameManager::showAds},
    {"UserData",
     "Vip",
     [] { return Tested().IsBattlePassUnlocked(); },
     [](bool vip) { Tested().UnlockBattlePass(vip); },
     {.announced = "VIP", .needs = hasRecord}},
};
// `TestUserJson` loads this text and both comparisons parse it again, so a change here affects all
// three.
constexpr const char* sampleRecord = R"({"freemiumCurrency": 5000, "premiumCurrency": 250,
    "arenaTrophies": [99, 51, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]})";

// Loads the sample first, so that the arena check works on the new trophies and the listeners then
// see the finished record.
void TestUserJson() {
    UserData::SetUserDataFromJson(sampleRecord);
    Tested().CheckCurrentArena();
    Tested().InvokeListeners();
    UserData::OnTrophyChange();
}

// Returns only the message, which the option shows as its value. With 4200 gold in the record it
// reads "Gold was mismatched 4200-5000".
std::string CompareWithSampleRecord() {
    return RecordComparison::EqualsUserData(Tested().userDataInfo, engine::FromJson<UserDataInfo>(sampleRecord))
        .message;
}

// Much stricter than `CompareWithSampleRecord`: a difference in any field that is written to JSON
// counts, including those the sample doesn't mention. It only logs whether the records are equal,
// not where they differ.
void CompareWholeRecord() {
    const bool areEqual = RecordComparison::Equals(Tested().userDataInfo, engine::FromJson<UserDataInfo>(sampleRecord));
    engine::Log::Info("The record {} the sample.", areEqual ? "equals" : "differs from");
}

const testers::Action wholeRecordAction{"UserData", "CompareWholeRecord", &CompareWholeRecord, {.needs = hasRecord}};
// Asks first, because the action overwrites the current record.
const testers::Action sampleRecordAction{
    "UserData", "TestUserJson", &TestUserJson, {.needs = hasRecord, .asks = "Replace the record with the sample?"}};
// Has a getter but no setter, since the result of the comparison can't be edited.
const testers::Option recordComparisonOption{
    "UserData", "EqualsUserData", &CompareWithSampleRecord, {.label = "Against the sample", .needs = hasRecord}};

const testers::Action resetDailyPointsAction{
    "UserData", "ResetBattlePassDailyPoints", &ResetBattlePassDailyPoints, {.needs = hasRecord}};

} // namespace
