/*
 * Keeps a ring of pooled atoms around a tower, one more than its level. `SetTrapCount` adds or
 * removes atoms and sets them all up for the new level; each step then turns the ring and places
 * them. The perk values for the speed are static, so all atomic towers share them.
 */
#include "game/battle/units/traps/AtomicTower.h"

#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/traps/AtomicTrap.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/fight/MatchReset.h"

#include <array>

namespace TDCore {
namespace {

const engine::Registered<AtomicTower> registered;

// This is 360 divided by the number of atoms, which is the level plus 1: level 2 has three atoms,
// 120 degrees apart.
constexpr std::array<float, 7> degreeOffsets{360, 180, 120, 90, 72, 60, 51.5f}; ///< Between two atoms, for each level.
constexpr float mostOfBaseSpeed = 2;

// One call clears both perk values, because `SetPivotMod` also sets `pivotMul` to 0.
const MatchReset reset([] { AtomicTower::SetPivotMod(0); });

} // namespace

void AtomicTower::SetTrapCount() {
    Unit* tower = GetComponent<Unit>();
    const TrapObject* atom = tower != nullptr ? tower->trapObject.Get() : nullptr;
    if (atom == nullptr || tower->IsPreview()) return;
    level = tower->level;
    while (std::ssize(atomicTraps) > level + 1) RemoveLastTrap();
    while (std::ssize(atomicTraps) <= level)
        atomicTraps.emplace_back(ObjectPoolManager::Spawn(*atom->object, tower->GetPos())->GetComponent<AtomicTrap>());
    // Atoms that were already there are set up again too, because their abilities depend on the
    // level.
    for (const auto& trap : atomicTraps)
        if (trap) trap->InitAtomicTrap(*tower, level);
}

// The list must not be empty. An entry whose atom is gone is still dropped, so the loops that call
// this end.
void AtomicTower::RemoveLastTrap() {
    if (const AtomicTrap* trap = atomicTraps.back().Get()) ObjectPoolManager::Unspawn(trap->object);
    atomicTraps.pop_back();
}

void AtomicTower::OnDisable() {
    Stepped::OnDisable();
    while (!atomicTraps.empty()) RemoveLastTrap();
}

void AtomicTower::SetPivotMod(float mod) {
    pivotMod = mod;
    pivotMul = 0;
}
void AtomicTower::SetPivotMul(float mul) {
    pivotMul = mul;
    pivotMod = 0;
}

float AtomicTower::GetPivotSpeed() const {
    const Unit* tower = GetComponent<Unit>();
    if (tower == nullptr) return 0;
    float base = tower->statsList.at(static_cast<std::size_t>(level)).pivotSpeed;
    if (pivotMod != 0) base += pivotMod;
    else if (pivotMul != 0) base *= pivotMul;
    const float added = tower->effects.activeEffectMod.stats.pivotSpeed;
    const float factor = tower->effects.activeEffectMul.stats.pivotSpeed;
    // The cap includes the perk but not the effects. With a base of 90 and a perk of +30, effects
    // of +10 and x2 would give 260, but the result is 240.
    return std::min((base + added) * (factor > 0 ? factor : 1), mostOfBaseSpeed * base);
}

void AtomicTower::OnStep() {
    if (atomicTraps.empty()) return;
    // The remainder keeps the angle small and therefore precise: -361 becomes -1.
    angle = std::fmod(angle - GetPivotSpeed() * engine::Time::Delta(), 360.0f);
    const float between = degreeOffsets[std::min<std::size_t>(level, degreeOffsets.size() - 1)];
    for (std::size_t i = 0; i < atomicTraps.size(); ++i) {
        if (!atomicTraps[i]) continue;
        const float turn = glm::radians(angle + between * static_cast<float>(i));
        const glm::vec3 offset{std::sin(turn) * orbitRadius, 0, std::cos(turn) * orbitRadius};
        atomicTraps[i]->Transform().SetPosition(Transform().Position() + offset);
    }
}

void AtomicTower::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("orbitRadius", orbitRadius);
}

} // namespace TDCore
