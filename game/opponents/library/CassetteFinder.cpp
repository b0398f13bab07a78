/*
 * Runs the search that replaces the drawn bot in `GameController::match` with a recording. `Start`
 * asks for the shelf's list, `OnMetadatas` picks an entry, and `OnText` reads its text and changes
 * the opponent. Between these steps the search is kept alive by `Search::running`, which also
 * marks it as the current one. Clearing or replacing that pointer ends the search, whether it
 * succeeded, failed or was cancelled.
 */
#include "game/opponents/library/CassetteFinder.h"

#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/utilities/NbRandom.h"
#include "game/opponents/CassetteController.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/opponents/library/RatedTapes.h"
#include "game/opponents/library/SeedRecordings.h"
#include "game/opponents/library/TapeSelector.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/ShutdownCode.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"

namespace {

using Metadatas = CassetteFirebase::Metadatas;

// A search is only repeated with the setting `onlyFaceUserCassettes`.
constexpr int attemptsToPick = 3, attemptsToDownload = 5;

// This refers to the live match, so a change made elsewhere while an answer is awaited is visible
// in the next step.
MatchDescription& match = GameController::match;
const RemoteSettings& settings = NbGameManager::settings;

CassetteFirebase& Storage() { return *CassetteFirebase::Instance(); }

/// One search, from the list of recordings to the text of the chosen one. Ignores answers that arrive after its end.
class Search : public std::enable_shared_from_this<Search> {
public:
    inline static std::shared_ptr<Search> running;

    Search(std::string ids, CassetteDifficulty difficulty) : ids(std::move(ids)), overrideDifficulty(difficulty) {}

    // Also begins each repetition. If the list is cached, `OnMetadatas` runs before this returns.
    void Start() {
        if (shelf.bucket == CassetteShelf::noBucket) return Fail(ShutdownCode::CouldNotFindBucketForTrophyRange);
        ++attempt;
        Storage().GetMetadatas(shelf, Then(&Search::OnMetadatas, ShutdownCode::GetMetadataError));
    }

private:
    // Wraps a step as a callback. It holds a weak pointer, so a pending request doesn't keep an
    // ended search alive. An exception from the step ends the search with `onError`.
    template <class T> std::function<void(const T&)> Then(void (Search::*step)(const T&), ShutdownCode onError) {
        return [search = weak_from_this(), step, onError](const T& answer) {
            // This keeps the object alive until the step returns, even if the step clears
            // `running`.
            const std::shared_ptr<Search> self = search.lock();
            // The second test matters if an ended search still exists because one of its own calls
            // is running.
            if (!self || self != running) return;
            try {
                (*self.*step)(answer);
            } catch (const std::exception& error) {
                engine::Log::Warning("Exception [{}] getting recording", error.what());
                self->Fail(onError);
            }
        };
    }

    void Fail(ShutdownCode reason) {
        KeepFirst(match.opponent.shutdownReason, reason);
        running.reset();
    }

    void FailOrTryAgain(ShutdownCode reason, int maxAttempts) {
        // `attempt` already includes the current one, so a limit of 3 allows two repetitions. Both
        // limits use the same counter, so failed picks also count towards the limit for downloads.
        if (!settings.onlyFaceUserCassettes || attempt >= maxAttempts) return Fail(reason);
        engine::Log::Warning("Calling SetCassetteFromCloud again with attempt {}", attempt);
        // Otherwise `Start` could get the same list from the cache again.
        Storage().ResetMetadataCache();
        // The repeated search drops the difficulty asked for, which leaves more freedom to find
        // something.
        overrideDifficulty = CassetteDifficulty::Normal;
        Start();
    }

    void OnMetadatas(const std::optional<Metadatas>& list) {
        // `Then` catches this, and the search ends with `GetMetadataError` without a repetition.
        if (CassetteFinder::forceGoap) throw std::runtime_error("Not fetching metadata - forceGoap set to true!");
        if (!list) return FailOrTryAgain(ShutdownCode::NoCassettesInBucket, attemptsToPick);

        TapeSelector choice = ChoiceOfThePlayer();
        const Metadatas usable = choice.PruneMetadatas(DeleteOutdatedUserCassettes(*list));
        if (usable.empty()) {
            engine::Log::Warning("No recording found in specified bucket {}\nIDs specified: {}", shelf.bucket, ids);
            return FailOrTryAgain(ShutdownCode::NoUsableTapesFound, attemptsToPick);
        }
        // This waits until there are usable recordings, because it may use up an easy duel that
        // the player is owed.
        SetDifficulty(choice);
        // `RatedTapes::Pick` gets just the list, so the difficulty set above doesn't influence its
        // pick.
        const TapeSelector::Selection selection = RatedTapes::areOn && GameController::IsPVPGame()
                                                      ? TapeSelector::Selection{RatedTapes::Pick(usable)}
                                                      : choice.SelectTape(usable, NbRandom::GetCurrentRandomInstance());
        // The reset has to come before `LogRecording`, or it would wipe the new entry as well.
        if (selection.needsToResetRecordingIdHistory) UserData::Instance()->ResetRecordingHistory();
        if (!selection.tape) {
            engine::Log::Warning("No recording found!");
            return FailOrTryAgain(ShutdownCode::NoMatchingMetadataFound, attemptsToPick);
        }

        // `OnText` needs this after the local list is gone.
        picked = *selection.tape;
        engine::Log::Info("Picked recording {}", picked.ToString());
        // `ChoiceOfThePlayer` passes this to the next selection. It is set before the download, so
        // a recording whose text can't be loaded counts as the previous one too.
        CassetteController::PreviousMatchupRecordingID = picked.path;
        UserData::Instance()->LogRecording(picked.path);
        Storage().GetRecording(picked, shelf, Then(&Search::OnText, ShutdownCode::GetRecordingError));
    }

    Metadatas DeleteOutdatedUserCassettes(Metadatas list) const {
        // Moves the outdated recordings to the end and returns their range. The others keep their
        // order.
        const auto outdated = std::ranges::stable_partition(list, std::not_fn(&CassetteMetadata::UserCassetteOutdated));
        for (const CassetteMetadata& metadata : outdated) Storage().RemoveCassette(metadata, shelf);
        list.erase(outdated.begin(), outdated.end());
        return list;
    }

    TapeSelector ChoiceOfThePlayer() const {
        const UserData& player = *UserData::Instance();
        TapeSelector choice{.nickname = match.player.name,
                            .disabledCards = settings.disabledPlayerStaticInfoIDs,
                            .ids = ids,
                            .previousMatchupRecordingID = CassetteController::PreviousMatchupRecordingID,
                            .recordingIdHistory = player.GetRecordingHistory(),
                            .streakModifiesCassetteSelection = settings.streakModifiesCassetteSelection,
                            .topEasyOrHardTapes = settings.maxWinLossStreakTapes,
                            .usePinchTapes = settings.usePinchTapes,
                            .onlyFaceUserCassettes = settings.onlyFaceUserCassettes};
        if (settings.onlyFaceUserCassettes) choice.version = CassetteShelf::Version();
        if (!GameController::IsSpecialEventGame()) choice.bot = match.opponent; // events have their own levels
        // In this event, the allowed cards are those of the player's own deck.
        if (GameController::IsSpecialEvent(EventID::Mirror)) {
            choice.allowedCards.emplace();
            for (const MatchCard& card : match.player.deck) choice.allowedCards->push_back(card.id);
        }
        if (GameController::IsSpecialEvent(EventID::Feature))
            for (const MatchCard& card : match.player.deck)
                if (player.GetIsPlayerEventLocked(match.eventId, card.id)) choice.requiredCards.push_back(card.id);
        return choice;
    }

    // The override is applied last and so beats the streaks. `Normal` stands for no override, so
    // asking for it in a duel leaves the streaks in charge.
    void SetDifficulty(TapeSelector& choice) const {
        if (GameController::IsPVPGame()) {
            const BucketStreakInfo streaks = BucketStreakInfo::Of(shelf.bucket);
            choice.difficulty = streaks.GetCassetteDifficulty();
            choice.useWavesForDifficulty = streaks.useWavesForDifficulty;
        }
        if (overrideDifficulty != CassetteDifficulty::Normal) choice.difficulty = overrideDifficulty;
    }

    void OnText(const services::Answer<std::string>& text) {
        // The recording may well exist, so it isn't removed.
        if (!text) return Fail(ShutdownCode::GetRecordingError);
        // An empty text means that the cloud answered but has no such recording. Its entry is
        // removed below, so that a repeated search doesn't pick it again.
        if (text.value->empty()) {
            engine::Log::Warning("Recording content is null/missing: {}", picked.path);
            if (settings.onlyFaceUserCassettes) Storage().RemoveCassette(picked, shelf);
            return FailOrTryAgain(ShutdownCode::MissingRecording, attemptsToDownload);
        }
        // Tested after the download, since the matchup can be locked while the search waits.
        if (GameController::MatchupsLocked) return Fail(ShutdownCode::CantModifyMatchup);
        // A copy, because `SetRecording` changes the opponent and the Mirror event still needs the
        // drawn levels.
        const MatchSide drawn = match.opponent;
        try {
            auto recording = std::make_shared<Cassette>(Cassette::Read(picked, *text.value));
            // Recordings that come with the game, and those that testers ask for by id, skip this
            // check. It runs before `SetRecording`, so a refused recording leaves the opponent as
            // drawn.
            if (!picked.isSeed && ids.empty()) CheckBoard(*recording);
            CassettePlayer::SetRecording(match.opponent, std::move(recording));
        } catch (const std::invalid_argument& fault) {
            FirebaseLog::Warn(fmt::format("Could not set recording - {}: {}", picked.path, fault.what()));
            return Fail(ShutdownCode::GetRecordingError);
        }
        // A recorded card that the drawn deck doesn't have keeps its recorded level.
        if (GameController::IsSpecialEvent(EventID::Mirror)) // the same cards, but with the event's levels
            for (MatchCard& card : match.opponent.deck)
                if (const MatchCard* dealt = drawn.FindCard(card.id)) card.level = dealt->level;
        // The bot's name and level have to match the new cards.
        OpponentProfile::Instance().SetProfile(match.opponent, {.specialEvent = GameController::IsSpecialEventGame(),
                                                                .cassetteTrophies = picked.trophies});
        // Success ends the search too, so that `IsSearching` returns false.
        running.reset();
    }

    /// Throws if the recorded board is far heavier than any in the game's own recordings for this shelf.
    void CheckBoard(const Cassette& recording) const {
        constexpr double maxWeightFactor = 2.5;
        const double heaviest = SeedRecordings::Load(shelf).HeaviestBoard();
        // If the heaviest known board weighs 40, one of 100 passes and one of 101 is refused. At 0
        // there is nothing to compare with, so any board passes.
        if (heaviest > 0 && recording.HeaviestBoard() > maxWeightFactor * heaviest)
            throw std::invalid_argument("No match of this kind can fill the board like that");
    }

    // Worked out once, when the search is created, so the match has to be set up before that.
    // Repetitions stay on this shelf.
    const CassetteShelf shelf = CassetteShelf::Of(match);
    const std::string ids;
    CassetteDifficulty overrideDifficulty;
    int attempt = 0;
    CassetteMetadata picked;
};

} // namespace

void CassetteFinder::SetCassetteFromCloud(const std::string& ids, CassetteDifficulty overrideDifficulty) {
    const auto search = std::make_shared<Search>(ids, overrideDifficulty);
    // This has to come before `Start`: a cached list is delivered inside that call, and `Then`
    // ignores answers for a search that isn't `running`.
    Search::running = search;
    search->Start();
}

void CassetteFinder::Prepare() {
    // The answer itself isn't needed. The request fills the cache, from which a search soon
    // afterwards can start at once.
    Storage().GetMetadatas(CassetteShelf::Of(match), [](const std::optional<Metadatas>&) {});
}

bool CassetteFinder::IsSearching() { return Search::running != nullptr; }

void CassetteFinder::Cancel() { Search::running.reset(); }
