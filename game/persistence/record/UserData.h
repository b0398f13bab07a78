#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/persistence/record/UserDataInfo.h"
#include "game/persistence/record/topics/BattlePassProgress.h"
#include "game/persistence/record/topics/Cosmetics.h"
#include "game/persistence/record/topics/ExperienceProgress.h"
#include "game/persistence/record/topics/PlayCounters.h"
#include "game/persistence/record/topics/PlayerIdentity.h"
#include "game/persistence/record/topics/PointEventProgress.h"
#include "game/persistence/record/topics/PurchaseHistory.h"
#include "game/persistence/record/topics/RewardClaims.h"
#include "game/persistence/record/topics/SeasonRollover.h"
#include "game/persistence/record/topics/SpecialEventProgress.h"
#include "game/persistence/record/topics/TrophyProgress.h"
#include "game/persistence/record/topics/Wallet.h"

#include <string>

class SaveFile;

/// The player's record: everything about the player except for the cards and whatever else has a file of its own. Its
/// operations come from the topics that it inherits.
///
///     UserData::Instance()->TotalTrophies()
///
/// Everything that changes in the record during a frame is written once, at the end of the frame.
class UserData : public SceneSingleton<UserData>,
                 public Wallet,
                 public PlayCounters,
                 public TrophyProgress,
                 public ExperienceProgress,
                 public RewardClaims,
                 public BattlePassProgress,
                 public SeasonRollover,
                 public SpecialEventProgress,
                 public PointEventProgress,
                 public Cosmetics,
                 public PurchaseHistory,
                 public PlayerIdentity {
public:
    UserData();

    static bool FinishedLoading() { return Available() && Instance()->finishedLoading; }

    /// The saved fields, by topic. After changing one directly, call `SaveUserData`.
    UserDataInfo userDataInfo;

    /// Stores the record at the end of this frame. Also uploads it if at least one call in this frame has set `upload`.
    void SaveUserData(bool upload);
    /// If a save was requested, passes the record to the file layer now.
    static void WritePendingSave();

    std::string GetUserDataJson() const;
    /// Replaces the record with one from outside, and leaves out values that are wrong.
    static void SetUserDataFromJson(const std::string& json);
    void CreateDefaultUserData();
    /// Reads the stored record again.
    void LoadUserData();
    /// Raises the events for coins, gems and name.
    void InvokeListeners() const;

    // These are raised after the record has the new value.
    static engine::Event<> OnFinishedLoading;
    static engine::Event<int> OnFreemiumChange;
    static engine::Event<int /*difference*/> OnFreemiumDiff;
    static engine::Event<int> OnPremiumChange;
    static engine::Event<bool /*has one*/> OnEventTicketChange;
    static engine::Event<int> OnExperienceChange;
    static engine::Event<float> OnUpgradeModifierChanged;
    static engine::Event<> OnTrophyChange;
    static engine::Event<> OnTourChange;
    static engine::Event<int> OnArenaChanged;
    static engine::Event<const std::string&> OnNameChange;
    static engine::Event<bool> OnVipChange;
    static engine::Event<int /*EventID*/> OnSpecialEventDataChange;
    static engine::Event<> OnBattlePassChange;
    static engine::Event<> OnTrophyRewardChange;
    static engine::Event<> OnExchangeCountChange;
    static engine::Event<int /*trophies*/> OnAvatarChange;
    static engine::Event<> OnEmoteChange;
    static engine::Event<> OnPointEventChange;
    static engine::Event<int> OnGoalProgressChange;
    static engine::Event<bool> OnPowerPreferenceChanged;
    static engine::Event<> OnNewSeason;

    // Other events.
    static engine::Event<> OnNewPlayer; ///< Raised if this device has no usable record.
    /// Raised before the season changes, while the record still has the old one.
    static engine::Event<int /*from*/, int /*to*/> OnSeasonChanging;
    static engine::Event<std::int64_t /*tiers*/, int /*coins*/> OnBonusBankPaid;
    /// Raised when the player's event has been replaced by another edition. The player's run is then suspended.
    static engine::Event<EventID, const std::string& /*old*/, const std::string& /*live*/> OnSpecialEventReplaced;
    /// Raised when the record's map of event runs is found empty. The history counts how often each event was started.
    static engine::Event<const std::map<std::string, int>& /*history*/> OnSpecialEventsReset;
    static engine::Event<const GrantedReward&> OnRewardGranted;
    static engine::Event<const CosmeticUnlock&> OnCosmeticUnlock;
    static engine::Event<const std::string& /*product*/> OnPurchaseRecorded;
    static engine::Event<int /*points*/> OnBattlePassPointsGained;
    /// Raised when the season changes. The quests of the new season start from scratch, or are restored from
    /// `suspended`. The quests of the old season must be stored there.
    static engine::Event<SaveFile& /*suspended*/> OnQuestSeasonStart;
    /// Raised when the record contains progress that is too early for the date: more check-ins than days, or completed
    /// quests of a later week.
    static engine::Event<> OnQuestsTooEarly;
    /// Raised for some changes of the player's public profile (see `Pp`). The name and the avatar have their own
    /// events.
    static engine::Event<> OnPublicProfileChange;

    // Test switches for combat and bots. Never saved.
    int playerAtkOverride = 0, playerDefOverride = 0, AIAtkOverride = 0, AIDefOverride = 0;
    bool ForceUsingHeuristicAI = false, ForceUsingHeuristicAIOnAllTowers = false, HeuristicAITakesOverRecording = false;
    void ResetOverrides() { playerAtkOverride = playerDefOverride = AIAtkOverride = AIDefOverride = 0; }

    bool PowerSaveEnabled() const;
    void SetPowerSaveEnabled(bool enabled);

    void OnCreate() override;
    void OnDestroy() override;

private:
    void Load();
    void Adopt(const UserDataInfo& record);
    void GreetReturningPlayer();

    bool finishedLoading = false;
    bool savePending = false;
    bool uploadPending = false;
};
