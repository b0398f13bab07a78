/*
 * Controls the button for the next wave by the match's events. A countdown event shows the button
 * and starts the updates of its text and slider, and a new wave hides it. A press hides the button
 * and tells the wave clock to spawn.
 */
#include "game/battle/screens/panels/UIHUDButton.h"

#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/texts/AmountText.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<UIHUDButton> registeredUIHUDButton;

void UIHUDButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("buttonSpawn", buttonSpawn)("spawnText", spawnText)("sliderSpawnTimer", sliderSpawnTimer)("buttonPerk",
                                                                                                buttonPerk);
    f.Method("OnSpawnButton", this, &UIHUDButton::OnSpawnButton);
}

void UIHUDButton::OnStart() {
    // A match without perks has no use for this button.
    buttonPerk->SetActive(PerkManager::Available());
    onNewWaveE.Subscribe(this, [this](int) { buttonSpawn->SetActive(false); });
    onSpawnCountDownE.Subscribe(this, [this] {
        countingDown = true;
        buttonSpawn->SetActive(true);
    });
}

void UIHUDButton::OnSpawnButton() {
    buttonSpawn->SetActive(false);
    SpawnManager::Instance()->clock.Spawn();
}

void UIHUDButton::OnUpdate() {
    if (!countingDown) return;
    const float seconds = SpawnManager::GetTimeToNextWave();
    // When the time runs out, the rest of this update still runs once. It replaces the seconds
    // with the plain text and hides the slider, and later updates return early until the next
    // countdown.
    countingDown = seconds > 0;
    spawnText->Show(countingDown ? LocText("txtSpawnIn", {DecimalText(fmt::format("{:.1f}", seconds))})
                                 : LocText("txtSpawn"));
    sliderSpawnTimer->object->SetActive(countingDown);
    sliderSpawnTimer->SetValue(SpawnManager::GetTimeToNextWaveRatio());
}

} // namespace TDCore
