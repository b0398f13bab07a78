#include "game/social/leaderboards/LeaderboardController.h"

#include "engine/core/Json.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/core/time/NetworkInfo.h"
#include "game/core/time/Seasons.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/social/names/NameChoice.h"
#include "services/cloud/CloudApp.h"

using services::Answer;
using services::Database;

namespace {

std::int64_t NowInUnixMs() {
    return (NbGameManager::GetUtcNowTicks() - engine::Clock::ticksAtUnixEpoch) / engine::Clock::ticksPerMillisecond;
}

LeaderboardDeck DeckOf(const MatchData::Side& side) {
    LeaderboardDeck deck;
    const auto take = [](const std::vector<int>& from, auto& to) {
        std::copy_n(from.begin(), std::min(from.size(), to.size()), to.begin());
    };
    take(side.towerIDs, deck.cards);
    take(side.towerLevels, deck.levels);
    take(side.towerPerks, deck.perks);
    return deck;
}

/// The pref with the id of the player who fought the last duel on this device. The match history doesn't contain the
/// id, and stays when another player's progress is loaded.
constexpr const char* lastDuelistKey = "lastDuelist";

std::optional<LeaderboardDeck> DeckOfLastDuel() {
    constexpr std::size_t matchesLookedAt = 100;
    const std::string& player = UserData::Instance()->PhotonUserID();
    if (NbPrefs::HasKey(lastDuelistKey, true) && NbPrefs::GetString(lastDuelistKey, {}, true) != player) return {};
    for (const MatchData& match : MatchHistoryFile::ReadNewest(matchesLookedAt))
        if (GameController::MatchIsPvP(match.type)) return DeckOf(match.player);
    return std::nullopt;
}

CoopLeaderboardEntryData::Player CoopPlayerOf(const MatchData::Side& side) {
    return {side.name, side.trophies, side.crit, DeckOf(side), side.isVip};
}

/// Returns whether this device writes the leaderboard entry for the co-op run. Only one of the two does: the master, or
/// the device of the player who continued alone. A player who gives up has already left the room by now.
bool EntersTheRun() {
    const auto& match = TDCore::GameControl::Instance();
    return GameController::IsMasterClient() || (match && match->opponentSurrendered);
}

void BeginLeaderboards() { LeaderboardController::Instance()->RefreshScores(); }
const engine::PermanentSubscription leaderboardsBeginWithTheRecord(UserData::OnFinishedLoading, &BeginLeaderboards);

} // namespace

bool LeaderboardController::IsSwitchedOn() { return NbGameManager::settings.leaderboardsEnabled != 0; }

std::string LeaderboardController::GetHiscorePath(bool isCoop) {
    return fmt::format("{}/s{}", isCoop ? "coop" : "pvp", Seasons::Current());
}

void LeaderboardController::OnCreate() {
    Singleton::OnCreate();
    UserData::OnTrophyChange.Subscribe(this, &LeaderboardController::SaveHiscore);
    NameChoice::OnUsernameSet.Subscribe(this, [this](const std::string&, const std::string&) { SaveHiscore(); });
    Settlement::onSettled.Subscribe(this, [this](const MatchOutcome&) {
        if (GameController::IsPVPGame()) { // the deck may be new, even if the trophies haven't changed
            NbPrefs::SetString(lastDuelistKey, UserData::Instance()->PhotonUserID(), true);
            SaveHiscore();
        }
        SaveCoopHiscore();
    });
    SavedProgress::OnReplaced.Subscribe(this, [this] {
        standsOnBoard = isEntryStale = isEntryPending = false;
        entryKey.clear();
        deckOnBoard.reset();
        RefreshScores();
    });
    Calendar::onSecond.Subscribe(this, &LeaderboardController::FollowAccount);
    Calendar::onNewSeason.Subscribe(this, [this] {
        duels = {};
        coopRuns = {};
        OnBoardRead();
        RefreshScores();
    });
    services::CloudApp::Instance().onConnected.Subscribe(this, [this] {
        isEntryStale |= std::exchange(isEntryPending, false);
        RefreshScores();
    });
}

/// Writes the player's entry again after signing in or out, because its key changes. The cloud deletes the old one.
void LeaderboardController::FollowAccount() {
    if (standsOnBoard && UserData::Available() && entryKey != UserData::Instance()->GetLeaderboardUID()) SaveHiscore();
}

/// Runs late, so that a name that is published in this frame reaches the cloud before the entry with it.
void LeaderboardController::OnLateUpdate() {
    if (!areScoresStale && !isEntryStale) return;
    if (!IsSwitchedOn() || !NbPhotonFriends::IsRecordSettled() || !services::CloudApp::Instance().IsInitialized())
        return;
    // A device with a wrong date would write into another month's board.
    if (isEntryStale && duels.state != Board<LeaderboardEntryData>::State::Unread && NetworkInfo::IsTimeConfirmed()) {
        isEntryStale = false;
        AddScore();
    }
    if (!std::exchange(areScoresStale, false)) return;
    Read(duels, false, "trophies", ScoresToRetrieve, &LeaderboardEntryData::trophies);
    Read(coopRuns, true, "wave", CoopScoresToRetrieve, &CoopLeaderboardEntryData::wave);
}

// ---------------------------------------------------------------- reading

template <class Entry>
void LeaderboardController::Read(Board<Entry>& board, bool isCoop, const char* orderedBy, int count,
                                 int Entry::*score) {
    const std::string path = GetHiscorePath(isCoop);
    const auto onRead = [=, &board, self = engine::Ref(this)](const Answer<std::vector<Database::Entry>>& rows) {
        if (!self || path != GetHiscorePath(isCoop)) return;
        using State = typename Board<Entry>::State;
        if (!rows) {
            engine::Log::Warning("The leaderboard {} can't be read: {}", path, rows.error);
            board.state = State::Unreachable;
            return OnScoresRead();
        }
        board = {State::Read};
        for (const Database::Entry& row : *rows.value) {
            try {
                board.entries.push_back(engine::FromJson<Entry>(row.json));
            } catch (const std::exception& failure) { // an invalid row doesn't hide the others
                engine::Log::Warning("Invalid entry in {}: {}", path, failure.what());
            }
        }
        if (std::ssize(*rows.value) >= count && !board.entries.empty())
            board.lowestScore = board.entries.front().*score;
        self->OnBoardRead();
    };
    Database::Instance().ReadLast(path, orderedBy, count, onRead);
}

void LeaderboardController::OnBoardRead() {
    OpponentProfile::lastPlaceTrophies = duels.lowestScore.value_or(0);
    if (UserData::Available() && !isEntryStale) { // otherwise the player's name may differ from the one in their row
        const UserData& player = *UserData::Instance();
        const auto own = std::ranges::find(duels.entries, player.Nickname(), &LeaderboardEntryData::nickname);
        standsOnBoard = own != duels.entries.end();
        if (standsOnBoard) deckOnBoard = own->deck;
        if (entryKey.empty()) entryKey = player.GetLeaderboardUID();
    }
    OnScoresRead();
}

// ---------------------------------------------------------------- writing

void LeaderboardController::AddScore() {
    UserData& player = *UserData::Instance();
    entryKey = player.GetLeaderboardUID();
    standsOnBoard |= std::ranges::count(duels.entries, player.Nickname(), &LeaderboardEntryData::nickname) > 0;
    const bool belongsThere = standsOnBoard || player.TotalTrophies() > duels.lowestScore.value_or(0);
    if (!belongsThere || !NameChoice::HasChosenName()) return;
    auto deck = DeckOfLastDuel();
    if (!deck) deck = deckOnBoard;
    if (!deck) return;

    const LeaderboardEntryData entry{player.Nickname(), player.TotalTrophies(), *deck, NowInUnixMs(),
                                     player.IsBattlePassUnlocked()};
    const auto onWritten = [self = engine::Ref(this)](const Answer<services::Nothing>& written) {
        if (!written) engine::Log::Warning("Exception adding score: {}", written.error);
        if (!self) return;
        self->isEntryPending = !written && written.failure == services::Failure::Unreachable;
        if (written) self->RefreshScores();
    };
    Database::Instance().Write(GetHiscorePath(false) + '/' + entryKey, engine::ToJson(entry), onWritten);
}

void LeaderboardController::RemoveScore(const std::string& key) {
    if (!services::CloudApp::Instance().IsInitialized())
        return engine::Log::Warning("Can't remove the score {}: the cloud isn't ready", key);
    const auto onRemoved = [self = engine::Ref(this), key](const Answer<services::Nothing>& removed) {
        if (!removed) return engine::Log::Warning("Exception removing score: {}", removed.error);
        if (!self) return;
        if (key == self->entryKey) self->standsOnBoard = false;
        self->RefreshScores();
    };
    Database::Instance().Delete(GetHiscorePath(false) + '/' + key, onRemoved);
}

void LeaderboardController::SaveCoopHiscore() {
    if (!IsSwitchedOn() || !GameController::IsCoopGame() || GameController::IsTutorialGame() || !EntersTheRun() ||
        !NameChoice::HasChosenName() || !NetworkInfo::IsTimeConfirmed())
        return;
    const std::vector<MatchData> newest = MatchHistoryFile::ReadNewest(1);
    if (newest.empty() || newest.front().waveCount < coopRuns.lowestScore.value_or(0)) return;

    const MatchData& run = newest.front();
    const CoopLeaderboardEntryData entry{run.waveCount, CoopPlayerOf(run.player), CoopPlayerOf(run.opponent),
                                         NowInUnixMs()};
    const auto onWritten = [self = engine::Ref(this)](const Answer<services::Nothing>& written) {
        if (!written) engine::Log::Warning("Exception adding coop score: {}", written.error);
        else if (self) self->RefreshScores();
    };
    Database::Instance().Write(fmt::format("{}/{}{}", GetHiscorePath(true), entry.p1.name, entry.time),
                               engine::ToJson(entry), onWritten);
}
