/*
 * Leads from the menu into a match. StartFindingOpponent checks the connection, creates an
 * opponent and passes through OpenFindingOpponentWindow to StartMatchmaking, which comes back to
 * the same method to start the game. The flag isFinding ends this circle: it is true only on the
 * way in.
 */
#include "game/ui/menu/MatchStart.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/device/NetworkInfo.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/ArenaCatalog.h"
#include "game/progression/arenas/screens/Arena.h"
#include "game/progression/arenas/screens/ArenaPrefab.h"
#include "game/device/AudioManager.h"
#include "game/ui/framework/ToasterManager.h"

void MatchStart::StartMatchmaking(MatchType type, EventID eventId) {
    AudioManager::FadeOut("Menu_Music", 2);
    // Must precede StartGame, which the lines below reach on either path.
    if (!GameController::IsMultiplayerMatchtype(type)) MatchSetup::CreateOpponent(type, eventId);
    if (type == MatchType::Tutorial || type == MatchType::Tutorial2) return MatchEntry::StartGame();
    OpenFindingOpponentWindow(type, false, false, eventId);
}

void MatchStart::StartFindingOpponent(MatchType type, bool isCustom, EventID eventId) {
    if (!NetworkInfo::InternetReachable()) return ToasterManager::Toast("txtNoInternet");
    MatchSetup::CreateOpponent(type, eventId);
    OpenFindingOpponentWindow(type, true, isCustom, eventId);
}

void MatchStart::OpenFindingOpponentWindow(MatchType type, bool isFinding, bool, EventID eventId) {
    if (!isFinding) return MatchEntry::StartGame();
    // The original type ends here: the match goes on as Coop or New.
    StartMatchmaking(GameController::MatchIsCoop(type) ? MatchType::Coop : MatchType::New, eventId);
}

void MatchStart::StartCoopGame() {
    // Needs a valid deck and at least one remaining coop game; this method doesn't lower the count
    // itself.
    if (!Arena::CheckDeck() || PlayerPrefsHandler::CoopModeCount.Get() <= 0) return;
    if (!ArenaCatalog::Current().showMatchPopup) return StartMatchmaking(MatchType::Coop);
    // With showMatchPopup, the match starts with the player's current arena instead of through
    // StartMatchmaking.
    OpenQuickMatchPopup(MatchType::MultiplayerCoop, "txtCoopMode", [] {
        ArenaPrefab::StartGameWithArenaInfo(ArenaCatalog::Current().GetArenaInfo(UserData::Instance()->Arena()),
                                            MatchType::MultiplayerCoop);
    });
}

// Calls onQuickMatch at once, before returning. It mustn't be empty, as calling an empty
// std::function throws.
void MatchStart::OpenQuickMatchPopup(MatchType, const LocText&, std::function<void()> onQuickMatch) { onQuickMatch(); }
