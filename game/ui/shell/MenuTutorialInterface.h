#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/ui/coach/ScreenTarget.h"
#include "game/ui/shell/StandardMenuPage.h"

#include <map>

namespace engine {
class Button;
class Canvas;
class ScrollView;
class Slider;
class Toggle;
} // namespace engine
class LocText;
class LocalizedTMPro;
class MainMenuTopBar;
class PointingHand;
class Spotlight;

/// What lessons can do with the menu: highlight parts of it, point at them, lock the tabs, and hide what comes later.
/// It also reports when certain pages open and certain buttons are pressed.
class MenuTutorialInterface : public SceneSingleton<MenuTutorialInterface> {
public:
    /// The values match those of `MenuTutorialStep`.
    enum class Press {
        RosterClicked = 3,
        EventsClicked = 6,
        PvpButtonClicked = 20,
        HomeClicked = 37,
        ShopClicked = 39,
        CoopButtonClicked = 42,
        CoopChestClicked = 43
    };
    inline static engine::Event<Press> OnPressed;

    // ------------------------------------------------ highlights

    /// Highlights `target`, above the windows if `aboveWindows` is set or a window is open.
    void HighlightUIElement(bool active, const ScreenTarget& target = {}, bool aboveWindows = false);
    void HighlightPVPButton(bool show) { Highlight(Of(pvpButton), show, {1.1f, 1.3f}); }
    void HighlightCoopButton(bool show) { Highlight(Of(coopButton), show, {1.1f, 1.3f}); }
    void HighlightCoopChestButton(bool show) { Highlight(Of(coopChestButton), show, {1.1f, 1.3f}); }
    void HighlightTrophyRoad(bool show) { Highlight(trophyRoadTransform.Get(), show, {1.6f, 1.8f}); }
    void HighlightChestSlot(bool show) { Highlight(chestSlotTransform.Get(), show, {1.5f, 1.3f}); }
    void HighlightQuests(bool show) { Highlight(questButton.Get(), show, {1.06f, 1.2f}); }
    void HighlightRect(engine::RectTransform& rect, bool show) { Highlight(rect.object, show, {1.5f, 1.3f}); }
    void HighlightTransform(engine::SceneObject& element, bool show);
    /// Also points a hand at the highlighted slot while the player is in the first arena.
    void HighlightMainMenuSlot(bool show);
    void HighlightArenaRoad(bool show, glm::vec2 factors, glm::vec2 offset) {
        Highlight(arenaRoadTransform.Get(), show, factors, offset);
    }
    /// Does nothing if the trophy road doesn't show this reward.
    void HighlightArenaRoadReward(int rewardId, glm::vec2 factors, glm::vec2 offset);
    /// Set by the trophy road. Returns the object that shows a reward, or nullptr.
    inline static std::function<engine::SceneObject*(int rewardId)> findRoadReward;
    /// Removes the spotlight, and the hands that point at the play button and the arena.
    void EndHighlights();

    // ------------------------------------------------ hands and panels

    enum class Finger { Upgrade, Home, Events, Shop, Play, Coop, CoopChest, Trophy, Chest, Quest, Arena, Roster };
    void SetActiveFingerPoint(Finger finger, bool shown);
    /// Returns what the hand for `finger` points at, or nullptr if the menu doesn't have it. For `Roster`, returns the
    /// hand's parent.
    engine::SceneObject* TargetOf(Finger finger) const;
    /// Points the hand for cards at a place on the screen, in pixels with y pointing up.
    void SetActiveRosterFingerPoint(bool shown, glm::vec2 place);
    /// Attaches the hand for cards to `parent`, so that it scrolls with it. nullptr puts it back among the other hands.
    void SetRosterFingerPointParent(engine::SceneObject* parent);

    void SetActiveChestFtueAcceptRewardPanel(bool shown) { ShowPanel(chestFtueAcceptReward, shown); }
    void SetActiveUpgradeFtueAcceptPanel(bool shown) { ShowPanel(upgradeFtueAccept, shown); }
    void SetActiveEquippedFtueAcceptPanel(bool shown) { ShowPanel(equippedFtueAccept, shown); }
    void SetTutorialBarProgress(float current, float maximum, const LocText& progress, const LocText& nextStep);

    // ------------------------------------------------ access

    /// Also shows or hides the button for playing with a friend.
    void SetCoopBattleButtonActive(bool active) {
        Switch(Of(coopButton), active);
        Switch(friendButton.Get(), active);
    }
    void SetFreeButtonsActive(bool active) { Switch(freeButtons.Get(), active); }
    void SetArenaDisplayActive(bool active) { Switch(arenaRoadTransform.Get(), active); }
    /// Also shows or hides the banner beside the button.
    void SetQuestButtonActive(bool active) { Switch(questButton ? questButton->Parent() : nullptr, active); }
    void ControlMainMenuTopBar(bool dropDownActive);

    /// Disables the tabs except `indexToKeep`, and swiping between pages. Tabs are counted from the left: collection,
    /// home, shop, events, social.
    void LockNavBarButtons(int indexToKeep = -1);
    void UnlockNavBarButtons();
    engine::SceneObject* NavBarButton(int index) const;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    static engine::SceneObject* Of(const engine::Ref<engine::Button>& button);
    static void Switch(engine::SceneObject* part, bool active);
    static void ShowPanel(const engine::Ref<engine::SceneObject>& panel, bool shown) { Switch(panel.Get(), shown); }
    void Highlight(engine::SceneObject* element, bool show, glm::vec2 factors, glm::vec2 offset = {});
    PointingHand& HandOf(Finger finger);
    void OnPageChanged(StandardMenuPage page);

    engine::Ref<engine::Canvas> canvas;
    engine::Ref<Spotlight> highlightOverlay;
    engine::Ref<engine::SceneObject> fingers;
    std::map<Finger, engine::Ref<PointingHand>> hands;
    engine::Ref<engine::SceneObject> chestFtueAcceptReward, upgradeFtueAccept, equippedFtueAccept, tutorialProgress;
    engine::Ref<engine::Slider> tutorialBar;
    engine::Ref<LocalizedTMPro> tutorialText, nextTutorial;

    engine::Ref<engine::Button> pvpButton, coopButton, coopChestButton;
    engine::Ref<engine::SceneObject> trophyRoadTransform, chestSlotTransform, arenaRoadTransform, mainMenuSlotTransform;
    engine::Ref<engine::SceneObject> questButton, freeButtons, friendButton;
    engine::Ref<MainMenuTopBar> menuTopBar;
    engine::Ref<engine::ScrollView> pages;
    std::vector<engine::Ref<engine::Toggle>> navBarButtons;
    std::vector<bool> navBarButtonState; ///< Whether each tab was enabled before the lock.
};
