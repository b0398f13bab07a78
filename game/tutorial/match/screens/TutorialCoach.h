#pragma once

#include "game/ui/coach/ScreenTarget.h"

class LocalizedTMPro;
class PointingHand;
class Spotlight;

/// What a dialog does with the match's screen: it opens and closes the controls, lights one thing and points at it,
/// and covers a side. The dark takes no touches: the closed controls are what holds the player back.
class TutorialCoach : public engine::Component {
public:
    // ------------------------------------------------ the controls

    void SetBuildButtonOpen(bool open) { SetOpen(*buildButton, open); }
    void SetPerkButtonsOpen(bool open);
    /// All others close. Past the last one, all do.
    void EnableSpecificPerkButton(int index, bool showsHand);
    engine::SceneObject& PerkButtons() const { return *perkButtons; }

    // ------------------------------------------------ light and hand

    void BuildButtonHighlight();
    void HammerHighlight();
    /// Those of the side that lost one last.
    void HeartHighlight();
    void HighlightPerkButtons();
    void HighlightPerkButton(int index);
    /// The end of the player's road, for the rest of the match.
    void HighlightDamageZone();
    void ClearHighlight();

    /// Lights two of the player's towers, and drags from one to the other.
    void PlayHandAnimation(int startNode, int endNode);
    /// Whenever the player can pay for a tower, until the hand is hidden.
    void KeepHandOnBuildButton() { handFollowsHammers = true; }
    void HideHand();

    // ------------------------------------------------ the sides

    void SetSideCovered(bool isPlayer, bool covered);
    static void SetTowerAnimationSpeed(bool isPlayer, float speed);
    /// A spark waits where a creep has died.
    void HoldCreepSpark(const glm::vec3& place);
    /// It flies from there to the other side's portal.
    void SendCreepSpark(const glm::vec3& place);

    // ------------------------------------------------ the rest

    void ShowBuildTips(bool shown) { buildTips->SetActive(shown); }
    void ShowMergeTips(bool shown) { mergeTips->SetActive(shown); }
    void Cheer();
    /// The two sides have faced each other long enough.
    void EndIntro();
    /// The dialog is over: all is open and nothing is covered.
    void Leave();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    static void SetOpen(engine::SceneObject& control, bool open);
    /// Keeps an object of the UI over a place of the boards, whatever the window's size.
    static void Pin(engine::SceneObject& mark, const glm::vec3& place);
    void PinMergeMarks();
    engine::Routine Fly(glm::vec3 from);

    engine::Ref<engine::SceneObject> buildButton, perkButtons, hammerContainer, heartContainer, opponentHearts;
    engine::Ref<engine::SceneObject> playerCorner, intro;
    std::vector<engine::Ref<engine::SceneObject>> opponentUI, playerUI; ///< Whoever speaks stands on the first.

    engine::Ref<Spotlight> spotlight;
    engine::Ref<PointingHand> hand;
    engine::Ref<engine::SceneObject> enemyScreenOverlay, playerScreenOverlay, speakers;
    engine::Ref<engine::SceneObject> startMark, endMark, spanMark, damageZoneHighlight, spark;
    engine::Ref<engine::SceneObject> buildTips, mergeTips, cheer;
    engine::Ref<LocalizedTMPro> cheerText;

    std::optional<std::pair<int, int>> mergeNodes;
    glm::vec3 sparkPlace{0};
    bool handFollowsHammers = false, opponentLostLast = false;
    int cheers = 0;
    engine::RoutineHandle cheering;
};
