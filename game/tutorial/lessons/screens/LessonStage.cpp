/*
 * Shows visual lessons on top of the menu and watches whether the player can still follow them.
 * OnCreate passes signals of the menu to the lesson controller and connects the controller's
 * requests to the menu. Light and PointAt serve the effects of events and register their own undo
 * with the lesson. PlayIn remembers the window that a step takes place in. IsCovered compares it
 * with the top window, which decides each frame whether the stage blocks input, and WatchTarget
 * skips a step that has become impossible.
 */
#include "game/tutorial/lessons/screens/LessonStage.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiScreen.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/progression/road/screens/ArenaRoad.h"
#include "game/quests/screens/QuestsWindow.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/tutorial/lessons/LessonEffects.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/screens/MenuTutorialMessage.h"
#include "game/tutorial/lessons/screens/TutorialStart.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/Spotlight.h"
#include "game/ui/framework/MenuInputManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/MenuTutorialInterface.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<LessonStage> registeredLessonStage;

void LessonStage::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("group", group)("spotlight", spotlight)("lit", lit)("shield", shield)("settingsButton", settingsButton);
    f("hand", hand)("message", message);
}

void LessonStage::OnCreate() {
    using Lessons = MenuTutorialController;
    using enum MenuTutorialStep;
    SceneSingleton::OnCreate();
    PlayerProfileForm::waitingForUsername = &Lessons::WaitingForUsername;
    // The hook is static and may be called without a stage, so it checks for one first.
    MenuInputManager::ignoresBack = [] { return Available() && Instance()->LeadsThePlayer(); };

    MenuTutorialInterface::OnPressed.Subscribe(this, [](MenuTutorialInterface::Press press) {
        // The cast relies on both enums using the same numbers, so a press and its tutorial step
        // have to be changed together.
        Lessons::CheckContinueAction(static_cast<MenuTutorialStep>(press));
    });
    ArenaRoad::onOpened.Subscribe(this, [] { Lessons::CheckContinueAction(ArenaRoadOpened); });
    QuestsWindow::OnOpened.Subscribe(
        this, [](QuestsWindow& window) { Lessons::CheckContinueAction(QuestWindowOpened, window.object); });
    DailyDeals::OnDealClaimed.Subscribe(this, [] { Lessons::CheckContinueAction(DailyDealClaimed); });

    Lessons::onVisualStep.Subscribe(this, [] { PopupManager::Show(PopupType::Tutorial, PopupManager::Popup()); });
    Lessons::onClearUIElements.Subscribe(this, &LessonStage::Clear);
    Lessons::onPagesFreed.Subscribe(this, [] { StandardUIController::FadeToNewScene("StandardMenu"); });
    Lessons::onMenuChecked.Subscribe(this, [] { TutorialStart::CheckForTutorial(); });
}

// ---------------------------------------------------------------- for the effects of events

void LessonStage::PlayIn(const engine::SceneObject* element) {
    // An element outside any window gives a null host, which stands for the page itself.
    const NbModal* window = element != nullptr ? element->GetComponentInParent<NbModal>() : nullptr;
    host = window != nullptr ? window->object : nullptr;
}

void LessonStage::Darken(const ScreenTarget& hole) {
    MenuTutorialInterface::Instance()->HighlightUIElement(true, hole);
}

void LessonStage::Light(MenuTutorial& lesson, engine::SceneObject& element, glm::vec2 factors, glm::vec2 offset) {
    // This comes before any change, so a hidden element leaves neither darkness nor locked
    // scrolling behind.
    if (!element.IsActive()) throw NothingToShow("The menu hides " + element.name);
    // The factors stretch the hole alone. The offset moves both the hole and the hand, which keeps
    // them together.
    Darken(ScreenTarget(element).Scaled(factors).Moved(offset));
    LockScrolling(lesson, element);
    PointAt(lesson, element, offset);
    lesson.OnAdvance([self = engine::Ref(this)] {
        if (self) self->spotlight->Hide();
    });
}

void LessonStage::PointAt(MenuTutorial& lesson, engine::SceneObject& element, glm::vec2 offset) {
    PlayIn(&element);
    hand->PointAt(ScreenTarget(element).Moved(offset));
    lesson.OnAdvance([hand = hand] {
        if (hand) hand->Hide();
    });
}

void LessonStage::LockScrolling(MenuTutorial& lesson, const engine::SceneObject& element) {
    // Scroll views can be nested, so the search continues up to the root. Views that are already
    // disabled are skipped, so the undo doesn't enable one that somebody else has locked.
    for (const engine::SceneObject* above = &element; above != nullptr; above = above->Parent()) {
        const engine::Ref<engine::ScrollView> view = above->GetComponent<engine::ScrollView>();
        if (!view || !view->IsEnabled()) continue;
        // Without this, a view that is still gliding could carry the element away from its hole.
        view->SetVelocity({});
        view->SetEnabled(false);
        lesson.OnAdvance([view] {
            if (view) view->SetEnabled(true);
        });
    }
}

void LessonStage::Clear() {
    MenuTutorialInterface::Instance()->EndHighlights();
    hand->Hide();
    message->Close();
}

// ---------------------------------------------------------------- each frame

bool LessonStage::IsCovered() const {
    const NbModal* top = NbModal::Top();
    // With a null host, any open window covers the lesson. With a host, a second window on top
    // covers it, and so does closing the host while its object still exists.
    return (top != nullptr ? top->object : nullptr) != host.Get() ||
           (PopupManager::blocker && PopupManager::blocker->IsActive());
}

bool LessonStage::LeadsThePlayer() const { return MenuTutorialController::VisualTutorialRunning() && !IsCovered(); }

void LessonStage::OnLateUpdate() {
    constexpr float fadeSeconds = 0.2f;
    const bool isRunning = MenuTutorialController::VisualTutorialRunning(), leads = LeadsThePlayer();
    // While a window covers a running lesson, the stage lets input through, so that the player can
    // use or close that window.
    group->blocksPointer = leads || !isRunning;
    // The screen isn't darkened while rewards fly in.
    const bool isSeen = group->blocksPointer && !CollectRewardsParticles::ArePlaying();
    // The stage fades in over 0.2 seconds but vanishes at once. A frame of 0.05 seconds adds 0.25,
    // so four such frames make it opaque. Unscaled time keeps the fade going when game time is
    // slowed or stopped.
    group->alpha = isSeen ? std::min(1.0f, group->alpha + engine::Time::UnscaledDelta() / fadeSeconds) : 0;
    if (isRunning) GetComponent<engine::Canvas>()->ownOrder = true;
    // Between two steps, the player could tap something that the next one doesn't expect.
    shield->SetActive(leads && std::ranges::any_of(MenuTutorialController::ActiveTutorials(), [](const auto& lesson) {
                          return lesson->isVisual && lesson->IsBetweenSteps();
                      }));
    settingsButton->SetActive(leads && !host && spotlight->IsShown());
    WatchTarget();
}

void LessonStage::WatchTarget() {
    constexpr float patience = 3;
    constexpr int maxTouches = 10; // more than a quick player needs before a new button responds
    const auto lessons = MenuTutorialController::ActiveTutorials();
    const auto leading = std::ranges::find_if(lessons, &MenuTutorial::isVisual);
    const TutorialDB::TutorialStep* step = leading != lessons.end() ? (*leading)->CurrentStep() : nullptr;
    // A new step starts with fresh counters. Otherwise it could be skipped for trouble that the
    // previous one had.
    if (std::exchange(watchedStep, step) != step) secondsLost = 0, touches = 0;
    // The counters are kept here, not reset, so the time spent under a window neither counts
    // against the step nor helps it.
    if (step == nullptr || IsCovered() || (*leading)->IsBetweenSteps()) return;

    const auto hands = object->GetComponentsInChildren<PointingHand>();
    const PointingHand* shown = hands.empty() ? nullptr : hands.front();
    // One good frame resets the time, so the target has to be lost for three seconds without a
    // break.
    secondsLost = CanBeFollowed(shown, *step) ? 0 : secondsLost + engine::Time::UnscaledDelta();
    for (const engine::Input::Pointer& finger : engine::Input::Pointers()) {
        if (!finger.buttons[0].pressed) continue;
        const engine::SceneObject* touched = engine::UiScreen::ObjectAt(finger.position);
        // A tap on the target counts up, because it should have ended the step. A tap that hits
        // nothing or another part of the stage leaves the count alone.
        if (shown != nullptr && shown->PointsAt(touched)) ++touches;
        // The player is busy, for example typing their name.
        else if (touched != nullptr && !touched->IsBelow(*object)) touches = 0;
    }
    if (secondsLost >= patience || touches >= maxTouches) (*leading)->SkipStep();
}

bool LessonStage::CanBeFollowed(const PointingHand* shown, const TutorialDB::TutorialStep& step) const {
    if (shown != nullptr) {
        const auto places = shown->Places();
        // The target has to be what a tap at the hand's first place would really hit. It fails if
        // something lies on top of it or if it has moved away.
        return places && shown->PointsAt(engine::UiScreen::ObjectAt(places->first));
    }
    const bool onlySpeaks =
        step.continueAction == MenuTutorialStep::Tap || step.continueAction == MenuTutorialStep::Automatic;
    // Without a hand, a step can be followed if a tap or time ends it, if nothing is spotlighted,
    // or if the lit object is still active.
    return onlySpeaks || !spotlight->IsShown() || lit->IsActive();
}
