#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/tutorial/scripts/TutorialDB.h"
#include "game/ui/coach/ScreenTarget.h"

namespace engine {
class CanvasGroup;
}
class MenuTutorial;
class MenuTutorialMessage;

class PointingHand;
class Spotlight;

/// Where lessons play in the menu. It sees to it that none can trap the player: it steps aside while a window that the
/// lesson doesn't know is open, keeps the settings within reach, and has a lesson pass over what he can't do.
class LessonStage : public SceneSingleton<LessonStage> {
public:
    /// Lights something and points at it, until the lesson's step ends.
    void Light(MenuTutorial& lesson, engine::SceneObject& element, glm::vec2 factors = glm::vec2(1),
               glm::vec2 offset = {});
    /// Only the hand.
    void PointAt(MenuTutorial& lesson, engine::SceneObject& element, glm::vec2 offset = {});
    void Darken(const ScreenTarget& hole);
    /// No list or page around it moves, until the step ends.
    static void LockScrolling(MenuTutorial& lesson, const engine::SceneObject& element);
    /// The lesson plays in the window that holds this; with none, on the pages.
    void PlayIn(const engine::SceneObject* element);

    MenuTutorialMessage& Message() const { return *message; }
    /// Light, hands and message go.
    void Clear();
    /// The player is meant to do one thing only.
    bool LeadsThePlayer() const;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    bool IsCovered() const;
    /// A step that can't be followed, or that touches don't end, is passed over.
    void WatchTarget();
    bool CanBeFollowed(const PointingHand* shown, const TutorialDB::TutorialStep& step) const;

    engine::Ref<engine::CanvasGroup> group;
    engine::Ref<Spotlight> spotlight;
    engine::Ref<engine::SceneObject> lit, shield, settingsButton;
    engine::Ref<PointingHand> hand;
    engine::Ref<MenuTutorialMessage> message;
    engine::Ref<engine::SceneObject> host; ///< The window that the lesson plays in.
    const TutorialDB::TutorialStep* watchedStep = nullptr;
    float secondsLost = 0;
    int touches = 0; ///< In a row on what the hand shows.
};
