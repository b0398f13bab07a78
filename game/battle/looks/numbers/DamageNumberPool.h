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

/// The numbers that rise from units that were hit. There are a hundred of them, made once: in the thickest fight the
/// oldest make room. They stay on the road, where they hide no tower, and never lie on hit points or on each other.
class DamageNumberPool : public SceneSingleton<DamageNumberPool> {
public:
    /// How they move, which an experiment decides.
    enum class Variant { Chaos, Calm, Hidden };
    Variant variant = Variant::Calm;
    float lerpStep = 0.2f, shiftStep = 0.3f; ///< Units a second, up and sideways on the screen.
    engine::Ref<HealthDisplays> health;      ///< Its numbers have the right of way.

    static void Show(Unit& owner, int damage, bool isCritical, const engine::Color& colour);

    void OnCreate() override;
    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    struct Number {
        engine::Ref<engine::SceneObject> look;
        engine::Ref<engine::WorldText> text;
        engine::Ref<engine::SpriteRenderer> star; ///< Behind critical hits.
        engine::Ref<Unit> owner;                  ///< It stays with the unit as long as that is there.
        glm::vec3 place{0};                       ///< Of the unit.
        glm::vec2 moved{0};                       ///< From there, on the screen.
        NumberBox box;
        float age = 0, drift = 0, scale = 1, size = 1;
        float upwards = 1; ///< -1: it sinks.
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
