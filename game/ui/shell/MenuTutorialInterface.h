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

/// What a lesson can do with the menu: light a part of it, point at it, lock the tabs, hide what comes later. It also
/// tells which tabs and buttons the player presses. A part that the menu lacks is passed over.
class MenuTutorialInterface : public SceneSingleton<MenuTutorialInterface> {
public:
    /// Lessons hold the numbers.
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

    // ------------------------------------------------ the light

    /// It lies beneath the windows, unless it is told otherwise or one is open.
    void HighlightUIElement(bool active, const ScreenTarget& target = {}, bool aboveWindows = false);
    void HighlightPVPButton(bool show) { Highlight(Of(pvpButton), show, {1.1f, 1.3f}); }
    void HighlightCoopButton(bool show) { Highlight(Of(coopButton), show, {1.1f, 1.3f}); }
    void HighlightCoopChestButton(bool show) { Highlight(Of(coopChestButton), show, {1.1f, 1.3f}); }
    void HighlightTrophyRoad(bool show) { Highlight(trophyRoadTransform.Get(), show, {1.6f, 1.8f}); }
    void HighlightChestSlot(bool show) { Highlight(chestSlotTransform.Get(), show, {1.5f, 1.3f}); }
    void HighlightQuests(bool show) { Highlight(questButton.Get(), show, {1.06f, 1.2f}); }
    void HighlightRect(engine::RectTransform& rect, bool show) { Highlight(rect.object, show, {1.5f, 1.3f}); }
    void HighlightTransform(engine::SceneObject& element, bool show);
    /// The first arena also gets a hand.
    void HighlightMainMenuSlot(bool show);
    void HighlightArenaRoad(bool show, glm::vec2 factors, glm::vec2 offset) {
        Highlight(arenaRoadTransform.Get(), show, factors, offset);
    }
    /// Nothing unless the road shows that reward.
    void HighlightArenaRoadReward(int rewardId, glm::vec2 factors, glm::vec2 offset);
    /// The trophy road puts its answer here: the section with a reward, or none.
    inline static std::function<engine::SceneObject*(int rewardId)> findRoadReward;
    /// Ends the light, and the hand on the play button.
    void EndHighlights();

    // ------------------------------------------------ hands and panels

    enum class Finger { Upgrade, Home, Events, Shop, Play, Coop, CoopChest, Trophy, Chest, Quest, Arena, Roster };
    void SetActiveFingerPoint(Finger finger, bool shown);
    /// None when the menu lacks it.
    engine::SceneObject* TargetOf(Finger finger) const;
    /// The hand for cards goes to this place of the screen, in pixels with y up.
    void SetActiveRosterFingerPoint(bool shown, glm::vec2 place);
    /// It hangs below that object, and so scrolls with it. None: back among the other hands.
    void SetRosterFingerPointParent(engine::SceneObject* parent);

    void SetActiveChestFtueAcceptRewardPanel(bool shown) { ShowPanel(chestFtueAcceptReward, shown); }
    void SetActiveUpgradeFtueAcceptPanel(bool shown) { ShowPanel(upgradeFtueAccept, shown); }
    void SetActiveEquippedFtueAcceptPanel(bool shown) { ShowPanel(equippedFtueAccept, shown); }
    void SetTutorialBarProgress(float current, float maximum, const LocText& progress, const LocText& nextStep);

    // ------------------------------------------------ what the player can reach

    /// With the button for a friend.
    void SetCoopBattleButtonActive(bool active) {
        Switch(Of(coopButton), active);
        Switch(friendButton.Get(), active);
    }
    void SetFreeButtonsActive(bool active) { Switch(freeButtons.Get(), active); }
    void SetArenaDisplayActive(bool active) { Switch(arenaRoadTransform.Get(), active); }
    /// With the banners beside it.
    void SetQuestButtonActive(bool active) { Switch(questButton ? questButton->Parent() : nullptr, active); }
    void ControlMainMenuTopBar(bool dropDownActive);

    /// Tabs count from the left: collection, home, shop, events, social. The pages can't be swiped either.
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
    std::vector<bool> navBarButtonState; ///< As they were before the lock.
};
