#include "game/social/leaderboards/screens/NbFirebaseController.h"

#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"
#include "game/social/leaderboards/LeaderboardBots.h"
#include "game/social/leaderboards/LeaderboardController.h"
#include "game/social/leaderboards/screens/LeaderboardEntry.h"
#include "game/social/names/NameChoice.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/kit/ListState.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "services/cloud/CloudApp.h"

namespace {

const engine::Registered<NbFirebaseController> registeredNbFirebaseController;
const WindowSwitch leaderboardsAreOn("menu/Leaderboard", &LeaderboardController::IsSwitchedOn);

void ReportLeaderboardOpened() {
    PlayerStat stat;
    stat.counter = "menu";
    stat.type = "leaderboard";
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent("Tutorial Complete");
}

} // namespace

void NbFirebaseController::List::Describe(engine::Fields& f) { f("canvas", canvas)("rows", rows)("row", row); }

void NbFirebaseController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("pvp", pvp)("coop", coop)("description", description)("aloneNote", aloneNote);
    f("leaderboardUnavailableContainer", leaderboardUnavailableContainer);
    f.Method("SetPvpMode", this, &NbFirebaseController::SetPvpMode);
    f.Method("SetCoopMode", this, &NbFirebaseController::SetCoopMode);
}

void NbFirebaseController::OnStart() {
    ReportLeaderboardOpened();
    aloneNote->SetActive(services::CloudApp::IsLocalOnly());
    LeaderboardController::OnScoresRead.Subscribe(this, &NbFirebaseController::UpdateScores);
    leaderboardUnavailableContainer->onRetry.Subscribe(this,
                                                       [] { LeaderboardController::Instance()->RefreshScores(); });
    LeaderboardController::Instance()->RefreshScores();
    UpdateScores();
}

void NbFirebaseController::SetMode(bool isCoop) {
    if (std::exchange(showCoopScores, isCoop) != isCoop) UpdateScores();
}

void NbFirebaseController::UpdateScores() {
    description->Show(showCoopScores ? "txtTopCoopGames" : "txtTopPlayers");
    const bool hasName = NameChoice::HasChosenName();
    pvp.canvas->SetActive(hasName && !showCoopScores);
    coop.canvas->SetActive(hasName && showCoopScores);
    if (!hasName) return leaderboardUnavailableContainer->ShowEmpty("txtLeaderboardNeedsName");

    const auto& duels = LeaderboardController::Instance()->TopScores();
    const auto& runs = LeaderboardController::Instance()->TopCoopScores();
    if (showCoopScores) Fill(coop, runs, runs.entries, LeaderboardController::CoopScoresToRetrieve);
    else Fill(pvp, duels, AddBotsToLeaderboard(duels.entries), LeaderboardController::ScoresToRetrieve);
}

template <class Board, class Entries>
void NbFirebaseController::Fill(const List& list, const Board& board, const Entries& entries, int most) {
    const int count = std::min(static_cast<int>(entries.size()), most);
    while (std::ssize(list.rows->Children()) < count) engine::Instantiate(*list.row, list.rows.Get());
    for (int place = 1; engine::SceneObject * row : list.rows->Children()) {
        row->name = fmt::format("Place{}", place);
        row->SetActive(place <= count);
        if (place <= count) row->GetComponent<LeaderboardEntry>()->PopulateData(entries[entries.size() - place], place);
        ++place;
    }

    ListState& state = *leaderboardUnavailableContainer;
    if (count > 0) state.Hide();
    else if (board.state == Board::State::Unread) state.ShowLoading();
    else if (board.state == Board::State::Unreachable) state.ShowOffline();
    else state.ShowEmpty(showCoopScores ? "txtNoCoopEntriesYet" : "txtNoEntriesYet", Face::Herald);
}
