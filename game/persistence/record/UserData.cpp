/*
 * Keeps the player's record in memory and ties it to the save file. OnCreate loads the record, or
 * creates one if there is no stored JSON, and raises OnFinishedLoading last. Later changes call
 * SaveUserData, which just sets flags; WritePendingSave turns these into one write and, if wanted,
 * an upload request. OnDestroy writes what is still pending. A record that comes in as JSON passes
 * through Adopt, so it is repaired before use.
 */
#include "game/persistence/record/UserData.h"

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/RecordJson.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/Salvage.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/record/fields/HabitFields.h"

using engine::DateTime;
using engine::Event;

static const engine::Registered<UserData> registeredUserData;

Event<> UserData::OnFinishedLoading, UserData::OnTrophyChange, UserData::OnTourChange, UserData::OnBattlePassChange,
    UserData::OnTrophyRewardChange, UserData::OnExchangeCountChange, UserData::OnEmoteChange,
    UserData::OnPointEventChange, UserData::OnNewSeason, UserData::OnQuestsTooEarly, UserData::OnPublicProfileChange,
    UserData::OnNewPlayer;
Event<int> UserData::OnFreemiumChange, UserData::OnFreemiumDiff, UserData::OnPremiumChange,
    UserData::OnExperienceChange, UserData::OnArenaChanged, UserData::OnSpecialEventDataChange,
    UserData::OnAvatarChange, UserData::OnGoalProgressChange, UserData::OnBattlePassPointsGained;
Event<bool> UserData::OnEventTicketChange, UserData::OnVipChange, UserData::OnPowerPreferenceChanged;
Event<float> UserData::OnUpgradeModifierChanged;
Event<const std::string&> UserData::OnNameChange, UserData::OnPurchaseRecorded;
Event<const GrantedReward&> UserData::OnRewardGranted;
Event<int, int> UserData::OnSeasonChanging;
Event<SaveFile&> UserData::OnQuestSeasonStart;
Event<std::int64_t, int> UserData::OnBonusBankPaid;
Event<EventID, const std::string&, const std::string&> UserData::OnSpecialEventReplaced;
Event<const std::map<std::string, int>&> UserData::OnSpecialEventsReset;
Event<const CosmeticUnlock&> UserData::OnCosmeticUnlock;

// Bases are constructed before members, so userDataInfo doesn't exist yet when the topics receive
// this object. Their constructors must not read the record.
UserData::UserData()
    : Wallet(*this), PlayCounters(*this), TrophyProgress(*this), ExperienceProgress(*this), RewardClaims(*this),
      BattlePassProgress(*this), SeasonRollover(*this), SpecialEventProgress(*this), PointEventProgress(*this),
      Cosmetics(*this), PurchaseHistory(*this), PlayerIdentity(*this) {}

// ---------------------------------------------------------------- loading

void UserData::OnCreate() {
    if (Available()) {
        engine::Destroy(object);
        return;
    }
    Load(); // throws if the disk can't read the record, instead of creating a new one
    SceneSingleton::OnCreate();
    // Subscribing comes first and the check second, which covers bundles that load later as well
    // as those that are ready by now.
    AssetManager::onAssetBundlesLoaded.Subscribe(this, &UserData::LoadExperienceThresholds);
    if (AssetManager::AssetBundlesReady()) LoadExperienceThresholds();
    // Needs the previous opening time, which the next line overwrites.
    GreetReturningPlayer();
    userDataInfo.habits.lastGameOpenInTicks = NbGameManager::GetUtcNowTicks();
    // SaveUserData ignores requests until this is set, including the one below.
    finishedLoading = true;
    // Otherwise, a restart could count as the day's first session again.
    if (Session::IsFirstSessionToday) SaveUserData(true);
    InvokeListeners();
    OnExperienceChange(ExperiencePoints());
    OnTourChange();
    OnTrophyChange();
    OnFinishedLoading();
}

void UserData::Load() {
    if (const auto json = FileLoad::LoadString(FileType::Save)) {
        WrongValues wrong;
        Adopt(Salvage<UserDataInfo>(FileType::Save, *json, wrong));
        if (!wrong.all.empty()) {
            wrong.KeepFileAndNotify(FileType::Save);
            // Set directly, because SaveUserData would do nothing during OnCreate. The corrected
            // record is then written by the next WritePendingSave.
            savePending = true;
        }
        engine::Log::Info("The player's record is loaded: {} characters.", json->size());
        return;
    }
    engine::Log::Info("Creating new user data");
    CreateDefaultUserData();
    OnNewPlayer();
}

void UserData::CreateDefaultUserData() {
    userDataInfo = UserDataInfo::ForNewPlayer();
    // Gives GreetReturningPlayer a date of today, so a new player isn't taken for a returning one.
    userDataInfo.habits.lastGameOpenInTicks = NbGameManager::GetUtcNowTicks();
}

/// Notes a returning player's first session of the day. After a long time away, they get some easy matches.
void UserData::GreetReturningPlayer() {
    const DateTime last{userDataInfo.habits.lastGameOpenInTicks}, now = NbGameManager::GetUtcNow();
    // Compares calendar days, not hours: from 23:50 to 00:10 counts as a new day. A missing time,
    // or a clock that was set back to an earlier day, ends here too.
    if (last.ticks <= 0 || last.Midnight() >= now.Midnight()) return;
    Session::IsFirstSessionToday = true;
    const std::int64_t hoursAway = (now.ticks - last.ticks) / engine::Clock::ticksPerHour;
    // hoursAway is rounded down, and the comparison is strict. With a setting of 48, an absence of
    // 48 hours 59 minutes gives 48 and no easy matches; 49 hours gives them.
    if (hoursAway > NbGameManager::settings.hoursAwayForEasyMatchups)
        userDataInfo.counters.easyMatchupsRemaining = NbGameManager::settings.easyMatchupsOnReturn;
}

void UserData::LoadUserData() {
    Load();
    InvokeListeners();
    OnPublicProfileChange();
}

void UserData::SetUserDataFromJson(const std::string& json) {
    if (Available()) Instance()->Adopt(ObscuredDataUtils::FromJson<UserDataInfo>(json, true));
}

void UserData::Adopt(const UserDataInfo& record) {
    userDataInfo = record;
    userDataInfo.Repair();
    if (!IsBattlePassUnlocked()) UpdateBattlePassOnFirebaseMonitoringDb();
}

void UserData::InvokeListeners() const {
    OnPremiumChange(PremiumCurrency());
    OnFreemiumChange(FreemiumCurrency());
    OnNameChange(Nickname());
}

// ---------------------------------------------------------------- saving

std::string UserData::GetUserDataJson() const { return engine::ToJson(userDataInfo); }

void UserData::SaveUserData(bool upload) {
    // Until loading ends, the record may still hold defaults, and writing these would replace the
    // player's progress.
    if (!finishedLoading) return;
    savePending = true;
    uploadPending |= upload;
}

void UserData::WritePendingSave() {
    if (!Available() || !Instance()->savePending) return;
    // Cleared before the write, so that a request made while saving isn't lost but leads to
    // another write.
    Instance()->savePending = false;
    FileSave::Save(FileType::Save, Instance()->GetUserDataJson());
    if (std::exchange(Instance()->uploadPending, false)) FileSave::OnUploadRequested(FileType::Save);
}

void UserData::OnDestroy() {
    // A duplicate that OnCreate destroys has loaded nothing, so its flag is false and its default
    // record doesn't overwrite the file.
    if (!savePending) return;
    FileSave::Save(FileType::Save, GetUserDataJson());
    PendingSaves::Finish(); // there may be no further frame
}

bool UserData::PowerSaveEnabled() const { return userDataInfo.habits.powerSavingEnabled; }

void UserData::SetPowerSaveEnabled(bool enabled) {
    userDataInfo.habits.powerSavingEnabled = enabled;
    SaveUserData(false);
    OnPowerPreferenceChanged(enabled);
}
