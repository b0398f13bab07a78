#pragma once

#include "game/battle/units/effects/Effect.h"

#include <optional>
#include <vector>

namespace TDCore {

/// The status effects on a unit: which ones it accepts, how long they last, and what they add up to.
class StatusEffects {
    // The fields that every step reads come first, up to `flags`, so that they share cache lines.
    struct Immunity {
        int effectPrefabID;
        float remaining;
    };
    std::vector<Immunity> temporaryImmunities;
    float immunityDelayTimer = 0, immunityDurationTimer = 0;

public:
    explicit StatusEffects(Unit& unit) : unit(unit) {}
    /// Removes all effects and reserves memory for the usual number, so that a fight doesn't allocate.
    void Begin();

    struct Active {
        EffectPtr effect;
        float durationRemain;
        int giver = -1;              ///< Who gave it: usually the `instanceID` of a unit.
        bool isBeingSkipped = false; ///< Whether an effect with a higher priority counts instead.
        engine::Ref<engine::SceneObject> visual;
    };
    std::vector<Active> allEffectList; ///< In the order in which they were applied.
    EffectFlags flags;

    struct Total {
        explicit Total(bool isMultiplier) : stats(StatValues::Neutral(isMultiplier)) {}
        StatValues stats;
        std::vector<float> rscGain;
        void Reset(bool isMultiplier);
    };
    /// The sums that are added to the unit's stats, and the factors that multiply them.
    Total activeEffectMod{false}, activeEffectMul{true};

    /// The details of applying an effect once.
    struct Use {
        std::optional<float> duration; ///< If unset, the effect's own.
        std::optional<int> giver;      ///< If unset, the effect's `instanceID`.
        bool ignoresImmunity = false;  ///< Set if the master has already checked the immunity.
    };
    void ApplyEffect(const EffectPtr& effect, const Use& use);
    void ApplyEffect(const EffectPtr& effect) { ApplyEffect(effect, {}); }

    // These remove effects immediately.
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

    // These run in every step.
    void IterateEffect(float seconds) {
        if (!allEffectList.empty()) CountDownEffects(seconds);
    }
    void IterateImmunity(float seconds) {
        if (!temporaryImmunities.empty() || immunityDelayTimer > 0) CountDownImmunities(seconds);
        if (immunityDelayTimer <= 0) immunityDurationTimer -= seconds;
    }

    /// Effects to which the unit is immune for `immunityDuration` seconds, after `immunityDelay` seconds. A duration of
    /// 0 counts as 999.
    std::vector<int> effectImmunityList;
    float immunityDelay = 0, immunityDuration = 0;
    void OpenImmunityWindow();
    bool IsImmune(int effectPrefabID) const;

    // These return changes per second.
    float HPRate() const { return activeEffectMod.stats.hpRate * activeEffectMul.stats.hpRate; }
    float HPRatePercent() const { return activeEffectMod.stats.hpRatePerc; }
    float SHRate() const { return activeEffectMod.stats.shRate * activeEffectMul.stats.shRate; }
    /// Credits the hit points that a creep has just lost to the cards whose effects drain it, in proportion.
    void CreditDamageOverTime(float loss) const;

    void ShowVisuals(bool show);
    void Describe(engine::Fields& f);

private:
    void CountDownEffects(float seconds);
    void CountDownImmunities(float seconds);
    void UpdateActiveEffect();
    /// Returns whether another effect of its group has a higher priority.
    bool IsOutranked(const Effect& effect) const;
    void Add(const Effect& effect, float& speedFloor);
    void CleanseEffects();
    void SpawnVisualEffect(Active& active);
    static void ReturnVisual(Active& active);

    Unit& unit;
};

} // namespace TDCore
