#pragma once

#include "game/ui/coach/ScreenTarget.h"

class LocalizedTMPro;
class PointingHand;
class Spotlight;

/// What a dialog does with the match's screen, such as disabling controls, highlighting something and covering a side.
/// The darkened area doesn't block touches.
class TutorialCoach : public engine::Component {
public:
    // ------------------------------------------------ the controls

    void SetBuildButtonOpen(bool open) { SetOpen(*buildButton, open); }
    void SetPerkButtonsOpen(bool open);
    /// Disables the other perk buttons. An index beyond the last one disables all of them.
    void EnableSpecificPerkButton(int index, bool showsHand);
    engine::SceneObject& PerkButtons() const { return *perkButtons; }

    // ------------------------------------------------ highlights and hand

    void BuildButtonHighlight();
    void HammerHighlight();
    /// Highlights the hearts of the side that was the last to lose one.
    void HeartHighlight();
    void HighlightPerkButtons();
    void HighlightPerkButton(int index);
    /// Marks the end of the player's path until the dialog is over.
    void HighlightDamageZone();
    void ClearHighlight();

    /// Highlights two of the player's towers, and drags the hand from one to the other.
    void PlayHandAnimation(int startNode, int endNode);
    /// Points at the build button whenever the player can build a tower, until `HideHand` is called.
    void KeepHandOnBuildButton() { handFollowsHammers = true; }
    void HideHand();

    // ------------------------------------------------ the sides

    void SetSideCovered(bool isPlayer, bool covered);
    static void SetTowerAnimationSpeed(bool isPlayer, float speed);
    /// Shows a spark at `place`, until it is sent to the other side.
    void HoldCreepSpark(const glm::vec3& place);
    /// Makes a spark fly from `place` to the other side's portal.
    void SendCreepSpark(const glm::vec3& place);

    // ------------------------------------------------ other

    void ShowBuildTips(bool shown) { buildTips->SetActive(shown); }
    void ShowMergeTips(bool shown) { mergeTips->SetActive(shown); }
    void Cheer();
    /// Hides the introduction of the two sides.
    void EndIntro();
    /// Called when the dialog is over. Enables the controls and uncovers both sides.
    void Leave();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    static void SetOpen(engine::SceneObject& control, bool open);
    /// Moves an object of the UI over a place on the boards.
    static void Pin(engine::SceneObject& mark, const glm::vec3& place);
    void PinMergeMarks();
    engine::Routine Fly(glm::vec3 from);

    engine::Ref<engine::SceneObject> buildButton, perkButtons, hammerContainer, heartContainer, opponentHearts;
    engine::Ref<engine::SceneObject> playerCorner, intro;
    /// The first part of `opponentUI` is hidden while a speaker covers it.
    std::vector<engine::Ref<engine::SceneObject>> opponentUI, playerUI;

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
