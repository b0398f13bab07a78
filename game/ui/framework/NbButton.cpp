#include "game/ui/framework/NbButton.h"

#include "engine/input/Input.h"
#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "engine/window/WindowEvents.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<NbButton> registeredNbButton;

namespace {

/// Taps with less time than this between them are a series, wherever they land.
constexpr double pauseSeconds = 0.4;
double seriesBegan = 0, lastTap = 0;
glm::vec2 lastTapPlace{0};
double tapsHereBegan = 0; ///< When the player began to tap near `lastTapPlace`.

/// Returns whether `seconds` have passed since the last tap. Leaves out the current frame, because a new tap may have
/// happened at any time during it.
bool HasPaused(double seconds = pauseSeconds) {
    return engine::Time::Real() - engine::Time::UnscaledDelta() >= lastTap + seconds;
}

const engine::PermanentSubscription notesTaps(engine::Input::onEvent, [](const engine::WindowEvent& event) {
    if (event.kind != engine::WindowEvent::Kind::PointerDown) return;
    const double now = engine::Time::Real();
    const float nearby = static_cast<float>(engine::Window::Size().y) / 30; // about half the height of a small button
    if (HasPaused(NbButton::doubleClickSeconds) || glm::distance(event.position, lastTapPlace) > nearby)
        tapsHereBegan = now;
    if (HasPaused()) seriesBegan = now;
    lastTapPlace = event.position;
    lastTap = now;
});

} // namespace

void NbButton::Describe(engine::Fields& f) {
    Button::Describe(f);
    f("playAudioOnClick", playAudioOnClick)("buttonAudioOnClick", buttonAudioOnClick)("clickDelay", clickDelay);
    f("waitsForPause", waitsForPause);
    looks.Describe(f, "isMultiImageButton");
}

void NbButton::OnEnable() {
    Button::OnEnable();
    RestartClickDelay();
}

void NbButton::RestartClickDelay() { appeared = engine::Time::Real(); }

bool NbButton::Clickable() const {
    // A button that was covered by a window appears again when that window closes.
    const double since = std::max(appeared, NbModal::LastUncoverTime());
    const double readyAt = since + clickDelay, now = engine::Time::Real();
    if (!IsInteractable() || now < readyAt) return false;
    const NbModal* modal = object->GetComponentInParent<NbModal>();
    const auto* window = dynamic_cast<const NbWindow*>(modal);
    if (window && window->IsClosing()) return false;
    // Long presses and the keyboard are always deliberate. A lesson leads the player to the button, so their taps are
    // meant for it.
    if (HasPaused() || MenuTutorialController::VisualTutorialRunning()) return true;
    // In the menu, a player who keeps tapping in one place doesn't mean a button that has appeared there since. Buttons
    // in windows and chests only ignore such taps for `doubleClickSeconds`, so that quick players can close their
    // rewards.
    const double shownAt = std::max(modal ? modal->OpenedAt() : appeared, NbModal::LastUncoverTime());
    const bool takesQuickTaps = modal && modal->TakesQuickTaps();
    const bool isMeantForOther = tapsHereBegan < shownAt && (!takesQuickTaps || lastTap < shownAt + doubleClickSeconds);
    if (isMeantForOther && object->GetComponentInParent<StandardUIController>()) return false;
    return !waitsForPause || clickDelay == 0 || lastTap == seriesBegan || seriesBegan >= readyAt;
}

void NbButton::Answer() const {
    if (playAudioOnClick) AudioManager::PlayPresetSFX(buttonAudioOnClick);
}

void NbButton::OnPointerDown(engine::PointerEvent& event) {
    refuses = !IsInteractable();
    Button::OnPointerDown(event);
}

void NbButton::OnPointerClick(engine::PointerEvent& event) {
    if (refuses && !IsInteractable()) AudioManager::PlaySFX("UI_Error"); // even a disabled button responds
    if (!Clickable()) return;
    Answer(); // first, because the click may destroy this button
    Button::OnPointerClick(event);
}

void NbButton::OnSubmit() {
    if (!Clickable()) return;
    Answer();
    Button::OnSubmit();
}

void NbButton::ShowVisualState(VisualState state, bool atOnce) {
    if (state != VisualState::Disabled) refuses = false;
    looks.Show(*this, state, atOnce);
    Button::ShowVisualState(state, atOnce);
}

float NbButton::GetClickScale(const engine::Control& control) {
    const glm::vec2 size = engine::RectTransform::Of(*control.object).Size();
    return ExtensionMethods::Map(std::max(size.x, size.y), 50, 150, 0.8f, 0.95f);
}
