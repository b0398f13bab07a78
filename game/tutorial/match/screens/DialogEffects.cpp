#include "game/tutorial/match/screens/DialogEffects.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/flow/SideDriver.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/screens/hud/Duelist.h"
#include "game/battle/screens/hud/PerkButtonList.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/screens/PingGraph.h"
#include "game/tutorial/lessons/TutorialReports.h"
#include "game/tutorial/match/screens/TutorialCoach.h"
#include "game/tutorial/match/screens/TutorialController.h"
#include "game/tutorial/match/screens/TutorialDialogController.h"
#include "game/tutorial/scripts/ScriptedRecording.h"

namespace dialog_effects {
namespace {

using namespace TDCore;
using Params = const ScriptParams&;
using Type = DialogDB::TutorialEventType;
using State = GameControl::GameState;

constexpr int defaultHammers = 90, defaultHearts = 3;

TutorialController& Tutorial() { return *TutorialController::Instance(); }
TutorialCoach& Coach() { return Tutorial().Coach(); }

void UntilLineEnds() {
    Tutorial().Dialog().OnAdvance([] {
        Coach().ClearHighlight();
        Coach().HideHand();
    });
}

template <void (TutorialCoach::*show)()> void ShowForLine(Params) {
    (Coach().*show)();
    UntilLineEnds();
}

// ---------------------------------------------------------------- the player's controls

void SetHammers(int hammers) {
    if (hammers >= 0) RscManager::SetRsc({hammers, 0}, true, true);
}

/// Makes the next tower as expensive as it would be after `count` purchases.
void SetTowerCount(int count) {
    if (count < 0) return;
    TowerManager::GetSide(true).spawnCounter = count;
    onRscChangedE(RscManager::GetResourceList(), false); // the button shows the price
}

void EnableBuild(Params p) {
    SetTowerCount(p.Int(1, 0));
    SetHammers(p.Int(0, defaultHammers));
    Coach().SetBuildButtonOpen(true);
    if (p.LooseBool(3, true)) Coach().BuildButtonHighlight();
    UntilLineEnds();
    if (p.LooseBool(2, true)) Tutorial().Dialog().OnAdvance([] { Coach().SetBuildButtonOpen(false); });
}

void DisableBuild(Params p) {
    SetTowerCount(p.Int(0, -1));
    Coach().SetBuildButtonOpen(false);
}

void QueueBuild(Params p) {
    const std::vector<int> cards = p.Ints(0), nodes = p.Ints(1);
    for (std::size_t i = 0; i < std::min(cards.size(), nodes.size()); ++i)
        Tutorial().buildQueue.push_back({cards[i], nodes[i]});
}

void QueueMerge(Params p) { std::ranges::copy(p.Ints(0), std::back_inserter(Tutorial().mergeQueue)); }

void EnableMerge(Params p) {
    std::vector<int>& allowed = Tutorial().mergeExceptions;
    Tutorial().preventMerging = false;
    std::ranges::copy(p.Ints(0), std::back_inserter(allowed));
    Tutorial().Dialog().OnAdvance(
        [] { Tutorial().preventMerging |= !std::exchange(Tutorial().mergeExceptions, {}).empty(); });
    if (!p.LooseBool(1)) return;

    std::vector<int> occupied = allowed;
    std::erase_if(occupied, [](int node) { return TowerManager::GetTowerOnNode(true, node) == nullptr; });
    if (occupied.size() >= 2) Coach().PlayHandAnimation(occupied[0], occupied[1]);
    UntilLineEnds();
}

void EnablePerks(Params p) {
    const int only = p.Int(0, -1);
    if (only >= 0) Coach().EnableSpecificPerkButton(only, p.LooseBool(1, true));
    else Coach().SetPerkButtonsOpen(true);
    if (p.LooseBool(2, true)) only >= 0 ? Coach().HighlightPerkButton(only) : Coach().HighlightPerkButtons();
    UntilLineEnds();
}

void DisablePerks(Params p) {
    if (p.LooseBool(0)) TutorialCoach::SetTowerAnimationSpeed(true, 0);
    Coach().SetPerkButtonsOpen(false);
}

void SetCardInventory(Params p) {
    if (p.empty() || p.size() > MatchSide::deckSize)
        return engine::Log::Error("Invalid number of cards passed to SetCardInventory event!");
    std::vector<const UnitTower*> towers;
    for (std::size_t i = 0; i < p.size(); ++i) towers.push_back(Tower_DB::GetByPlayerInfoStaticID(p.Int(i)));
    if (std::ranges::count(towers, nullptr) > 0) throw std::invalid_argument("No such card");
    Coach().PerkButtons().GetComponent<PerkButtonList>()->Show(towers);
}

// ---------------------------------------------------------------- towers

const UnitTower* CardOf(bool isPlayer, int deckIndex) {
    const auto deck = TowerManager::GetDeck(isPlayer);
    if (deckIndex < 0 || deckIndex >= std::ssize(deck)) throw std::out_of_range("No such deck slot");
    return deck[deckIndex];
}

void Remove(bool isPlayer, int node) {
    if (UnitTower* tower = TowerManager::GetTowerOnNode(isPlayer, node)) TowerManager::RemoveTowerImmediate(*tower);
}

void BuildTower(Params p) {
    const bool isPlayer = p.Bool(0);
    TowerManager::BuildTower({.prefab = CardOf(isPlayer, p.Int(1)),
                              .isPlayer = isPlayer,
                              .nodeId = p.Int(2),
                              .level = std::max(p.Int(3) - 1, 0),
                              .playStandardMergeEffect = false});
    RscManager::SpendRsc(p.Int(4), isPlayer);
}

void MergeTower(Params p) {
    const bool isPlayer = p.Bool(0);
    const UnitTower* second = TowerManager::GetTowerOnNode(isPlayer, p.Int(2));
    const int level = p.Int(5) >= 1 ? p.Int(5) - 1 : second != nullptr ? second->level + 1 : 0;
    const TowerContract result{
        .prefab = CardOf(isPlayer, p.Int(3)), .isPlayer = isPlayer, .nodeId = p.Int(4), .level = level};
    Remove(isPlayer, p.Int(1));
    Remove(isPlayer, p.Int(2));
    TowerManager::BuildTower(result);
}

void PurchaseUpgrade(Params p) {
    const bool isPlayer = p.Bool(0);
    if (isPlayer) {
        TowerUpgrades::Buy(true, p.Int(1));
    } else {
        const std::span<const int> held = RscManager::GetResourceList(false);
        const std::vector<int> before(held.begin(), held.end());
        TowerUpgrades::Repeat(false, p.Int(1));
        RscManager::SetRsc(before, false, false);
    }
    RscManager::SpendRsc(p.Int(2), isPlayer);
}

void GrantTowers(Params) {
    TutorialCoach::SetTowerAnimationSpeed(true, 1);
    for (UnitTower* tower : TowerManager::GetActiveTowerList(true)) tower->animations.Play(UnitAnimation::Spawn);
}

void ClearTowers(Params) {
    for (const bool isPlayer : {true, false}) TowerManager::DestroyAllTowers(isPlayer);
}

// ---------------------------------------------------------------- the progress of the match

void SetState(State state) {
    if (!GameControl::IsGameOver()) GameControl::Instance()->gameState = state;
    SpawnManager::Instance()->tutorial.isPaused = state == State::Paused;
}

void SpawnWave(Params p) {
    GameControl::StartGame();
    if (p.Int(0, -1) < 0) return;
    Wave wave = Tutorial().tutorialWaves.at(p.Int(0));
    wave.AssignSubwavePath(p.Int(1, -1));
    if (p.Int(2, -1) >= 0) wave.AssignSubwaveCount(p.Int(2));
    wave.AssignSubwaveCreep(p.Int(3, -1));
    if (p.Float(4, -1) >= 0) wave.AssignSubwaveHP(p.Float(4));
    if (p.Float(5, -1) >= 0) wave.AssignSubwaveSpacing(p.Float(5));
    Tutorial().SpawnWave(wave);
}

void StartGame(Params p) {
    if (p.LooseBool(1)) SetState(State::Init);
    Tutorial().StartRegularWaves(p.LooseBool(0));
}

void EndGame(Params) {
    TutorialHooks::preventGameEnd = false;
    GameControl::EndGame();
}

void SetHearts(Params p) {
    if (const int hearts = p.Int(0, defaultHearts); hearts >= 0 && hearts != GameControl::GetLife(true))
        onLifeChangedE(GameControl::Instance()->life = hearts);
}

void PlayMusic(Params p) {
    if (p.empty()) throw std::invalid_argument("The track number is missing");
    if (p.LooseInt(0) < 0) AudioBridge::StopGameMusic();
    else AudioBridge::PlayGameMusic(p.LooseInt(0));
}

// ---------------------------------------------------------------- the opponent

void SetOpponentProfile(Params p) {
    MatchSide& opponent = GameController::match.opponent;
    if (!p.Text(0).empty()) opponent.name = p[0];
    opponent.trophies = p.Int(1, opponent.trophies);
    opponent.avatar = p.Int(2, opponent.avatar);
    for (Duelist* shown : engine::SceneManager::FindAll<Duelist>()) shown->Show();
}

void EnableOpponent(Params p) {
    SetOpponentProfile(p);
    Coach().SetSideCovered(false, false);
}

void PlayCassette(Params p) {
    try {
        GameController::match.opponent.recording = LoadScriptedRecording(p.at(0), p.at(1));
        SideDriver::Seat("CassettePlayer", false, *GameControl::Instance()->object);
    } catch (const std::exception& failure) {
        engine::Log::Error("Error loading cassette data: {}", failure.what());
    }
}

/// Sends a spark for the creep that disappeared last, and for each that disappears from the player's board during this
/// line. If the first parameter is true, only shows the first spark, and sends it later.
void TransferCreep(Params p) {
    const auto send = [] { Coach().SendCreepSpark(Tutorial().lastCreepDeathPos); };
    if (p.LooseBool(0)) {
        Coach().HoldCreepSpark(Tutorial().lastCreepDeathPos);
        return Tutorial().Dialog().OnAdvance(send);
    }
    send();
    UnitCreep::OnUnitDespawn.Subscribe(&Coach(), [](UnitCreep& creep) {
        if (creep.IsPlayer) Coach().SendCreepSpark(creep.GetPos());
    });
    Tutorial().Dialog().OnAdvance([] { UnitCreep::OnUnitDespawn.Unsubscribe(&Coach()); });
}

// ---------------------------------------------------------------- the screen

void SkipButtonStatus(Params p) {
    TutorialDialogController& dialog = Tutorial().Dialog();
    dialog.ShowSkipTutorialButton(dialog.KeepSkipButtonActive = p.LooseBool(0, true));
}

void DisablePingGraphs(Params) {
    for (auto* graph : engine::SceneManager::FindAll<PingGraph>(true)) graph->object->SetActive(false);
}

const std::map<Type, void (*)(Params)> effects{
    {Type::None, [](Params) {}},
    {Type::SetGoal, [](Params) {}}, // the dialog controller handles this type itself

    {Type::EnableBuild, &EnableBuild},
    {Type::DisableBuild, &DisableBuild},
    {Type::QueueBuild, &QueueBuild},
    {Type::QueueMerge, &QueueMerge},
    {Type::EnableMerge, &EnableMerge},
    {Type::DisableMerge, [](Params) { Tutorial().preventMerging = true; }},
    {Type::EnablePerks, &EnablePerks},
    {Type::DisablePerks, &DisablePerks},
    {Type::SetCardInventory, &SetCardInventory},
    {Type::SetHammers, [](Params p) { SetHammers(p.Int(0, defaultHammers)); }},
    {Type::SetHearts, &SetHearts},

    {Type::BuildTower, &BuildTower},
    {Type::MergeTower, &MergeTower},
    {Type::PurchaseUpgrade, &PurchaseUpgrade},
    {Type::DeleteTower, [](Params p) { Remove(p.Bool(0), p.Int(1)); }},
    {Type::GrantTowers, &GrantTowers},
    {Type::ClearTowers, &ClearTowers},

    {Type::PauseGame, [](Params) { SetState(State::Paused); }},
    {Type::ResumeGame, [](Params) { SetState(State::Playing); }},
    {Type::SpawnWave, &SpawnWave},
    {Type::ClearCreeps, [](Params) { SpawnManager::Instance()->DestroyAllCreeps(); }},
    {Type::StartGame, &StartGame},
    {Type::EndGame, &EndGame},
    {Type::PreventGameEnd, [](Params) { TutorialHooks::preventGameEnd = true; }},
    {Type::AllowGameEnd, [](Params) { TutorialHooks::preventGameEnd = false; }},
    {Type::PlayMusic, &PlayMusic},
    {Type::FlagTutorialStep,
     [](Params p) { Tutorial().TutorialStep = p.Int(0, -1) >= 0 ? p.Int(0) : Tutorial().TutorialStep; }},
    {Type::SendTrackingEvent, [](Params p) { Report::TutorialStepReached(p.empty() ? "tutorial_step" : p[0]); }},

    {Type::DisableOpponent, [](Params) { Coach().SetSideCovered(false, true); }},
    {Type::EnableOpponent, &EnableOpponent},
    {Type::OpponentNickname, &SetOpponentProfile},
    {Type::PlayCassette, &PlayCassette},
    {Type::TransferCreep, &TransferCreep},

    {Type::HammerHighlight, &ShowForLine<&TutorialCoach::HammerHighlight>},
    {Type::HeartHighlight, &ShowForLine<&TutorialCoach::HeartHighlight>},
    {Type::PerkHighlight, &ShowForLine<&TutorialCoach::HighlightPerkButtons>},
    {Type::HandOnBuildIndependent, &ShowForLine<&TutorialCoach::KeepHandOnBuildButton>},
    {Type::HighlightDamageZone, [](Params) { Coach().HighlightDamageZone(); }},
    {Type::ShowBuildTips, [](Params) { Coach().ShowBuildTips(true); }},
    {Type::HideBuildTips, [](Params) { Coach().ShowBuildTips(false); }},
    {Type::ShowMergeTips, [](Params) { Coach().ShowMergeTips(true); }},
    {Type::HideMergeTips, [](Params) { Coach().ShowMergeTips(false); }},
    {Type::SkipButtonStatus, &SkipButtonStatus},
    {Type::AllowLineSkipping, [](Params p) { Tutorial().Dialog().AllowLineSkipping = p.LooseBool(0, true); }},
    {Type::DisablePingGraphs, &DisablePingGraphs},
    {Type::OverridePostgameUI,
     [](Params p) {
         TutorialHooks::simplifiedResult = {p.Int(0), !p.Bool(1)};
     }},
};

} // namespace
} // namespace dialog_effects

void ApplyDialogEvent(const DialogDB::TutorialEvent& event) {
    dialog_effects::effects.at(event.eventType)(event.eventParams);
}
