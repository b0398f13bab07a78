#pragma once

namespace TDCore {

class AttackInfo;
class Unit;

/// What an attack does to the unit that it lands on: the shield takes it first, then the hit points, where this device
/// decides about them; effects follow, and perhaps death.
class Hit {
public:
    Hit(Unit& unit, AttackInfo& attack);
    /// A damage of 0 or more replaces the attack's own.
    void Apply(float overrideDamage);

private:
    void SplashAround();
    void Heal();
    void TakeDamage();
    void ShowDamage(float damage) const;
    void ShowMiss() const;
    void PlayHitAnimation(float damage);
    void ApplyEffects();
    void Die();

    Unit& unit;
    AttackInfo& attack;
    Unit* source;
    bool whileDragging; ///< The player holds a tower, and this hit isn't by that one.
    int dragDamageMode; ///< How numbers are shown meanwhile: 0 as always, 1 faintly, else not at all.
};

} // namespace TDCore
