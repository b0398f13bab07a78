/*
 * Turns hits into short-lived numbers beside the units that were hit. Show describes a wanted
 * number, FindRoom looks for a position and removes older numbers that may give way, and only then
 * is a number of the pool filled. From then on, OnLateUpdate ages it, moves it with its unit and
 * retires it. Placing and drawing share the number's box: Locate computes its middle from the
 * unit's place and the offset, and both the overlap tests and the final position read it.
 */
#include "game/battle/looks/numbers/DamageNumberPool.h"

#include "engine/core/Random.h"
#include "engine/drawing/Audience.h"
#include "engine/scene/Layout.h"
#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/WorldText.h"
#include "game/battle/looks/RoadLanes.h"
#include "game/battle/looks/numbers/HealthDisplays.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/unit/Unit.h"
#include "game/core/NbGameManager.h"

#include <algorithm>
#include <tuple>

namespace TDCore {
namespace {

const engine::Registered<DamageNumberPool> registeredDamageNumberPool;
const engine::TemplateName numberPrefab{"battle/DamageNumber"};

constexpr float secondsShown = 0.75f;
constexpr float normalHeight = 0.19f, criticalHeight = 0.27f; // in units
constexpr float popSeconds = 0.08f, popScale = 1.3f, fadeSeconds = 0.2f;
constexpr float opponentsScale = 0.85f;  // so that the player notices their own hits first
constexpr float secondsToBeRead = 0.25f; // before that, only a critical hit can replace a number

/// Where a number may start, best position first. x points to the middle of the board, and y to the strip.
using Spots = std::array<glm::vec2, 4>;
constexpr Spots besideStrip{{{0.36f, 0.08f}, {-0.36f, 0.08f}, {0, 0.14f}, {0.74f, 0.08f}}};
constexpr Spots besideEdge{{{-0.3f, 0.2f}, {0.18f, 0.26f}, {-0.3f, 0.42f}, {0.18f, 0.48f}}};
// Multiplies the positions above for a boss, so 0.36 to the side becomes about 0.94.
constexpr float aroundBoss = 2.6f;

engine::View ViewOfPlayer() {
    const engine::Camera* camera = engine::Camera::Main();
    return camera != nullptr ? camera->GetView() : engine::View();
}

// Prefers the unit's figure, which can be elsewhere than the unit's own object.
glm::vec3 PlaceOf(const Unit& unit) { return (unit.renderObj ? *unit.renderObj : *unit.object).transform.Position(); }

} // namespace

void DamageNumberPool::OnCreate() {
    SceneSingleton::OnCreate();
    // Without a game manager, the variant stays Calm.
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

// Takes an idle number if there is one, otherwise the oldest, even though it is still shown.
DamageNumberPool::Number& DamageNumberPool::FetchUnused() {
    const auto idle = std::ranges::find(numbers, false, &Number::isShown);
    return idle != numbers.end() ? *idle : *std::ranges::max_element(numbers, {}, &Number::age);
}

void DamageNumberPool::Show(Unit& owner, int damage, bool isCritical, const engine::Color& colour) {
    if (!Available() || Instance()->ShouldStop()) return;
    DamageNumberPool& pool = *Instance();
    const std::string text = std::to_string(damage);
    Number wanted{.owner = &owner, .place = PlaceOf(owner), .isCritical = isCritical, .isShown = true};
    // The size and the road flag have to be set before FindRoom, which uses them for the box.
    wanted.size = owner.IsPlayer ? 1 : opponentsScale;
    wanted.isOnRoad = owner.IsCreep();
    // This comes before FetchUnused, because numbers that are removed to make room can be used
    // again at once, and a hit without room takes nothing from the pool.
    if (!pool.FindRoom(wanted, text.size(), ViewOfPlayer())) return;

    Number& number = pool.FetchUnused();
    // Copies the scene objects of the pooled number first, since the assignment below replaces the
    // whole number and would lose them.
    std::tie(wanted.look, wanted.text, wanted.star) = std::tie(number.look, number.text, number.star);
    number = wanted;
    number.text->text = text;
    // Brighten the colour, since dark numbers can't be read.
    number.text->color = engine::Lerp(colour, engine::Color(), isCritical ? 0.85f : 0.35f);
    number.text->height = isCritical ? criticalHeight : normalHeight;
    number.star->SetEnabled(isCritical);
    if (pool.variant == Variant::Chaos) {
        const float drawn = engine::Random::Decoration().Range(0.0f, 1.0f);
        // Three in ten numbers drift left, three in ten drift right, and the other four go
        // straight.
        number.drift = drawn < 0.3f ? -1.0f : drawn < 0.6f ? 1.0f : 0.0f;
        number.shrinksSlowly = !isCritical;
    }
    number.look->SetActive(true);
}

/// Finds a free position, or one whose numbers can be replaced. Returns false if there is none.
bool DamageNumberPool::FindRoom(Number& wanted, std::size_t digits, const engine::View& view) {
    const bool isAlongStrip = RoadLanes::IsAlongStrip(wanted.place);
    wanted.upwards = wanted.owner->IsPlayer ? 1 : -1;
    // Mirrors the positions for this player's view: a unit left of the middle gets 1 for x, so
    // positive values point to the middle. For the other side's units, y points down.
    const glm::vec2 way(glm::dot(wanted.place, view.right) < 0 ? 1 : -1, wanted.upwards);
    const float reach = wanted.owner->isBoss ? aroundBoss : 1;
    // A calm critical hit starts as far along as half a second of rising would take it, which is
    // 0.1 units by default.
    const float headStart = variant == Variant::Calm && wanted.isCritical ? lerpStep / 2 : 0;
    const float height = (wanted.isCritical ? criticalHeight : normalHeight) * wanted.size;
    // The first pass accepts only a position where no shown number is in the way, since each is
    // younger than secondsShown. The second may replace numbers from an age of 0.25 seconds on, or
    // of any age for a critical hit, except for the critical ones that Clear protects.
    for (const float minAge : {secondsShown, wanted.isCritical ? 0 : secondsToBeRead})
        for (const glm::vec2& spot : isAlongStrip ? besideStrip : besideEdge) {
            wanted.moved = (spot * reach + glm::vec2(0, headStart)) * way;
            // Only the size matters here, since Locate sets the middle.
            wanted.box = NumberBox::Of({}, digits, height);
            wanted.Locate(view);
            // The health test has to come first, because Clear removes numbers as soon as it
            // succeeds.
            if (!HidesHealth(wanted) && Clear(wanted, minAge)) return true;
        }
    return false;
}

/// Uses the directions of the player's view, since a guest sees the board from the other side.
void DamageNumberPool::Number::Locate(const engine::View& view) {
    box.middle = place + view.right * moved.x + view.up * moved.y;
    if (isOnRoad) box.middle = RoadLanes::KeepOnRoad(box.middle, {box.width, box.height}, place);
}

bool DamageNumberPool::HidesHealth(const Number& number) const { return health && health->Covers(number.box); }

/// Removes the numbers that `wanted` would cover. If one of them has to stay, removes none and returns false.
bool DamageNumberPool::Clear(const Number& wanted, float minAge) {
    const auto isInTheWay = [&](const Number& each) { return each.isShown && each.box.Touches(wanted.box); };
    const auto stays = [&](const Number& each) {
        // A critical hit keeps its place for 2 * 0.25 = 0.5 seconds, even against another critical
        // hit, whose own limit is 0.
        return isInTheWay(each) && each.age < std::max(minAge, each.isCritical ? 2 * secondsToBeRead : 0);
    };
    // All numbers are checked before the first is removed, so a failed attempt changes nothing.
    if (std::ranges::any_of(numbers, stays)) return false;
    for (Number& number : numbers)
        if (isInTheWay(number)) Retire(number);
    return true;
}

/// Also runs after the end of a match, so that its last numbers fade as usual instead of staying on the screen.
void DamageNumberPool::OnLateUpdate() {
    const float seconds = engine::Time::Delta();
    const engine::View view = ViewOfPlayer();
    for (Number& number : numbers) {
        if (!number.isShown) continue;
        // The age ignores the game's speed, so a number lasts 0.75 seconds in any case, while its
        // movement and shrinking follow the game's time.
        number.age += engine::Time::UnscaledDelta();
        if (number.age >= secondsShown) Retire(number);
        else Move(number, seconds, view);
    }
}

void DamageNumberPool::Move(Number& number, float seconds, const engine::View& view) const {
    if (number.owner && !number.owner->IsDestroyed()) {
        // Only the place is renewed. The offset is kept apart in `moved`, so the number follows
        // its unit without losing its own path.
        number.place = PlaceOf(*number.owner);
    } else if (number.owner) {
        number.owner = nullptr; // the number fades where the unit was
        number.isLeaving = true;
    }
    const bool chaos = variant == Variant::Chaos;
    // Once set, this stays set. Except in the Chaos variant, a number holds its offset until then
    // and rises or sinks only while it leaves.
    if (number.age >= (chaos ? 0.35f : 0.15f)) number.isLeaving = true;
    if (number.isLeaving || chaos) number.moved.y += number.upwards * lerpStep * seconds;
    number.moved.x += number.drift * shiftStep * seconds;
    const float shrinking = number.isLeaving ? 2 * seconds : number.shrinksSlowly ? seconds : 0;
    // Moves the scale towards 0.5 by a share of what is left: from 1, a share of 0.1 gives 0.95.
    // The limit of 1 keeps a long frame from overshooting.
    number.scale += (0.5f - number.scale) * std::min(shrinking, 1.0f);

    engine::Transform& at = number.look->transform;
    // The number appears at 1.3 times its size and settles to normal within 0.08 seconds. The box
    // doesn't follow these changes and keeps the size it was placed with.
    at.SetLocalScale(number.scale * number.size * glm::mix(popScale, 1.0f, std::min(number.age / popSeconds, 1.0f)));
    number.Locate(view);
    at.SetPosition(number.box.middle);
    // Fading starts 0.2 seconds before the end, at an age of 0.55. A number that drifts over hit
    // points turns invisible but stays in use, and can reappear once it has passed them.
    number.text->color.a = number.star->color.a =
        HidesHealth(number) ? 0 : std::min((secondsShown - number.age) / fadeSeconds, 1.0f);
}

// The scene objects stay with the number for its next use. Dropping the owner ends the link to the
// unit.
void DamageNumberPool::Retire(Number& number) {
    number.isShown = false;
    number.owner = nullptr;
    number.look->SetActive(false);
}

void DamageNumberPool::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("lerpStep", lerpStep)("shiftStep", shiftStep)("health", health);
}

} // namespace TDCore
