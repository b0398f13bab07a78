#include "game/ui/shell/MenuTutorialInterface.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/Spotlight.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/MainMenuTopBar.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<MenuTutorialInterface> registeredMenuTutorialInterface;

void MenuTutorialInterface::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("canvas", canvas)("highlightOverlay", highlightOverlay)("fingers", fingers);
    f("chestFtueAcceptReward", chestFtueAcceptReward)("upgradeFtueAccept", upgradeFtueAccept)("equippedFtueAccept",
                                                                                              equippedFtueAccept);
    f("tutorialProgress", tutorialProgress)("tutorialBar", tutorialBar)("tutorialText", tutorialText)("nextTutorial",
                                                                                                      nextTutorial);
    f("pvpButton", pvpButton)("coopButton", coopButton)("coopChestButton", coopChestButton);
    f("trophyRoadTransform", trophyRoadTransform)("chestSlotTransform", chestSlotTransform);
    f("arenaRoadTransform", arenaRoadTransform)("mainMenuSlotTransform", mainMenuSlotTransform);
    f("questButton", questButton)("freeButtons", freeButtons)("friendButton", friendButton)("menuTopBar", menuTopBar);
    f("pages", pages)("navBarButtons", navBarButtons);
}

void MenuTutorialInterface::OnStart() {
    StandardUIController::Instance()->OnPageChanged.Subscribe(this, &MenuTutorialInterface::OnPageChanged);
    for (const auto& [button, press] : {std::pair(pvpButton, Press::PvpButtonClicked),
                                        {coopButton, Press::CoopButtonClicked},
                                        {coopChestButton, Press::CoopChestClicked}})
        if (button) button->onClick.Subscribe(this, [press = press] { OnPressed(press); });
}

void MenuTutorialInterface::OnPageChanged(StandardMenuPage page) {
    switch (page) {
    case StandardMenuPage::Inventory: return OnPressed(Press::RosterClicked);
    case StandardMenuPage::MainMenu: return OnPressed(Press::HomeClicked);
    case StandardMenuPage::Shop: return OnPressed(Press::ShopClicked);
    case StandardMenuPage::Events: return OnPressed(Press::EventsClicked);
    case StandardMenuPage::Social: return;
    }
}

// ---------------------------------------------------------------- highlights

void MenuTutorialInterface::HighlightUIElement(bool active, const ScreenTarget& target, bool aboveWindows) {
    canvas->ownOrder = active && (aboveWindows || NbModal::ModalOpen());
    if (active) highlightOverlay->Show(target);
    else highlightOverlay->Hide();
}

void MenuTutorialInterface::Highlight(engine::SceneObject* element, bool show, glm::vec2 factors, glm::vec2 offset) {
    if (!show) HighlightUIElement(false);
    else if (element != nullptr) HighlightUIElement(true, ScreenTarget(*element).Scaled(factors).Moved(offset));
}

void MenuTutorialInterface::HighlightTransform(engine::SceneObject& element, bool show) {
    if (element.GetComponent<engine::RectTransform>() != nullptr) Highlight(&element, show, glm::vec2(1.1f));
    else engine::Log::Error("Tried to highlight transform {} but it has no rect!", element.name);
}

void MenuTutorialInterface::HighlightMainMenuSlot(bool show) {
    if (!mainMenuSlotTransform) return;
    const auto area = [](const engine::RectTransform* rect) { return rect->Width() * rect->Height(); };
    const auto rects = mainMenuSlotTransform->GetComponentsInChildren<engine::RectTransform>(true);
    Highlight(std::ranges::max(rects, {}, area)->object, show, glm::vec2(1.05f));
    SetActiveFingerPoint(Finger::Arena, show && UserData::Instance()->Arena() == 0);
}

void MenuTutorialInterface::HighlightArenaRoadReward(int rewardId, glm::vec2 factors, glm::vec2 offset) {
    if (findRoadReward) Highlight(findRoadReward(rewardId), true, factors, offset);
}

void MenuTutorialInterface::EndHighlights() {
    HighlightUIElement(false);
    SetActiveFingerPoint(Finger::Play, false);
    SetActiveFingerPoint(Finger::Arena, false);
}

// ---------------------------------------------------------------- hands and panels

engine::SceneObject* MenuTutorialInterface::TargetOf(Finger finger) const {
    switch (finger) {
    case Finger::Upgrade: return NavBarButton(0);
    case Finger::Home: return NavBarButton(1);
    case Finger::Shop: return NavBarButton(2);
    case Finger::Events: return NavBarButton(3);
    case Finger::Play: return Of(pvpButton);
    case Finger::Coop: return Of(coopButton);
    case Finger::CoopChest: return Of(coopChestButton);
    case Finger::Trophy: return trophyRoadTransform.Get();
    case Finger::Chest: return chestSlotTransform.Get();
    case Finger::Quest: return questButton.Get();
    case Finger::Arena: return mainMenuSlotTransform.Get();
    case Finger::Roster: return hands.at(finger)->object->Parent();
    }
    return nullptr;
}

PointingHand& MenuTutorialInterface::HandOf(Finger finger) {
    engine::Ref<PointingHand>& hand = hands[finger];
    if (!hand) {
        hand = engine::InstantiateInactive(engine::Layout::Template("ui/Hand"), fingers.Get())
                   ->GetComponent<PointingHand>();
        hand->object->name = engine::NameOf(finger);
    }
    return *hand;
}

void MenuTutorialInterface::SetActiveFingerPoint(Finger finger, bool shown) {
    PointingHand& hand = HandOf(finger);
    if (engine::SceneObject* target = shown ? TargetOf(finger) : nullptr) hand.PointAt(*target);
    else hand.Hide();
}

void MenuTutorialInterface::SetActiveRosterFingerPoint(bool shown, glm::vec2 place) {
    if (shown) HandOf(Finger::Roster).PointAt(ScreenTarget(place));
    else HandOf(Finger::Roster).Hide();
}

void MenuTutorialInterface::SetRosterFingerPointParent(engine::SceneObject* parent) {
    HandOf(Finger::Roster).object->SetParent(parent != nullptr ? parent : fingers.Get(), false);
}

void MenuTutorialInterface::SetTutorialBarProgress(float current, float maximum, const LocText& progress,
                                                   const LocText& nextStep) {
    tutorialProgress->SetActive(true);
    tutorialBar->SetValue(maximum > 0 ? current / maximum : 0);
    tutorialText->Show(progress);
    nextTutorial->Show(nextStep);
}

// ---------------------------------------------------------------- access

engine::SceneObject* MenuTutorialInterface::Of(const engine::Ref<engine::Button>& button) {
    return button ? button->object : nullptr;
}

void MenuTutorialInterface::Switch(engine::SceneObject* part, bool active) {
    if (part != nullptr) part->SetActive(active);
}

void MenuTutorialInterface::ControlMainMenuTopBar(bool dropDownActive) {
    if (menuTopBar) menuTopBar->ControlButtons(dropDownActive);
}

engine::SceneObject* MenuTutorialInterface::NavBarButton(int index) const {
    return index >= 0 && index < std::ssize(navBarButtons) && navBarButtons[index] ? navBarButtons[index]->object
                                                                                   : nullptr;
}

void MenuTutorialInterface::LockNavBarButtons(int indexToKeep) {
    if (!pages->IsEnabled()) UnlockNavBarButtons(); // otherwise, the locked tabs would be saved as the normal state
    pages->SetEnabled(false);
    navBarButtonState.clear();
    for (int i = 0; const auto& tab : navBarButtons) {
        navBarButtonState.push_back(tab && tab->IsInteractable());
        if (i++ != indexToKeep && tab) tab->SetInteractable(false);
    }
}

void MenuTutorialInterface::UnlockNavBarButtons() {
    pages->SetEnabled(true);
    for (std::size_t i = 0; i < navBarButtons.size(); ++i)
        if (navBarButtons[i]) navBarButtons[i]->SetInteractable(i >= navBarButtonState.size() || navBarButtonState[i]);
}
