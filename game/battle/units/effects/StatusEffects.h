#pragma once

#include "game/battle/units/effects/Effect.h"

#include <optional>
#include <vector>

namespace TDCore {

/// The status effects on a unit: who gets in, how long they last, and what they sum up to.
class StatusEffects {
    // First what every step reads, up to the flags.
    struct Immunity {
        int effectPrefabID;
        float remaining;
    };
    std::vector<Immunity> temporaryImmunities;
    float immunityDelayTimer = 0, immunityDurationTimer = 0;

public:
    explicit StatusEffects(Unit& unit) : unit(unit) {}
    /// Makes room for what usually comes, so that a fight doesn't allocate.
    void Begin();

    struct Active {
        EffectPtr effect;
        float durationRemain;
        int giver = -1;              ///< The instance number of the unit that gave it.
        bool isBeingSkipped = false; ///< One of its group with a higher priority counts instead.
        engine::Ref<engine::SceneObject> visual;
    };
    std::vector<Active> allEffectList; ///< In the order applied.
    EffectFlags flags;

    struct Total {
        explicit Total(bool isMultiplier) : stats(StatValues::Neutral(isMultiplier)) {}
        StatValues stats;
        std::vector<float> rscGain;
        void Reset(bool isMultiplier);
    };
    Total activeEffectMod{false},
        activeEffectMul{true}; ///< What is added to the unit's stats, and what multiplies them.

    /// What one use of an effect has of its own.
    struct Use {
        std::optional<float> duration; ///< None: the effect's.
        std::optional<int> giver;      ///< An instance number. None: that of the unit that signed the effect.
        bool ignoresImmunity = false;  ///< The master has let it in already.
    };
    void ApplyEffect(const EffectPtr& effect, const Use& use);
    void ApplyEffect(const EffectPtr& effect) { ApplyEffect(effect, {}); }

    // These end effects at once.
    void RemoveEffect(int effectPrefabID);
    void RemoveEffectsOf(int giver);
    template <class Test> void RemoveEffects(Test isMeant) {
        bool any = false;
        for (std::size_t i = allEffectList.size(); i-- > 0;) {
            if (!isMeant(allEffectList[i])) continue;
            ReturnVisual(allEffectList[i]);
            allEffectList.erase(allEffectList.begin() + static_cast<std::ptrdiff_t>(i));
            any = true;
        }
        if (any) UpdateActiveEffect();
    }

    int CountEffect(int effectPrefabID) const;
    bool IsEffectActive(int effectPrefabID) const { return CountEffect(effectPrefabID) > 0; }
    bool HasEffectFromTower(int towerPrefabID) const;

    void CleanseStuns();
    void ClearAllEffect();

    // Every step.
    void IterateEffect(float seconds) {
        if (!allEffectList.empty()) CountDownEffects(seconds);
    }
    void IterateImmunity(float seconds) {
        if (!temporaryImmunities.empty() || immunityDelayTimer > 0) CountDownImmunities(seconds);
        if (immunityDelayTimer <= 0) immunityDurationTimer -= seconds;
    }

    /// Effects that the unit resists, while the window for it is open: after a delay, for some time.
    std::vector<int> effectImmunityList;
    float immunityDelay = 0, immunityDuration = 0;
    void OpenImmunityWindow();
    bool IsImmune(int effectPrefabID) const;

    // Per second.
    float HPRate() const { return activeEffectMod.stats.hpRate * activeEffectMul.stats.hpRate; }
    float HPRatePercent() const { return activeEffectMod.stats.hpRatePerc; }
    float SHRate() const { return activeEffectMod.stats.shRate * activeEffectMul.stats.shRate; }
    /// Books what a creep has just lost to the cards whose effects drain it, each by its part.
    void CreditDamageOverTime(float loss) const;

    void ShowVisuals(bool show);
    void Describe(engine::Fields& f);

private:
    void CountDownEffects(float seconds);
    void CountDownImmunities(float seconds);
    void UpdateActiveEffect();
    /// Another effect of its group has a higher priority.
    bool IsOutranked(const Effect& effect) const;
    void Add(const Effect& effect, float& speedFloor);
    void CleanseEffects();
    void SpawnVisualEffect(Active& active);
    static void ReturnVisual(Active& active);

    Unit& unit;
};

} // namespace TDCore
