#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/cards/chests/ChestType.h"
#include "game/tutorial/scripts/TutorialDB.h"

#include <deque>

struct ChestInfo;

/// What lessons have arranged for the next matches, chests and menus, mostly in queues. Nothing is saved.
class NextMatchOverrides {
public:
    static NextMatchOverrides& Instance();

    // ------------------------------------------------ the kind of match

    /// If set, the play button starts this type of match.
    std::optional<MatchType> forcedMatchType;

    struct Dialog {
        std::string name;
        TutorialDB::TutorialAssetTiming timing{};
    };
    std::deque<Dialog> pvpAssetQueue, coopAssetQueue;
    /// Returns the timing of the next dialog for a duel or for co-op, or nothing if none is waiting.
    std::optional<TutorialDB::TutorialAssetTiming> AssetTiming(bool isCoop) const;
    std::optional<std::string> TakeAsset(bool isCoop);

    // ------------------------------------------------ the opponent of the next match

    struct Recording {
        std::string recording, metadata;
        float matchmakingTime = -1; ///< Seconds that the search appears to take. Below 0 for the usual time.
        bool hideCancelButton = false;
    };
    std::deque<Recording> recordingQueue;
    /// Returns whether this match uses the next recording. Events have their own opponents, so the recording waits for
    /// a later match.
    bool PlayCustomRecording() const;
    void ClearRecordingQueue();

    /// Empty strings and numbers below 0 keep the opponent's own values.
    struct Profile {
        std::string nickname;
        int trophies = -1, avatar = -1;
        float critMultiplier = -1;
        int arena = -1; ///< Counted from 1.
    };
    std::deque<Profile> profileQueue;
    std::deque<std::vector<MatchCard>> loadoutQueue;

    // ------------------------------------------------ a card that is drawn more often

    void SetBoostedCard(int card, int chance, int decay, int backupCard);
    void ClearBoostedCard() { boost = {}; }
    int GetBoostedCard() const { return boost.card; }
    /// Returns the deck slot for a new tower, or -1 for a random one.
    int CheckNewCardFeature();

    // ------------------------------------------------ rewards

    std::deque<int> trophyGainQueue, trophyLossQueue, coinGainQueue, ticketGainQueue;
    std::deque<Chests::ChestType> chestCycleQueue;

    struct BonusCard {
        int card = 0, copies = 0;
    };
    std::deque<BonusCard> cardQueue; ///< All of them go into the next chest.
    bool isCardReplacement = false;  ///< If true, the cards replace drawn ones instead of being added.
    /// Returns the chest with the bonus cards, as its window should describe it.
    ChestInfo WithBonusCards(ChestInfo chest) const;

    // ------------------------------------------------ the menu

    struct MenuContent {
        std::vector<bool> isLive; ///< Indexed by the page's number.
        int startingPage = 0;
    };
    std::optional<MenuContent> overrideMenuCanvasContent;
    bool KeepsPagesBack() const;

    /// Removes all waiting dialogs, chests, cards and opponents.
    void ClearQueues();

    /// Makes matches and chests use these overrides.
    void Connect();

private:
    bool ScriptOpponent();
    bool AssignCustomRecording();
    void SetOpponentProfile();
    void GameStartDequeue();
    void OnMatchReady();

    struct Boost {
        int card = -1, chance = 0, decay = 0; ///< `chance` and `decay` are in percent.
    } boost;
    bool usingOpponentOverride = false, usingLoadoutOverride = false;
};
