#include "game/battle/looks/numbers/DamageNumberPool.h"

#include "engine/core/Random.h"
#include "engine/drawing/Audience.h"
#include "engine/scene/Layout.h"
#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/WorldText.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/unit/Unit.h"
#include "game/core/NbGameManager.h"

#include <algorithm>

namespace TDCore {
namespace {

const engine::Registered<DamageNumberPool> registered;
const engine::TemplateName numberPrefab{"battle/DamageNumber"};

constexpr float secondsShown = 0.75f;
constexpr float normalHeight = 0.3f, criticalHeight = 0.4f; // units
constexpr float aboveUnit = 0.3f, scatter = 0.14f;
constexpr float popSeconds = 0.08f, popScale = 1.4f, fadeSeconds = 0.2f;
constexpr float opponentsScale = 0.8f; // the player's own work is what he should see first
// The strip with the lives would hide what rises from the road just below it. There, numbers sink.
constexpr float underStrip = 1.1f, belowHealth = 0.2f;
constexpr float farthestOut = 3.05f; // from the middle; further out the screen's edge would cut it

glm::vec3 PlaceOf(const Unit& unit) { return (unit.renderObj ? *unit.renderObj : *unit.object).transform.Position(); }

} // namespace

void DamageNumberPool::OnCreate() {
    SceneSingleton::OnCreate();
    if (NbGameManager::Available()) variant = static_cast<Variant>(NbGameManager::GetExperimentValue("damageType"));
    for (Number& number : numbers) {
        number.look = engine::InstantiateInactive(*numberPrefab, object);
        number.text = number.look->GetComponentInChildren<engine::WorldText>(true);
        number.star = number.look->GetComponentInChildren<engine::SpriteRenderer>(true);
    }
}

bool DamageNumberPool::ShouldStop() const {
    return !engine::Audience::IsThere() || variant == Variant::Hidden || GameControl::IsGameOver();
}

DamageNumberPool::Number& DamageNumberPool::FetchUnused() {
    const auto idle = std::ranges::find(numbers, false, &Number::isShown);
    return idle != numbers.end() ? *idle : *std::ranges::max_element(numbers, {}, &Number::age);
}

void DamageNumberPool::Show(Unit& owner, int damage, bool isCritical, const engine::Color& colour) {
    if (!Available() || Instance()->ShouldStop()) return;
    Number& number = Instance()->FetchUnused();
    number = {.look = number.look, .text = number.text, .star = number.star, .owner = &owner, .isShown = true};
    number.place = PlaceOf(owner);
    number.sinks = owner.IsPlayer && std::abs(number.place.z) < underStrip;
    number.size = owner.IsPlayer ? 1 : opponentsScale;
    engine::Random& random = engine::Random::Decoration();
    number.moved = {random.Range(-scatter, scatter), random.Range(0.0f, scatter)};
    number.text->text = std::to_string(damage);
    number.text->color = engine::Lerp(colour, engine::Color(), isCritical ? 0.85f : 0.45f); // dark ones can't be read
    number.text->height = isCritical ? criticalHeight : normalHeight;
    number.star->SetEnabled(isCritical);

    const bool chaos = Instance()->variant == Variant::Chaos;
    if (chaos) {
        const float drawn = random.Range(0.0f, 1.0f);
        number.drift = drawn < 0.3f ? -1.0f : drawn < 0.6f ? 1.0f : 0.0f;
        number.shrinksSlowly = !isCritical;
    } else if (isCritical) {
        number.moved.y += Instance()->riseSpeed * 0.5f;
    }
    number.look->SetActive(true);
}

/// The last numbers of a match fade like all others, and don't stand in the picture of its end.
void DamageNumberPool::OnLateUpdate() {
    const float seconds = engine::Time::Delta();
    // Up is where the player sees it: the guest looks at the board from the other side.
    const engine::Camera* camera = engine::Camera::Main();
    const engine::View view = camera != nullptr ? camera->GetView() : engine::View();
    for (Number& number : numbers) {
        if (!number.isShown) continue;
        number.age += engine::Time::UnscaledDelta();
        if (number.age >= secondsShown) Retire(number);
        else Move(number, seconds, view);
    }
}

void DamageNumberPool::Move(Number& number, float seconds, const engine::View& view) const {
    if (number.owner && !number.owner->IsDestroyed()) {
        number.place = PlaceOf(*number.owner);
    } else if (number.owner) {
        number.owner = nullptr; // it ends where the unit was
        number.isLeaving = true;
    }
    const bool chaos = variant == Variant::Chaos;
    if (number.age >= (chaos ? 0.35f : 0.15f)) number.isLeaving = true;
    if (number.isLeaving || chaos) number.moved.y += riseSpeed * seconds;
    number.moved.x += number.drift * driftSpeed * seconds;
    const float shrinking = number.isLeaving ? 2 * seconds : number.shrinksSlowly ? seconds : 0;
    number.scale += (0.5f - number.scale) * std::min(shrinking, 1.0f);

    engine::Transform& at = number.look->transform;
    at.SetLocalScale(number.scale * number.size * glm::mix(popScale, 1.0f, std::min(number.age / popSeconds, 1.0f)));
    const float height = number.moved.y + aboveUnit;
    glm::vec3 place =
        number.place + view.right * number.moved.x + view.up * (number.sinks ? -height - belowHealth : height);
    place.x = std::clamp(place.x, -farthestOut, farthestOut);
    at.SetPosition(place);
    number.text->color.a = number.star->color.a = std::min((secondsShown - number.age) / fadeSeconds, 1.0f);
}

void DamageNumberPool::Retire(Number& number) {
    number.isShown = false;
    number.owner = nullptr;
    number.look->SetActive(false);
}

void DamageNumberPool::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("riseSpeed", riseSpeed)("driftSpeed", driftSpeed);
}

} // namespace TDCore
