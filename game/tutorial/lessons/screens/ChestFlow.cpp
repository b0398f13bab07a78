/*
 * Runs the introduction to chests as a state machine on top of the menu. OnStart subscribes to
 * menu actions, slot changes and the arena list, then enters the first state. OnAction looks up
 * the next state in a table, while OnSlotsChanged supplies the one change that no action causes,
 * the end of the countdown. SetChestFTUECurrentState then sets the panels, fingers and highlights
 * anew for the state. It also hides the hand, so code that points the hand has to run after that.
 */
#include "game/tutorial/lessons/screens/ChestFlow.h"

#include "game/battle/match/GameController.h"
#include "game/cards/chests/FirstChest.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/multiplayer/screens/Arena.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/shell/MenuTutorialInterface.h"

static const engine::Registered<ChestFlow> registeredChestFlow;
// The state isn't emptied again in this class, so this stays true after the last step for as long
// as the component exists.
static const StartupCheck::Quiet quietDuringChestFlow{
    [] { return ChestFlow::Available() && ChestFlow::Instance()->ChestFTUECurrentState().has_value(); }};

void ChestFlow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("hand", hand);
}

void ChestFlow::OnStart() {
    if (GameController::match.type != MatchType::Tutorial || NbGameManager::settings.autoOpenChests ||
        !ChestSaveContainer::Instance()->Slot(0).IsWaiting())
        return;
    // The hook is static and can outlive this component, so it asks for the instance on every
    // call.
    FirstChest::isOpening = [] {
        return Available() && Instance()->chestFTUEstate == ChestFTUEState::ChestOpenForRewardCollection;
    };
    MenuTutorialController::onAction.Subscribe(this, &ChestFlow::OnAction);
    ChestSaveContainer::OnSlotsChanged.Subscribe(this, &ChestFlow::OnSlotsChanged);
    // The arena list can also be opened at other times, so the hand needs the state that follows a
    // press on the play button.
    Arena::onArenasShown.Subscribe(this, [this](engine::SceneObject& firstCard) {
        if (chestFTUEstate == ChestFTUEState::PlayClicked) hand->PointAt(*firstCard.FindDeep("Start"));
    });
    SetChestFTUECurrentState(ChestFTUEState::ShowFirstChest);
}

void ChestFlow::OnSlotsChanged() {
    // The state check keeps later slot changes from pulling the introduction back to this step.
    if (chestFTUEstate == ChestFTUEState::ChestUnlockTimerStart && ChestSaveContainer::Instance()->Slot(0).readyToOpen)
        SetChestFTUECurrentState(ChestFTUEState::ChestUnlockTimerEnd);
}

void ChestFlow::OnAction(MenuTutorialStep action, engine::SceneObject* window) {
    using enum ChestFTUEState;
    using Action = MenuTutorialStep;
    // An action that has no row for the current state is ignored. The state RosterClicked is
    // entered when a card is selected, and upgrading is optional from there: RosterSwapFinished
    // leads to CardSelected either directly or by way of CardUpgraded. A chest selected during the
    // countdown skips ChestUnlockTimerEnd in the same way.
    static constexpr std::tuple<ChestFTUEState, Action, ChestFTUEState> transitions[] = {
        {ShowFirstChest, Action::ChestSlotSelected, ChestPrefabClicked},
        {ChestPrefabClicked, Action::UnlockStarted, ChestUnlockTimerStart},
        {ChestUnlockTimerStart, Action::ChestSelected, ChestOpenForRewardCollection},
        {ChestUnlockTimerEnd, Action::ChestSelected, ChestOpenForRewardCollection},
        {ChestOpenForRewardCollection, Action::PopupClosed, RewardsCollected},
        {RewardsCollected, Action::RosterClicked, OpenUpgradePage},
        {OpenUpgradePage, Action::CardSelected, RosterClicked},
        {RosterClicked, Action::CardUpgraded, CardUpgraded},
        {RosterClicked, Action::RosterSwapFinished, CardSelected},
        {CardUpgraded, Action::RosterSwapFinished, CardSelected},
        {CardSelected, Action::HomeClicked, HomeClicked},
        {HomeClicked, Action::PvpButtonClicked, PlayClicked}};
    for (const auto& [from, when, to] : transitions) {
        if (chestFTUEstate != from || action != when) continue;
        SetChestFTUECurrentState(to);
        // The hand is pointed after the state change, which would hide it again. The actions of
        // these two rows have to come with their window, because the button is searched for in it.
        if (to == ChestPrefabClicked) hand->PointAt(window->GetComponent<ChestPurchaseWindow>()->UnlockButton());
        if (to == RosterClicked) hand->PointAt(*window->FindDeep("Select"));
        return;
    }
}

void ChestFlow::SetChestFTUECurrentState(ChestFTUEState state) {
    using enum ChestFTUEState;
    using Finger = MenuTutorialInterface::Finger;
    MenuTutorialInterface& menu = *MenuTutorialInterface::Instance();
    chestFTUEstate = state;
    hand->Hide();
    menu.SetActiveChestFtueAcceptRewardPanel(state == ShowFirstChest);
    menu.SetActiveUpgradeFtueAcceptPanel(state == RewardsCollected);
    menu.SetActiveEquippedFtueAcceptPanel(state == CardSelected);
    menu.SetActiveFingerPoint(Finger::Chest, state == ShowFirstChest || state == ChestUnlockTimerEnd);
    menu.SetActiveFingerPoint(Finger::Upgrade, state == RewardsCollected);
    menu.SetActiveFingerPoint(Finger::Home, state == CardSelected);
    menu.SetActiveFingerPoint(Finger::Play, state == HomeClicked);
    switch (state) {
    case ShowFirstChest:
    case ChestUnlockTimerStart:
    case ChestUnlockTimerEnd: return menu.HighlightChestSlot(true);
    case RewardsCollected:
        // This is stored as soon as the rewards are collected, not when the introduction reaches
        // its last step.
        PlayerPrefsHandler::TutorialOneComplete.Set(1);
        PlayerPrefsHandler::SetIsTutorialEverShown(0);
        return ShowFtueOverlay(*menu.NavBarButton(0), 0);
    case CardSelected: return ShowFtueOverlay(*menu.NavBarButton(1), 0);
    // These copies go into the chest, so that the player can upgrade their first card. They must be added before its
    // cards are drawn.
    case ChestOpenForRewardCollection:
        NextMatchOverrides::Instance().cardQueue.push_back({.card = 0, .copies = 4});
        return menu.HighlightUIElement(false);
    case OpenUpgradePage: PointAtNewCard(); [[fallthrough]];
    default: return menu.HighlightUIElement(false);
    }
}

void ChestFlow::ShowFtueOverlay(engine::SceneObject& element, float delay) {
    CallLater(delay, [element = engine::Ref(&element)] {
        MenuTutorialInterface::Instance()->HighlightTransform(*element, true);
    });
}

void ChestFlow::PointAtNewCard() {
    // Without a card outside the deck, or without a tile for it, the hand stays hidden and the
    // step goes on.
    const PlayerInfoStatic* card = Inventory::Instance()->GetNonSelectedPlayer();
    const PlayerPrefab* tile = card != nullptr ? InventoryDisplay::Instance()->GetPlayerPrefab(card->id) : nullptr;
    if (tile != nullptr) hand->PointAt(tile->Owner());
}
