/*
 * Runs the window between the choice of a match and its start. Search connects and waits for a
 * real player, for a limited time in a quick match and without limit for a friend, while
 * FindOpponent presents the opponent and enters the match. If somebody joins, an event from
 * Matchmaking leads to MatchStart::StartMatchmaking, and if a quick search runs out, the
 * replacement match starts through the same function. The cancel button is more than decoration:
 * while it is hidden, the player can't leave the window.
 */
#include "game/multiplayer/screens/CanvasFindingOpponent.h"

#include "engine/scene/Scene.h"
#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/screens/hud/Duelist.h"
#include "game/core/utilities/WaitAtMost.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/multiplayer/lobby/CustomMatchBackend.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/multiplayer/lobby/RoomKeys.h"
#include "game/multiplayer/lobby/RoomSyncListener.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/opponents/library/CassetteFinder.h"
#include "game/persistence/record/UserData.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/realtime/RoomClient.h"

using services::realtime::RoomClient;

static const engine::Registered<CanvasFindingOpponent> registeredCanvasFindingOpponent;

void CanvasFindingOpponent::Describe(engine::Fields& f) {
    NbModal::Describe(f);
    f("opponentFoundSeconds", opponentFoundSeconds)("player", player)("opponent", opponent);
    f("titleText", titleText)("searchingText", searchingText)("regionText", regionText)("opponentText", opponentText);
    f("versusText", versusText)("roomCode", roomCode)("roomCodeText", roomCodeText)("cancelButton", cancelButton);
    f("tipsContainer", tipsContainer)("unknownOpponent", unknownOpponent);
    f("tilingBG", tilingBG);
    f.Method("CancelMatchmaking", this, &CanvasFindingOpponent::CancelMatchmaking);
}

void CanvasFindingOpponent::Open(MatchType type, bool searching, bool custom, EventID eventId) {
    // An old window would keep its routines and subscriptions running and could start a second
    // match, so it is closed first.
    if (open) open->Close();
    open = StandardUIController::Instance()
               ->OpenWindow("multiplayer/FindingOpponent")
               ->GetComponent<CanvasFindingOpponent>();
    open->Initialize(type, searching, custom, eventId);
}

void CanvasFindingOpponent::Close() { engine::Destroy(object); }

void CanvasFindingOpponent::Initialize(MatchType type, bool searching, bool custom, EventID eventId) {
    currentMatchType = type;
    currentEventID = eventId;
    customGame = custom;
    if (custom) MatchSetup::PlayWithoutStake();
    MatchSetup::DescribePlayer();
    // FindOpponent needs no other player to enter, so it runs without the matchmaking
    // subscriptions made below.
    if (!searching) {
        StartRoutine(FindOpponent());
        return;
    }

    ShowSides(true);
    // Another player can enter at any point of the search, so this arrives as an event and not as
    // a result of the Search routine.
    Matchmaking::onOpponentEntered.Subscribe(this, [type, eventId] { MatchStart::StartMatchmaking(type, eventId); });
    Matchmaking::onOpponentUnusable.Subscribe(this, [this] {
        Close();
        StandardUIController::ShowGenericPopup(
            {.title = "txtErrorJoiningMatch", .messages = {{"txtErrorJoiningMatchMsg"}}});
    });
    if (custom) {
        // Search waits for the room of a custom game without a time limit, so a failure or a lost
        // connection has to end the window from here. A quick search needs neither subscription
        // because its wait runs out by itself.
        CustomMatchBackend::onFailed.Subscribe(this, &CanvasFindingOpponent::Close);
        RoomClient::Instance().onDisconnected.Subscribe(this, [this](const std::string&) { GiveUpConnecting(); });
    }
    StartRoutine(Search());
}

void CanvasFindingOpponent::ShowSides(bool searching) {
    const bool isCoop = GameController::IsCoopGame();
    tilingBG->color = engine::Look::ColorNamed(isCoop ? "player" : "opponent");
    opponentText->Show(isCoop ? "txtTeammate" : "txtOpponent");
    versusText->Show(isCoop ? LocText::Final("+") : "txtVersus");
    player->Show();
    opponent->object->SetActive(!searching);
    // These parts belong to the search. ShowSides(false) therefore also takes away the cancel
    // button, and with it the way out, because CancelMatchmaking does nothing while that button is
    // hidden.
    for (const auto& ofSearch : {unknownOpponent, cancelButton, tipsContainer}) ofSearch->SetActive(searching);
    if (!searching) titleText->Show(isCoop ? "txtTeammateFound" : "txtOpponentFound");
}

void CanvasFindingOpponent::ShowSearch(const std::string& region) {
    if (GameController::IsCoopGame()) titleText->Show(customGame ? "txtWaitingForTeammate" : "txtSearchingForTeammate");
    else titleText->Show(customGame ? "txtWaitingForOpponent" : "txtSearchingForOpponent");
    regionText->SetText(customGame ? CloudRegion::WhereFriendsMeet(region) : CloudRegion::NameWithVersion(region));
}

engine::Routine CanvasFindingOpponent::Search() {
    titleText->Show("txtConnectingToServer");
    NbPhotonManager::ConnectToPhotonServer();
    // The wait ends both on success and on timeout, so the connection has to be checked again
    // afterwards.
    co_await WaitAtMost(CONNECTION_TIMEOUT_SECONDS, [] { return RoomClient::Instance().IsConnectedAndReady(); });
    const bool isConnected = RoomClient::Instance().IsConnectedAndReady();
    // Only a custom game gives up here, as it can't do without the room. A quick search goes on
    // without a connection, shows the last known region, and ends in the backup match.
    if (customGame && !isConnected) co_return GiveUpConnecting();
    ShowSearch(isConnected ? RoomClient::Instance().Region() : UserData::Instance()->LastConnectedRegion());

    if (customGame) { // the player may wait for a friend as long as they like
        searchingText->Show("txtCreatingRoom");
        co_await engine::Until([] { return RoomClient::Instance().IsInRoom(); });
        // If the room names an invited friend, that name is shown and the code stays hidden.
        // Returning ends only this routine: the subscriptions from Initialize still react when the
        // friend enters or the connection is lost.
        if (const auto* invited = services::realtime::Find<std::string>(
                RoomClient::Instance().CurrentRoom()->properties, RoomKeys::InvitedNameKey))
            co_return searchingText->Show({"txtWaitingForFriend", {TextStyles::UsernameInText(*invited)}});
        searchingText->Show("txtRoomCode");
        roomCodeText->SetPlainText(RoomClient::Instance().CurrentRoom()->name);
        roomCode->SetActive(true);
        co_return;
    }
    const int trophies = GameController::match.player.trophies;
    const float seconds = Matchmaking::GetTimeToWaitForRealOpponent(currentMatchType, trophies);
    // Doesn't show the actual wait: a player who always appeared right on time would be recognizable as a bot.
    searchingText->Show({"txtEstimatedTime", {fmt::format("{:.0f}", Matchmaking::MATCH_FOUND_MAX_TIME)}});
    // This wait starts after the connection attempt, so a failed connection adds its whole timeout
    // to it.
    co_await engine::Seconds(seconds);
    StartBackupGameDueToNoMatchFound();
}

void CanvasFindingOpponent::StartBackupGameDueToNoMatchFound() {
    // The request is cancelled before the replacement starts, so that a real player doesn't enter
    // in the meantime.
    Matchmaking::Cancel();
    // Multiplayer turns into New and MultiplayerCoop into Coop, while a special event keeps its
    // type and id. For any other type no match is started, and the window just closes.
    if (currentMatchType == MatchType::Multiplayer) MatchStart::StartMatchmaking(MatchType::New);
    else if (currentMatchType == MatchType::MultiplayerCoop) MatchStart::StartMatchmaking(MatchType::Coop);
    else if (currentMatchType == MatchType::SpecialEvent)
        MatchStart::StartMatchmaking(MatchType::SpecialEvent, currentEventID);
    Close();
}

void CanvasFindingOpponent::GiveUpConnecting() {
    // Both callers are limited to custom games, so only the custom backend has to be cancelled.
    CustomMatchBackend::Cancel();
    Close();
    StandardUIController::ShowGenericPopup({.title = "txtUnableToConnect", .messages = {{"txtPleaseTryAgainLater"}}});
}

engine::Routine CanvasFindingOpponent::FindOpponent() {
    if (TutorialHooks::recordingFromQueue &&
        !GameController::IsMultiplayerGame()) { // pretends to search for another player
        // The queue has to hold at least one entry whenever recordingFromQueue is set for a match
        // without a real opponent.
        const NextMatchOverrides::Recording queued = NextMatchOverrides::Instance().recordingQueue.at(0);
        const float usual =
            Matchmaking::GetTimeToWaitForRealOpponent(currentMatchType, GameController::match.player.trophies);
        ShowSides(true);
        ShowSearch(UserData::Instance()->LastConnectedRegion());
        // This has to follow ShowSides(true), which switches the button on. Hiding it also makes
        // the close press ineffective.
        cancelButton->SetActive(!queued.hideCancelButton);
        // A negative matchmakingTime selects the usual wait: with -1 the player waits as long as
        // in a real search, with 0 not at all.
        co_await engine::Seconds(queued.matchmakingTime >= 0 ? queued.matchmakingTime : usual);
    }
    if (CassetteFinder::IsSearching()) { // the recording isn't known yet
        ShowSides(true);
        ShowSearch(UserData::Instance()->LastConnectedRegion());
        co_await WaitAtMost(recordingTimeoutSeconds, [] { return !CassetteFinder::IsSearching(); });
        // If the time ran out, this ends the search, and the window moves on to the opponent
        // regardless.
        CassetteFinder::Cancel();
    }
    ShowSides(false);
    // Quitting costs trophies only while this flag is set, which is during the wait below. The
    // flag is cleared before MatchEntry::StartGame, so OnAppQuit no longer deducts anything from
    // then on.
    isOpponentShown = true;
    co_await engine::Seconds(opponentFoundSeconds);
    isOpponentShown = false;
    MatchEntry::StartGame();
    if (!GameController::IsMultiplayerGame()) co_return;
    // Against another player, the match is entered only after the room information has been
    // synchronized. If that fails, a stranger is replaced, while any other match is cancelled and
    // aborted with a notice. Neither callback captures this window, so they don't depend on it
    // still being open.
    RoomSyncListener::Instance()->SyncRoomInformation(&MatchEntry::Enter, [] {
        if (GameController::IsWithStranger()) return MatchStart::ReplaceStranger();
        Matchmaking::Cancel();
        Ticker::Show("txtOtherPlayerJoinRoomFail", 2);
        MatchEntry::Abort();
    });
}

void CanvasFindingOpponent::CancelMatchmaking() {
    // The button is switched off further down, so repeated close presses can't cancel twice. It is
    // also hidden once the opponent is shown, when it is too late to leave.
    if (!cancelButton->IsActiveSelf()) return;
    engine::Log::Warning("Cancelling matchmaking");
    // The menu loads in the background while this window still exists. A routine left running
    // could finish its wait in that time and start a match after all.
    StopRoutines();
    searchingText->Show("txtCancellingSearch");
    cancelButton->SetActive(false);
    Matchmaking::Cancel();
    CustomMatchBackend::Cancel();
    CassetteFinder::Cancel();
    engine::SceneManager::LoadInBackground("StandardMenu");
}

void CanvasFindingOpponent::OnUpdate() {
    if (ClosePress()) CancelMatchmaking();
}

/// Players who have seen their opponent can't escape the match by closing the game.
void CanvasFindingOpponent::OnAppQuit() {
    if (!isOpponentShown) return;
    MatchEntry::GameStartDeductTrophies();
    if (GameController::IsSpecialEventGame()) UserData::Instance()->OnSpecialEventGameStart(currentEventID);
}
