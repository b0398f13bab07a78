/*
 * Combines, labels and reads status effects. An effect works either as a modifier, whose values
 * are added to another effect, or as a multiplier, whose values are factors. This kind decides the
 * neutral values that Reset sets. ModifyWithPerk hands a copy to PerkManager, so the effect it is
 * called on stays as it was.
 */
#include "game/battle/units/effects/Effect.h"

#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

void EffectFlags::Add(const EffectFlags& other) {
    stun |= other.stun;
    stunNoImmunity |= other.stunNoImmunity;
    transform |= other.transform;
    randomSprout |= other.randomSprout;
    promote |= other.promote;
    demote |= other.demote;
    overrideTargetMode |= other.overrideTargetMode;
    // A mode can't be merged like the flags, so the last effect that overrides it wins. Others
    // leave the current mode alone.
    if (other.overrideTargetMode) newTargetMode = other.newTargetMode;
}

void EffectFlags::Describe(engine::Fields& f) {
    f("stun", stun)("stunNoImmunity", stunNoImmunity);
    f("transform", transform)("randomSprout", randomSprout)("promote", promote)("demote", demote);
    f("overrideTargetMode", overrideTargetMode)("newTargetMode", newTargetMode);
}

// Compares the kind of source, not the single unit: effects from two towers of the same prefab can
// match, as instanceID is left out.
bool Effect::FromSimilarSource(const Effect& a, const Effect& b) {
    return a.ID == b.ID && a.srcType == b.srcType && a.srcPrefabID == b.srcPrefabID && a.prefabID == b.prefabID;
}

void Effect::SetAsModifier(bool reset) {
    effType = EffType::Modifier;
    // Without a reset the old numbers stay and take on the new meaning: a 0 that added nothing
    // would then multiply to 0.
    if (reset) Reset();
}

void Effect::SetAsMultiplier(bool reset) {
    effType = EffType::Multiplier;
    if (reset) Reset();
}

void Effect::Reset() {
    stun = stunNoImmunity = false;
    stats.Reset(IsMultiplier());
    // The neutral duration is 1 for a factor and 0 for a summand.
    duration = IsMultiplier() ? 1 : 0;
}

void Effect::SetType(int id, SrcType type, int giverPrefabID) {
    ID = id;
    srcType = type;
    srcPrefabID = giverPrefabID;
}

void Effect::SetType(int id, const Unit& giver) {
    // A giver that is neither tower nor creep leaves the source type unchanged.
    SetType(id, giver.IsTower() ? SrcType::Tower : giver.IsCreep() ? SrcType::Creep : srcType, giver.prefabID);
    instanceID = giver.instanceID;
    isOfPlayer = giver.IsPlayer;
}

void Effect::ApplyModifier(const Effect& other) {
    stun |= other.stun;
    stunNoImmunity |= other.stunNoImmunity;
    duration += other.duration;
    for (const Stat stat : statsSummedByPerks) stats.*stat += other.stats.*stat;
    auto& own = stats.saiyanPhaseCooldowns;
    const auto& added = other.stats.saiyanPhaseCooldowns;
    // Cooldowns are paired by index up to the shorter list. With three own and two added values,
    // the third stays as it is.
    for (std::size_t i = 0; i < std::min(own.size(), added.size()); ++i) own[i] += added[i];
}

void Effect::ApplyMultiplier(const Effect& other) {
    // A duration of 4 with a factor of 1.5 becomes 6. A factor of 0 would wipe the value out, so
    // multipliers need 1 wherever they change nothing.
    duration *= other.duration;
    // The cap on slowing is summed by ApplyModifier but never multiplied, so a multiplier's value
    // for it has no effect here.
    for (const Stat stat : statsSummedByPerks)
        if (stat != &Stats::speedReduceCap) stats.*stat *= other.stats.*stat;
    auto& own = stats.saiyanPhaseCooldowns;
    const auto& factors = other.stats.saiyanPhaseCooldowns;
    for (std::size_t i = 0; i < std::min(own.size(), factors.size()); ++i) own[i] *= factors[i];
}

std::shared_ptr<Effect> Effect::ModifyWithPerk(bool isPlayer) const {
    auto modified = std::make_shared<Effect>(*this);
    PerkManager::ModifyEffect(*modified, isPlayer);
    return modified;
}

const ShootObject* Effect::GetOverrideShootObject(const AttackInfo& attack) const {
    // Under a condition other than Always, only an attack that kills instantly gets the other
    // shot.
    const bool wanted = useSOOverride && (soOverrideCondition == OverrideCondition::Always || attack.instantKill);
    return wanted ? overrideShootObject.Get() : nullptr;
}

const TrapObject* Effect::GetOverrideTrapObject() const { return useTOOverride ? overrideTrapObject.Get() : nullptr; }

void Effect::Describe(engine::Fields& f) {
    TDItem::Describe(f);
    EffectFlags::Describe(f);
    f("ID", ID)("srcType", srcType)("srcPrefabID", srcPrefabID);
    f("stackable", stackable)("maxStacks", maxStacks);
    f("tempImmunity", tempImmunity);
    f("groupStacking", groupStacking)("effectGroup", effectGroup)("groupPriority", groupPriority);
    // Has to be read before the stats are reset, because it decides whether they start at the
    // values for adding or for multiplying.
    f("effType", effType);
    if (f.Reading()) stats.Reset(IsMultiplier()); // stats that aren't in the record have no effect
    f("duration", duration)("stats", stats);
    f("validTowerTypes", validTowerTypes);
    f("useSOOverride", useSOOverride)("overrideShootObject", overrideShootObject);
    f("soOverrideCondition", soOverrideCondition);
    f("useTOOverride", useTOOverride)("overrideTrapObject", overrideTrapObject);
    f("hitVisualEffect", hitVisualEffect)("activeVisualEffect", activeVisualEffect);
}

} // namespace TDCore
