/*
 * Packs the status effects of a unit into one string of bytes, which is shared like any other
 * value, and makes the guest's unit match it. Each effect travels as a recipe: its database record
 * plus the stats that differ from it. `Write` joins equal neighbours into stacks, `Read` unpacks
 * them, and `Follow` removes what isn't listed and applies what is missing.
 */
#include "game/multiplayer/state/SharedEffects.h"

#include "game/battle/board/scripts/TowerBuffs.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/unit/Unit.h"
#include "game/multiplayer/state/SharedState.h"
#include "services/realtime/protocol/Unpacker.h"

#include <cmath>

using namespace TDCore;
using namespace services::realtime;

namespace {

using Active = StatusEffects::Active;
using Test = bool (*)(const Unit&, const Active&);

constexpr int maxEffects = 256; // on one unit
constexpr float largestValue = 1e9f, forGood = std::numeric_limits<float>::infinity();

// An effect that a creep put on a tower counts as lasting even though it has a limited time, so
// the guest relies on the master to end it.
bool IsLasting(const Unit& unit, const Active& active) {
    return active.giver != TowerBuffs::giver &&
           (active.durationRemain == forGood || (unit.IsTower() && active.effect->FromCreep()));
}
// The first condition is needed as well: a buff from `TowerBuffs` without an end isn't lasting by
// the test above, but mustn't pass as fleeting either.
bool IsFleeting(const Unit& unit, const Active& active) {
    return active.durationRemain != forGood && !IsLasting(unit, active);
}

/// Describes an effect by its database record, its source, and the numbers that perks or scripts have changed.
struct Recipe {
    struct Change {
        // An index into `statsSummedByEffects`, so both devices need that list in the same order.
        int stat = 0;
        float value = 0;
        auto Fields() { return std::tie(stat, value); }
        bool operator==(const Change&) const = default;
    };
    int prefabID = -1, ID = 0, srcPrefabID = 0;
    Effect::SrcType srcType = Effect::SrcType::None;
    std::vector<Change> changes;
    auto Fields() { return std::tie(prefabID, ID, srcPrefabID, srcType, changes); }
    bool operator==(const Recipe&) const = default;

    // Must give the same recipe again for an effect that `MakeFor` has built. `Follow` compares
    // the two, and would otherwise remove and reapply the effect.
    static Recipe Of(const Effect& effect) {
        Recipe recipe{effect.prefabID, effect.ID, effect.srcPrefabID, effect.srcType};
        const EffectPtr record = Effect_DB::GetPrefab(effect.prefabID);
        for (int i = 0; record && i < std::ssize(statsSummedByEffects); ++i)
            if (const Stat stat = statsSummedByEffects[i]; effect.stats.*stat != record->stats.*stat)
                recipe.changes.push_back({i, effect.stats.*stat});
        return recipe;
    }

    /// Returns nullptr if a genuine game would never have sent this.
    EffectPtr MakeFor(const Unit& unit) const {
        const EffectPtr record = Effect_DB::GetPrefab(prefabID);
        if (!record || srcType < Effect::SrcType::Tower || srcType > Effect::SrcType::None) return nullptr;
        // A copy, because the record is shared by all effects made from it and must keep its
        // original stats.
        const auto effect = std::make_shared<Effect>(*record);
        effect->SetType(ID, srcType, srcPrefabID);
        // The message doesn't say which side the effect comes from. The unit's own side is assumed, which is wrong if a
        // tower hits the partner's creep in co-op: the damage over time is then credited to the wrong player.
        effect->isOfPlayer = unit.IsPlayer;
        for (const auto& [stat, value] : changes) {
            // The comparison is negated so that it rejects NaN too.
            if (stat < 0 || stat >= std::ssize(statsSummedByEffects) || !(std::abs(value) <= largestValue))
                return nullptr;
            effect->stats.*statsSummedByEffects[stat] = value;
        }
        return effect;
    }
};

struct Stack {
    Recipe recipe;
    float seconds = 0;
    int copies = 1;
    auto Fields() { return std::tie(recipe, seconds, copies); }
};

// Only neighbours are joined: A, A, B, A becomes two copies of A, one of B and one of A. If no
// effect passes the test, the result is an empty string, which `Read` takes as an empty list.
std::string Write(const Unit& unit, Test isMeant) {
    std::vector<Stack> stacks;
    for (const Active& active : unit.effects.allEffectList) {
        if (!isMeant(unit, active)) continue;
        // Lasting effects are written with infinite time even if they are counting down. Otherwise
        // the bytes would differ in each round and be sent each time.
        Stack stack{Recipe::Of(*active.effect), IsLasting(unit, active) ? forGood : active.durationRemain};
        if (!stacks.empty() && stacks.back().recipe == stack.recipe && stacks.back().seconds == stack.seconds)
            ++stacks.back().copies;
        else stacks.push_back(std::move(stack));
    }
    Packer packer;
    if (!stacks.empty()) packer.Write(stacks);
    return std::move(packer.bytes);
}

std::vector<Stack> Read(const std::string& bytes) {
    try {
        return bytes.empty() ? std::vector<Stack>() : Unpacker(bytes).Next<std::vector<Stack>>();
    } catch (const BadMessage&) {
        return {}; // a genuine game never sends this
    }
}

/// Makes the unit's effects match `wanted`. Keeps those that it already has, so that their visuals don't restart.
void Follow(Unit& unit, Test isMeant, std::vector<Stack> wanted) {
    // Each effect that stays uses up one copy, so `wanted` ends up holding just what is missing.
    // If two copies are wanted and the unit has three, one is removed; if it has one, one is added
    // below. Time isn't part of the recipe, so an effect that stays keeps its own remaining time.
    unit.effects.RemoveEffects([&](const Active& active) {
        if (!isMeant(unit, active)) return false;
        const Recipe own = Recipe::Of(*active.effect);
        const auto found =
            std::ranges::find_if(wanted, [&](const Stack& stack) { return stack.copies > 0 && stack.recipe == own; });
        if (found != wanted.end()) --found->copies;
        return found == wanted.end();
    });
    // Limits what a message can add: a unit that still has 250 effects gets at most 6 more,
    // whatever number of copies is listed.
    int room = maxEffects - static_cast<int>(unit.effects.allEffectList.size());
    for (const Stack& stack : wanted) {
        const EffectPtr effect = stack.copies > 0 && stack.seconds > 0 ? stack.recipe.MakeFor(unit) : nullptr;
        for (int i = 0; effect && i < stack.copies && room > 0; ++i, --room)
            unit.effects.ApplyEffect(effect, {.duration = stack.seconds, .ignoresImmunity = true});
    }
}

} // namespace

// The guest compares its own effects with the last known string in every round, not only on news,
// so its own deviations are undone too. Before the first message, `told` stays equal to `own` and
// nothing happens.
void SharedEffects::ObserveLasting(SharedState& state, Unit& tower) {
    const std::string own = Write(tower, &IsLasting);
    std::string told = own;
    state(told);
    if (told != own) Follow(tower, &IsLasting, Read(told));
}

// The guest reacts to news only, since repeating `Follow` later would bring back effects that have
// run out there in the meantime.
void SharedEffects::ObserveFleeting(SharedState& state, Unit& unit) {
    std::string told = state.IsFirstRound() ? Write(unit, &IsFleeting) : "";
    if (state.IsWriting() && told.empty()) state.Skip();
    else if (state(told)) Follow(unit, &IsFleeting, Read(told));
}
