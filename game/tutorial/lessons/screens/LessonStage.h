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

/// Shows lessons in the menu, and makes sure that no lesson can trap the player. It hides while a window is open that
/// isn't part of the lesson, keeps the settings within reach, and makes a lesson skip what the player can't do.
class LessonStage : public SceneSingleton<LessonStage> {
public:
    /// Highlights something and points at it.
    void Light(MenuTutorial& lesson, engine::SceneObject& element, glm::vec2 factors = glm::vec2(1),
               glm::vec2 offset = {});
    /// Only points at something.
    void PointAt(MenuTutorial& lesson, engine::SceneObject& element, glm::vec2 offset = {});
    void Darken(const ScreenTarget& hole);
    /// Keeps the lists and pages around `element` from scrolling, until the step ends.
    static void LockScrolling(MenuTutorial& lesson, const engine::SceneObject& element);
    /// Sets where the lesson takes place: in the window that contains `element` or, if it is null, on the pages.
    void PlayIn(const engine::SceneObject* element);

    MenuTutorialMessage& Message() const { return *message; }
    /// Removes the highlight and the message, and hides `hand`.
    void Clear();
    /// Returns whether a lesson currently guides the player.
    bool LeadsThePlayer() const;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    bool IsCovered() const;
    /// Skips the current step if the player can't do what it asks, or if it doesn't end although they do it.
    void WatchTarget();
    bool CanBeFollowed(const PointingHand* shown, const TutorialDB::TutorialStep& step) const;

    engine::Ref<engine::CanvasGroup> group;
    engine::Ref<Spotlight> spotlight;
    engine::Ref<engine::SceneObject> lit, shield, settingsButton;
    engine::Ref<PointingHand> hand;
    engine::Ref<MenuTutorialMessage> message;
    engine::Ref<engine::SceneObject> host; ///< The window that the lesson takes place in.
    const TutorialDB::TutorialStep* watchedStep = nullptr;
    float secondsLost = 0;
    int touches = 0; ///< Counts touches on what the hand points at.
};
