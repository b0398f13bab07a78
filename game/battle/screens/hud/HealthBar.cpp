#include "game/battle/screens/hud/HealthBar.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"
#include "game/battle/screens/kit/UI.h"
#include "game/ui/effects/Pulse.h"

#include <cmath>

namespace TDCore {

static const engine::Registered<HealthBar> registeredHealthBar;

void HealthBar::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("healthFilledObjects", healthFilledObjects)("places", places)("pulseAnim", pulseAnim);
    f("lastLifeWarning", lastLifeWarning);
}

void HealthBar::SetHealth(int health) {
    shownHealth = health;
    for (int life = 0; const auto& heart : healthFilledObjects) heart->SetActive(life++ < health);
}

void HealthBar::SetStartingHealth(int health) {
    for (int life = 0; const auto& place : places) place->SetActive(life++ < health);
    SetHealth(health);
}

void HealthBar::UpdateHealth(int newHealth) {
    if (newHealth < maxHealth) pulseAnim->Play();
    for (int life = 0; const auto& heart : healthFilledObjects)
        if (life++ >= newHealth && heart->IsActive()) Break(*heart);
    SetHealth(newHealth);
    if (lastLifeWarning) lastLifeWarning->SetActive(newHealth == 1 && places.at(1)->IsActive());
}

void HealthBar::Tremble(int atStake) {
    constexpr float degrees = 16, growth = 0.2f, turnsPerSecond = 5;
    const auto phase = static_cast<float>(std::fmod(engine::Time::Now() * turnsPerSecond, 1));
    const float angle = degrees * (4 * std::abs(phase - 0.5f) - 1);
    for (int life = 0; const auto& heart : healthFilledObjects) {
        const bool isAtStake = life++ >= shownHealth - atStake;
        heart->transform.SetLocalAngles({0, 0, isAtStake ? angle : 0});
        heart->transform.SetLocalScale(isAtStake ? 1 + growth : 1);
    }
}

void HealthBar::Break(const engine::SceneObject& heart) {
    constexpr float seconds = 0.7f;
    engine::SceneObject& lost = UI::Clone(heart, "LostHeart");
    engine::Tween::Start(&lost, engine::ScaleTo(lost, 4, seconds).With(engine::Ease::OutCubic))
        .Join(engine::AlphaTo(*lost.GetComponent<engine::Image>(), 0, seconds).With(engine::Ease::InQuad))
        .OnComplete([&lost] { engine::Destroy(&lost); });
}

} // namespace TDCore
