#include "engine/animation/Animator.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Motions.h"

#include <deque>

/// Shows messages one after another in a container below this object in the tree.
class ToastController : public engine::Component {
public:
    enum class Mode {
        Slide,  ///< Slides from above this object to the container's place in the layout.
        Animate ///< The container's `Animator` shows and hides it, controlled by the flag "show".
    };
    Mode mode = Mode::Slide;
    float hangTime = 4;
    engine::Ref<engine::RectTransform> toastContainer;
    engine::Ref<engine::Label> toastText;

    void Send(const std::string& message) {
        toastQueue.push_back(message);
        if (!showing.IsRunning()) showing = StartRoutine(ShowAll());
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("mode", mode)("hangTime", hangTime)("toastContainer", toastContainer)("toastText", toastText);
        f.Method("Send", this, &ToastController::Send);
    }

    void OnCreate() override { shownAt = toastContainer->AnchoredPosition(); }

private:
    engine::Routine ShowAll() {
        while (!toastQueue.empty()) {
            toastText->SetText(toastQueue.front());
            toastQueue.pop_front();
            toastContainer->object->SetActive(true);
            co_await engine::RealSeconds(Move(true) + hangTime);
            co_await engine::RealSeconds(Move(false));
            toastContainer->object->SetActive(false);
        }
    }

    /// Starts to show or hide the container, and returns how many seconds the caller should wait.
    float Move(bool comes) {
        constexpr float secondsOfSliding = 0.4f, secondsOfHiding = 1;
        if (mode == Mode::Animate) {
            if (auto* animator = toastContainer->GetComponent<engine::Animator>()) animator->SetFlag("show", comes);
            return comes ? 0 : secondsOfHiding;
        }
        const float away = (engine::RectTransform::Of(*object).Height() + toastContainer->Height()) / 2;
        const glm::vec2 hiddenAt = shownAt + glm::vec2(0, away);
        if (comes) toastContainer->SetAnchoredPosition(hiddenAt);
        engine::Tween::Start(this, engine::AnchorTo(*toastContainer, comes ? shownAt : hiddenAt, secondsOfSliding)
                                       .With(engine::Ease::OutCubic));
        return secondsOfSliding;
    }

    std::deque<std::string> toastQueue;
    engine::RoutineHandle showing;
    glm::vec2 shownAt{0};
};

static const engine::Registered<ToastController> registeredToastController;
