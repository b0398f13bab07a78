#include "game/battle/screens/results/PostGameUIController.h"

#include "engine/ui/widgets/Slider.h"
#include "game/ads/screens/AdOffer.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/screens/hud/UIHUD.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/screens/results/MatchRewards.h"
#include "game/battle/screens/results/SideResult.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/settings/Experiments.h"
#include "game/core/texts/AmountText.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/stats/GameStatTracker.h"
#include "game/ui/cards/CardStyle.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/popups/GenericPopup.h"

#include <algorithm>
#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<PostGameUIController> registeredPostGameUIController;

static constexpr float optionsDelay = 2;
static constexpr int firstArenaWithBoost = 2;
/// Index of a co-op wave. Players who get further than this are as pleased as after a win.
static constexpr int lastModestCoopWave = 11;
static constexpr int fightersThatADeckNeeds = 3;
static constexpr int hammersWorthAWord = 700, towersForAStart = 5, towersThatFillABoard = 15;

static std::string WaveReached() { return std::to_string(SpawnManager::GetCurrentWaveIndex() + 1); }

static std::string TimePlayed() {
    const auto seconds = static_cast<int>(GameControl::Instance()->totalGameTime);
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

/// Returns the sum of the cards' levels, as the cards' windows show them.
static int SumOfLevels(const MatchSide& side) {
    int sum = 0;
    for (const MatchCard& card : side.deck)
        if (const PlayerInfoStatic* info = UI::FindCard(card.id)) sum += info->DisplayLevelAt(card.level);
    return sum;
}

/// Returns what decided the match, or how a co-op match compares with the player's best.
static LocText Reason(MatchResult result) {
    const GameControl& match = *GameControl::Instance();
    if (match.hasSurrendered && result == MatchResult::Lose) return "txtYouSurrendered";
    if (match.opponentSurrendered)
        return {"txtOpponentSurrendered", {TextStyles::UsernameInText(GameController::match.opponent.name)}};
    if (GameController::IsCoopGame()) {
        if (!GameController::CountsForPlayer()) return LocText::Final({});
        const int best = Settlement::Last().previousBestWave;
        if (SpawnManager::GetCurrentWaveIndex() + 1 > best) return {"txtNewBestWave", {WaveReached()}};
        return {"txtBestWave", {std::to_string(best)}};
    }
    if (match.hasSurrendered && GameController::IsTutorialGame()) return LocText::Final({}); // the lesson was skipped
    const bool wasBoss = SpawnManager::IsBossWave();
    if (result == MatchResult::Win && match.aiLife == 0)
        return {wasBoss ? "txtWonByBoss" : "txtWonByCreeps", {TimePlayed()}};
    if (result == MatchResult::Lose && match.life == 0)
        return {wasBoss ? "txtLostToBoss" : "txtLostToCreeps", {TimePlayed()}};
    if (result == MatchResult::Lose) return "msgConnLost"; // the player had lives left, and didn't surrender
    return LocText::Final({});
}

static bool HasTooFewFighters() {
    const auto fights = [](const MatchCard& card) {
        const PlayerInfoStatic* info = UI::FindCard(card.id);
        return info != nullptr && (info->category1 == CardRole::Attack || info->category1 == CardRole::AOE);
    };
    return std::ranges::count_if(GameController::match.player.deck, fights) < fightersThatADeckNeeds;
}

static bool HasUpgradeableCards() {
    return std::ranges::any_of(GameController::match.player.deck, [](const MatchCard& card) {
        const PlayerInfoStatic* info = UI::FindCard(card.id);
        return info != nullptr && info->IsUpgradeable();
    });
}

/// Returns what the loser could do better, starting with the most obvious. Only suggests what they could have done.
static LocText Advice() {
    const bool hasStarted = TowerManager::GetSide(true).spawnCounter >= towersForAStart;
    const bool hasOwnCards = !GameController::IsSpecialEventGame(); // an event may choose the cards
    if (hasStarted && hasOwnCards && HasTooFewFighters()) return "TipFighters";
    const int hammers = RscManager::GetRscAmount(true);
    if (hammers >= hammersWorthAWord && TowerUpgrades::AnyLeft(true))
        return {"txtLostWithHammers", {GroupedText(hammers)}};
    if (!hasStarted) return "TipBuild";
    const auto& merges = TowerManager::GetSide(true).towerMergeCount;
    const bool hasMerged = std::ranges::any_of(merges, [](const auto& ofCard) { return ofCard.second > 0; });
    if (TowerManager::GetSide(true).spawnCounter >= towersThatFillABoard && !hasMerged) return "TipHowToMerge";
    bool hasUpgraded = false;
    for (int slot = 0; slot < MatchSide::deckSize; ++slot) hasUpgraded |= TowerUpgrades::LevelOfSlot(true, slot) > 0;
    if (!hasUpgraded) return "TipUpgrades";
    if (SpawnManager::IsBossWave()) return "TipBoss";
    const bool wasOutranked = SumOfLevels(GameController::match.opponent) > SumOfLevels(GameController::match.player);
    return wasOutranked && hasOwnCards && HasUpgradeableCards() ? "TipCardLevels" : "TipMergeHigher";
}

/// Returns how much of an arena's trophy range `trophies` cover, from 0 to 1. The arena is the one that a player with
/// `trophiesInArena` trophies is in.
static float ShareOfArena(int trophies, int trophiesInArena) {
    const ArenaCatalog& arenas = ArenaCatalog::Current();
    const int begin = arenas.GetCurrentArenaTrophy(trophiesInArena), end = arenas.GetNextArenaTrophy(trophiesInArena);
    return end > begin ? std::clamp(static_cast<float>(trophies - begin) / static_cast<float>(end - begin), 0.0f, 1.0f)
                       : 1;
}

void PostGameUIController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("ribbon", ribbon)("resultHeader", resultHeader)("rays", rays)("reasonText", reasonText)("vsText", vsText);
    f("player", player)("opponent", opponent)("rewards", rewards)("trophyProgress", trophyProgress)("arenaText",
                                                                                                    arenaText);
    f("trophyParticles", trophyParticles);
    f("advicePanel", advicePanel)("adviceText", adviceText);
    f("mvpContainer", mvpContainer)("mvpIcon", mvpIcon)("mvpCardName", mvpCardName);
    f("mvpPlayerName", mvpPlayerName)("mvpDamageOutput", mvpDamageOutput);
    f("postGameOptions", postGameOptions)("standardOkButton", standardOkButton);
    f("rematchButtonContainer", rematchButtonContainer)("rematchButton", rematchButton)("BoostButton", BoostButton);
    f("canvasMultiplayer", canvasMultiplayer)("canvasMultiplayerTutorial", canvasMultiplayerTutorial);
    f("praise", praise)("continueHand", continueHand)("tutorial2Elements", tutorial2Elements)("tutorialCardSlots",
                                                                                              tutorialCardSlots);
    f.Method("StartTutorial2", this, &PostGameUIController::StartTutorial2);
    f.Method("ShowMainMenu", this, &PostGameUIController::ShowMainMenu);
    f.Method("StartRematch", this, &PostGameUIController::StartRematch);
    f.Method("StartNewRound", this, &PostGameUIController::StartNewRound);
    f.Method("BoostButtonClicked", this, &PostGameUIController::BoostButtonClicked);
}

// ---------------------------------------------------------------- the result

void PostGameUIController::MultiplayerGameOver(MatchResult result) {
    endStateResult = result;
    object->SetActive(true);
    if (result == MatchResult::None) { // there is no result to show, only a way to continue
        canvasMultiplayer->SetActive(false);
        return canvasMultiplayerTutorial->SetActive(true);
    }
    const bool isDuel = !GameController::IsCoopGame();
    player->Show(true, isDuel && result == MatchResult::Win);
    opponent->Show(false, isDuel && result == MatchResult::Lose);
    ShowHeader();
    ShowTrophies();
    MergeGameStatTracker::ReportMVP();
    if (TutorialHooks::simplifiedResult) ShowPraise();
    else ShowMVP();
    rewards->Show();
    if (GameController::CountsForPlayer() &&
        (isDuel ? result == MatchResult::Win : SpawnManager::GetCurrentWaveIndex() > lastModestCoopWave))
        onPleasingMatch();
    StartRoutine(WarnAboutFullDisk());
    CallLater(optionsDelay, &PostGameUIController::ShowOptions);
}

engine::Routine PostGameUIController::WarnAboutFullDisk() {
    co_await engine::Until(&MatchHistoryFile::TakeFailure); // a slow disk may fail long after the match's end
    Ticker::Show("txtMatchNoDiskSpace", 5);
}

void PostGameUIController::ShowHeader() {
    const bool isCoop = GameController::IsCoopGame();
    const bool isWon = endStateResult == MatchResult::Win, isLost = endStateResult == MatchResult::Lose && !isCoop;
    resultHeader->Show(isCoop ? "txtMatchComplete" : isWon ? "txtWon" : isLost ? "txtLost" : "txtTie");
    ribbon->SetPicture(isWon ? "UI/ribbon" : isLost ? "UI/ribbon_red" : "UI/ribbon_blue");
    rays->SetActive(isWon || isCoop);
    reasonText->Show(Reason(endStateResult));
    const bool needsAdvice = isLost && GameControl::GetLife(true) == 0 && !GameControl::Instance()->hasSurrendered;
    advicePanel->SetActive(needsAdvice);
    if (needsAdvice) adviceText->Show(Advice());
    vsText->Show(isCoop ? LocText("txtWaveNumber", {WaveReached()}) : LocText("txtVersus"));
    if (isWon) AudioBridge::OnPlayerWon();
    if (isLost) AudioBridge::OnPlayerLost();
}

void PostGameUIController::ShowTrophies() {
    const MatchDescription& match = GameController::match;
    const bool counts = GameController::CountsForPlayer() && !GameController::IsCoopGame() &&
                        !GameController::IsSpecialEventGame() && !match.isCustom;
    trophyProgress->object->SetActive(counts);
    if (!counts || endStateResult == MatchResult::Draw) return;

    const MatchOutcome& outcome = Settlement::Last();
    const int before = outcome.previousTrophies, now = before + outcome.trophyChange, lower = std::min(before, now);
    player->ShowTrophies(outcome.trophyChange, now);
    trophyProgress->SetValue(ShareOfArena(before, lower));
    trophyParticles->SetActive(outcome.trophyChange > 0);
    auto filling = engine::Tween::Start(
        this, engine::Count(trophyProgress->Value(), ShareOfArena(now, lower), 0.7f,
                            [this](double share) { trophyProgress->SetValue(static_cast<float>(share)); }));
    filling.PrependInterval(1);
    const int arena = ArenaCatalog::Current().GetCurrentArenaLevel(now);
    if (arena > ArenaCatalog::Current().GetCurrentArenaLevel(before)) {
        arenaText->SetText(""); // until the bar is full
        filling.OnComplete([this, arena] {
            arenaText->Show({"txtArenaReached", {LocText("txtArena" + std::to_string(arena) + "Name").Get()}});
            arenaText->GetComponent<Pulse>()->Play();
        });
    }
    const int theirs = endStateResult == MatchResult::Win ? match.arena.trophyLose : match.arena.trophyWin;
    opponent->ShowTrophies(theirs, std::max(0, match.opponent.trophies + theirs));
}

void PostGameUIController::ShowPraise() {
    const TutorialHooks::SimplifiedResult shown = *std::exchange(TutorialHooks::simplifiedResult, {});
    mvpContainer->SetActive(false);
    praise->SetActive(true);
    for (const auto& each : tutorial2Elements) each->SetActive(shown.showCharacters);
    for (int i = 0; const auto& card : tutorialCardSlots) card->SetActive(i++ < shown.cards);
}

void PostGameUIController::ShowMVP() {
    const TowerPerformance best = GameControl::Instance()->statistics.GetTowerMVP();
    const PlayerInfoStatic* card = UI::FindCard(best.cardId);
    mvpContainer->SetActive(card != nullptr);
    if (card == nullptr) return;
    const MatchSide& owner = GameController::match.Side(best.isPlayer);
    mvpIcon->SetPicture(CardStyle::GetPathToPlayerSprite(*card));
    mvpCardName->Show({"txtBestTower", {card->Name()}});
    TextStyles::ShowUsername(*mvpPlayerName, owner.name, owner.isVip);
    mvpDamageOutput->SetText(GroupedText(static_cast<int>(std::min(best.damage, 2e9f))));
}

// ---------------------------------------------------------------- what the player can do next

/// Returns whether the player can pay for another match: a daily entry in co-op, or otherwise the arena's bet.
static bool CanPayAgain() {
    if (GameController::IsCoopGame()) return CoopEntries::Count() > 0;
    return UserData::Instance()->FreemiumCurrency() >= GameController::match.arena.betAmount;
}

void PostGameUIController::ShowOptions() {
    // Special events can't be played again from here. Their runs continue on the events page.
    const bool mayPlayAgain = Experiments::Value("enablePlayAgain") == 1 && !GameController::IsTutorialGame() &&
                              GameController::CountsForPlayer() && !GameController::IsInCustomMatch() &&
                              !GameController::IsSpecialEventGame() && CanPayAgain();
    standardOkButton->SetActive(!mayPlayAgain);
    rematchButtonContainer->SetActive(mayPlayAgain);
    const MatchType type = GameController::match.type; // only bots offer a rematch: another player has left the room
    rematchButton->SetActive(type == MatchType::New || type == MatchType::Rematch);
    BoostButton->SetActive(MayBoost());
    continueHand->SetActive(GameController::IsTutorialGame());
    postGameOptions->SetActive(true);
}

void PostGameUIController::ShowMainMenu() {
    if (GameController::CountsForPlayer()) NbPrefs::SetInt("tutChestcomplete", 1);
    OverrideFader::FadeTo("StandardMenu");
}

void PostGameUIController::StartTutorial2() {
    PlayerPrefsHandler::TutorialTwoComplete.Set(0);
    OverrideFader::FadeTo("StandardMenu");
}

void PostGameUIController::StartRematch() { MatchStart::StartMatchmaking(MatchType::Rematch); }

void PostGameUIController::StartNewRound() {
    // The new opponent or partner is a bot, even after a match with another player.
    MatchStart::StartMatchmaking(GameController::IsCoopGame() ? MatchType::Coop : MatchType::New);
}

bool PostGameUIController::MayBoost() const {
    using namespace StandardUIConditions;
    const MatchOutcome& outcome = Settlement::Last();
    return outcome.result == MatchResult::Win && !outcome.isBoosted && RewardedAdAvailable() &&
           EarnedCoinsLastMatch() && !IsCoopGame() && !IsSpecialEventGame() && ReachedArena(firstArenaWithBoost) &&
           !IsPayer() && !TutorialActive();
}

void PostGameUIController::BoostButtonClicked() {
    if (showingAd) return;
    showingAd = true;
    AdOffer::Play("postgame_boosted", [screen = engine::Ref<PostGameUIController>(this)](bool isRewarded) {
        if (isRewarded) Settlement::PostgameBoostGameOverEconomy();
        if (screen) screen->OnAdDone(isRewarded);
    });
}

void PostGameUIController::OnAdDone(bool isRewarded) {
    showingAd = false;
    if (!isRewarded) return;
    BoostButton->SetActive(false);
    ShowTrophies();
    rewards->Show();
}

} // namespace TDCore
