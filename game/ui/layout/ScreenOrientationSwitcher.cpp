/*
 * Keeps isVertical up to date and announces its changes. Refresh works out the orientation from
 * the stored choice or, in automatic mode, from the allowed orientations and the shape of the
 * canvas. It runs when the component is enabled, when the canvas changes its shape, and after
 * SetOrientation has stored a new choice.
 */
#include "game/ui/layout/ScreenOrientationSwitcher.h"

#include "engine/ui/RectTransform.h"
#include "game/device/DeviceInfo.h"
#include "game/persistence/prefs/NbPrefs.h"

static const engine::Registered<ScreenOrientationSwitcher> registeredScreenOrientationSwitcher;

static constexpr const char* KEY_ORIENTATION = "ScreenOrientation";

engine::Event<bool> ScreenOrientationSwitcher::PreOrientationChange, ScreenOrientationSwitcher::OnOrientationChange,
    ScreenOrientationSwitcher::PostOrientationChange;

void ScreenOrientationSwitcher::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("controlsOrientation", controlsOrientation)("allowPortrait", allowPortrait)("allowLandscape", allowLandscape);
    f("allowPhonePortrait", allowPhonePortrait)("allowPhoneLandscape", allowPhoneLandscape);
    f("allowTabletPortrait", allowTabletPortrait)("allowTabletLandscape", allowTabletLandscape);
}

ScreenOrientationSwitcher::Choice ScreenOrientationSwitcher::currentOrientationSettings() {
    const int stored = KeepsChoice() ? NbPrefs::GetInt(KEY_ORIENTATION) : 0;
    // The numbers follow the order of Choice and are kept in the preferences, so reordering the
    // enum would change the meaning of stored choices.
    return stored == 0 ? Choice::Automatic : stored == 1 ? Choice::Portrait : Choice::Landscape;
}

void ScreenOrientationSwitcher::SetOrientation(Choice choice) {
    if (!KeepsChoice()) return;
    NbPrefs::SetInt(KEY_ORIENTATION, static_cast<int>(choice));
    Instance()->Refresh();
}

void ScreenOrientationSwitcher::OnEnable() { Refresh(); }

void ScreenOrientationSwitcher::OnStart() {
    // Refresh still settles on portrait in this case, since landscape is not allowed.
    if (!AllowsPortrait() && !AllowsLandscape())
        engine::Log::Error("no orientations are enabled in ScreenOrientationSwitcher");
}

bool ScreenOrientationSwitcher::AllowsPortrait() const {
    return allowPortrait && (DeviceInfo::IsDevicePhone() ? allowPhonePortrait : allowTabletPortrait);
}
bool ScreenOrientationSwitcher::AllowsLandscape() const {
    return allowLandscape && (DeviceInfo::IsDevicePhone() ? allowPhoneLandscape : allowTabletLandscape);
}

void ScreenOrientationSwitcher::Refresh() const {
    const Choice choice = currentOrientationSettings();
    const glm::vec2 screen = GetComponent<engine::RectTransform>()->Size();
    // In automatic mode, the shape only matters if both orientations are allowed. A square canvas
    // then counts as landscape.
    const bool vertical = choice != Choice::Automatic ? choice == Choice::Portrait
                                                      : !AllowsLandscape() || (AllowsPortrait() && screen.y > screen.x);
    // Most changes of size keep the orientation and must not set off transitions. As isVertical
    // starts out true, a first result of portrait raises no event either.
    if (vertical == isVertical) return;
    // Listeners to this event still find the old value in isVertical, while those of the next two
    // find the new one.
    PreOrientationChange(vertical);
    isVertical = vertical;
    OnOrientationChange(vertical);
    PostOrientationChange(vertical);
}
