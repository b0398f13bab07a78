#pragma once

namespace TDCore {

class AttackInfo;
class Unit;

/// Applies an attack to the unit that it hits. Damage first reduces the shield and then, on the master only, the hit
/// points. Effects follow, and possibly the unit's death.
class Hit {
public:
    Hit(Unit& unit, AttackInfo& attack);
    /// If `overrideDamage` is 0 or more, it replaces the attack's own damage.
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
    /// Whether a unit on the player's side is hit while the player drags a tower other than the attacker.
    bool whileDragging;
    int dragDamageMode; ///< How damage is shown while dragging: 0 as usual, 1 faintly, otherwise not at all.
};

} // namespace TDCore
