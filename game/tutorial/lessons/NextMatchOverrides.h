#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/cards/chests/ChestType.h"
#include "game/tutorial/scripts/TutorialDB.h"

#include <deque>

struct ChestInfo;

/// What lessons have arranged for the matches, chests and menus to come. Most of it waits in queues, of which each use
/// takes one entry. Nothing is saved: a lesson that is broken off arranges it again.
class NextMatchOverrides {
public:
    static NextMatchOverrides& Instance();

    // ------------------------------------------------ which match

    /// The play button starts this.
    std::optional<MatchType> forcedMatchType;

    struct Dialog {
        std::string name;
        TutorialDB::TutorialAssetTiming timing{};
    };
    std::deque<Dialog> pvpAssetQueue, coopAssetQueue;
    /// Of the next dialog for a duel or for co-op. None when none waits.
    std::optional<TutorialDB::TutorialAssetTiming> AssetTiming(bool isCoop) const;
    std::optional<std::string> TakeAsset(bool isCoop);

    // ------------------------------------------------ the opponent; read while a match is set up, dropped as it begins

    struct Recording {
        std::string recording, metadata;
        float matchmakingTime = -1; ///< Seconds that the search seems to take. Below 0: as usual.
        bool hideCancelButton = false;
    };
    std::deque<Recording> recordingQueue;
    /// Events have opponents of their own: a recording waits for a later match.
    bool PlayCustomRecording() const;
    void ClearRecordingQueue();

    /// What is empty or below 0 stays as it was drawn.
    struct Profile {
        std::string nickname;
        int trophies = -1, avatar = -1;
        float critMultiplier = -1;
        int arena = -1; ///< From 1.
    };
    std::deque<Profile> profileQueue;
    std::deque<std::vector<MatchCard>> loadoutQueue;

    // ------------------------------------------------ a card that comes early

    void SetBoostedCard(int card, int chance, int decay, int backupCard);
    void ClearBoostedCard() { boost = {}; }
    int GetBoostedCard() const { return boost.card; }
    /// The place in the deck of the tower that the player buys now, or -1 for chance.
    int CheckNewCardFeature();

    // ------------------------------------------------ what is won

    std::deque<int> trophyGainQueue, trophyLossQueue, coinGainQueue, ticketGainQueue;
    std::deque<Chests::ChestType> chestCycleQueue;

    struct BonusCard {
        int card = 0, copies = 0;
    };
    std::deque<BonusCard> cardQueue; ///< All of them go into the next chest.
    bool isCardReplacement = false;  ///< They take the place of drawn ones.
    /// The chest as its window describes it, with these cards.
    ChestInfo WithBonusCards(ChestInfo chest) const;

    // ------------------------------------------------ the menu

    struct MenuContent {
        std::vector<bool> isLive; ///< By the number of the page.
        int startingPage = 0;
    };
    std::optional<MenuContent> overrideMenuCanvasContent;
    bool KeepsPagesBack() const;

    /// Forgets the dialogs, chests, cards and opponents that wait.
    void ClearQueues();

    /// Lets matches and chests ask here.
    void Connect();

private:
    bool ScriptOpponent();
    bool AssignCustomRecording();
    void SetOpponentProfile();
    void GameStartDequeue();
    void OnMatchReady();

    struct Boost {
        int card = -1, chance = 0, decay = 0; ///< Percent.
    } boost;
    bool usingOpponentOverride = false, usingLoadoutOverride = false;
};
