#include "game/multiplayer/screens/MatchStart.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/core/time/NetworkInfo.h"
#include "game/device/AudioManager.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/lobby/CustomMatchBackend.h"
#include "game/multiplayer/screens/Arena.h"
#include "game/multiplayer/screens/ArenaPrefab.h"
#include "game/multiplayer/screens/CanvasFindingOpponent.h"
#include "game/multiplayer/screens/QuickMatchPopup.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

static void WaitInCustomRoom(MatchType type) { MatchStart::StartFindingOpponent(type, true); }
static const engine::PermanentSubscription waitsInCustomRooms(CustomMatchBackend::onRoomRequested, &WaitInCustomRoom);
static const engine::PermanentSubscription replacesStrangers(TDCore::onOpponentUnusableE, &MatchStart::ReplaceStranger);

/// Returns false, and tells the player, if a special event's match has no event id.
static bool CheckEventIsNamed(MatchType type, EventID eventId) {
    if (type != MatchType::SpecialEvent || eventId > EventID::NoEvent) return true;
    engine::Log::Error("Need Special event's event ID.");
    ToasterManager::Toast("txtFailedToStartGame");
    return false;
}

void MatchStart::StartMatchmaking(MatchType type, EventID eventId) {
    if (!CheckEventIsNamed(type, eventId)) return;
    AudioManager::FadeOut("Menu_Music", 2);
    if (type == MatchType::Coop || type == MatchType::CoopTutorial)
        MenuTutorialController::CheckContinueAction(MenuTutorialStep::CoopTutorialStarted);
    if (!GameController::IsMultiplayerMatchtype(type)) MatchSetup::CreateOpponent(type, eventId);
    const bool isTutorial = type == MatchType::Tutorial || type == MatchType::Tutorial2;
    if (isTutorial || !StandardUIController::Available()) return MatchEntry::StartGame();
    CanvasFindingOpponent::Open(type, false, false, eventId);
}

void MatchStart::StartFindingOpponent(MatchType type, bool isCustom, EventID eventId) {
    if (!CheckEventIsNamed(type, eventId)) return;
    if (!NetworkInfo::InternetReachable()) return ToasterManager::Toast("txtNoInternet");
    MatchSetup::CreateOpponent(type, eventId, true);
    CanvasFindingOpponent::Open(type, true, isCustom, eventId);
}

void MatchStart::ReplaceStranger() {
    Matchmaking::Cancel();
    Matchmaking::AvoidStrangers();
    Settlement::ReturnStake();
    const bool hasPlayed = TDCore::GameControl::Available() && TDCore::GameControl::Instance()->playTime > 0;
    const std::string name = TextStyles::UsernameInText(GameController::match.opponent.name);
    Ticker::Show(hasPlayed ? LocText("txtOpponentDisconnected", {name}) : "txtOtherPlayerJoinRoomFail", 2);
    StartMatchmaking(GameController::IsCoopGame() ? MatchType::Coop : MatchType::New);
}

void MatchStart::StartCoopGame() {
    if (!Arena::CheckDeck() || CoopEntries::Count() <= 0 || StartQueuedTutorial(true)) return;
    if (!ArenaCatalog::Current().showMatchPopup) return StartMatchmaking(MatchType::Coop);
    OpenQuickMatchPopup(MatchType::MultiplayerCoop, "txtCoopMode", [] {
        ArenaPrefab::StartGameWithArenaInfo(UserData::Instance()->GetArenaInfo(UserData::Instance()->Arena()),
                                            MatchType::MultiplayerCoop);
    });
}

bool MatchStart::StartQueuedTutorial(bool isCoop) {
    const auto timing = NextMatchOverrides::Instance().AssetTiming(isCoop);
    if (!timing) return false;
    const MatchType type = isCoop ? MatchType::CoopTutorial : MatchType::Tutorial2;
    if (timing == TutorialDB::TutorialAssetTiming::OnButton) StartMatchmaking(type);
    else
        OpenQuickMatchPopup(isCoop ? MatchType::MultiplayerCoop : MatchType::Multiplayer,
                            isCoop ? "txtCoopMode" : "txtPvpMode", [type] { StartMatchmaking(type); });
    return true;
}

void MatchStart::OpenQuickMatchPopup(MatchType type, const LocText& title, std::function<void()> onQuickMatch) {
    QuickMatchPopup::Open(type, title, MatchSetup::IsBoosted(type), std::move(onQuickMatch));
}
