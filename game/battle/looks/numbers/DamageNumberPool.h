#pragma once

#include "engine/values/Color.h"
#include "game/battle/looks/numbers/NumberBox.h"
#include "game/core/singletons/SceneSingleton.h"

#include <array>

namespace engine {
class SpriteRenderer;
class WorldText;
struct View;
} // namespace engine

namespace TDCore {

class HealthDisplays;
class Unit;

/// The damage numbers of units that were hit. There are a hundred of them, created once; if that isn't enough, the
/// oldest are reused. If possible, those of creeps stay on the road, where they hide no towers. New ones cover neither
/// each other nor the numbers that show hit points.
class DamageNumberPool : public SceneSingleton<DamageNumberPool> {
public:
    /// How the numbers are shown, which an experiment decides.
    enum class Variant { Chaos, Calm, Hidden };
    Variant variant = Variant::Calm;
    float lerpStep = 0.2f, shiftStep = 0.3f; ///< In units per second, vertically and horizontally on the screen.
    engine::Ref<HealthDisplays> health;      ///< Shows hit points as numbers, which damage numbers avoid.

    static void Show(Unit& owner, int damage, bool isCritical, const engine::Color& colour);

    void OnCreate() override;
    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    struct Number {
        engine::Ref<engine::SceneObject> look;
        engine::Ref<engine::WorldText> text;
        engine::Ref<engine::SpriteRenderer> star; ///< Shown behind critical hits.
        engine::Ref<Unit> owner;                  ///< The number follows this unit as long as it exists.
        glm::vec3 place{0};                       ///< Position of the unit.
        glm::vec2 moved{0};                       ///< Distance from `place`, on the screen.
        NumberBox box;
        float age = 0, drift = 0, scale = 1, size = 1;
        float upwards = 1; ///< 1 if the number rises, -1 if it sinks.
        bool shrinksSlowly = false, isLeaving = false, isCritical = false;
        bool isShown = false, isOnRoad = false;

        void Locate(const engine::View& view);
    };
    bool ShouldStop() const;
    Number& FetchUnused();
    bool FindRoom(Number& wanted, std::size_t digits, const engine::View& view);
    bool HidesHealth(const Number& number) const;
    bool Clear(const Number& wanted, float minAge);
    void Move(Number& number, float seconds, const engine::View& view) const;
    static void Retire(Number& number);

    std::array<Number, 100> numbers;
};

} // namespace TDCore
