/*
 * Keeps a list of pooled traps and moves them around the tower in a circle. `SetTrapCount` matches
 * the list to the tower's level, at the start and again when a board change finds a new level or
 * perk version. From then on, `OnStep` only turns the shared angle, and `OnDisabled` hands the
 * traps back to the pool.
 */
#include "game/battle/board/scripts/kinds/AtomicTower.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/MatchReset.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/traps/AtomicTrap.h"

#include <array>

namespace TDCore {
namespace {

const engine::Registered<AtomicTower> registeredAtomicTower;

constexpr std::array<float, 7> degreeOffsets{360, 180, 120, 90, 72, 60, 51.5f}; ///< Angle between atoms, by level.
constexpr float maxSpeedFactor = 2;

// The speed change is static and would outlive a match. Setting `mod` to 0 also clears `mul`.
const MatchReset reset([] { AtomicTower::SetPivotMod(0); });

} // namespace

void AtomicTower::SetTrapCount() {
    const TrapObject* atom = tower->trapObject.Get();
    if (atom == nullptr) return;
    // Remembers what the atoms were built for, so that `OnBoardChanged` can skip the work while
    // neither value has changed.
    perks = PerkManager::Version();
    level = tower->level;
    while (std::ssize(atomicTraps) > level + 1) RemoveLastTrap();
    while (std::ssize(atomicTraps) <= level)
        atomicTraps.emplace_back(ObjectPoolManager::Spawn(*atom->object, tower->GetPos())->GetComponent<AtomicTrap>());
    // Atoms that were already there need this too, since the level or the perks may have changed
    // for them.
    for (const auto& trap : atomicTraps)
        if (trap) trap->InitAtomicTrap(*tower, level);
    PlaceAtoms();
}

void AtomicTower::OnBoardChanged() {
    if (tower->isInitialized && (level != tower->level || perks != PerkManager::Version())) SetTrapCount();
}

void AtomicTower::RemoveLastTrap() {
    if (const AtomicTrap* trap = atomicTraps.back().Get()) ObjectPoolManager::Unspawn(trap->object);
    atomicTraps.pop_back();
}

void AtomicTower::OnDisabled() {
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
    float base = tower->statsList.at(static_cast<std::size_t>(level)).pivotSpeed;
    if (pivotMod != 0) base += pivotMod;
    else if (pivotMul != 0) base *= pivotMul;
    const float added = tower->effects.activeEffectMod.stats.pivotSpeed;
    const float factor = tower->effects.activeEffectMul.stats.pivotSpeed;
    // The limit is twice the base speed after the perk's change. With a base of 90, 30 added and a
    // factor of 2, the result would be 240 but is cut to 180.
    return std::min((base + added) * (factor > 0 ? factor : 1), maxSpeedFactor * base);
}

void AtomicTower::OnStep() {
    angle = std::fmod(angle - GetPivotSpeed() * engine::Time::Delta(), 360.0f);
    PlaceAtoms();
}

void AtomicTower::PlaceAtoms() {
    const float between = degreeOffsets[std::min<std::size_t>(level, degreeOffsets.size() - 1)];
    for (std::size_t i = 0; i < atomicTraps.size(); ++i) {
        // An atom that is gone keeps its slot, so the others don't shift. At level 2, the slots
        // are 0, 120 and 240 degrees from `angle`.
        if (!atomicTraps[i]) continue;
        const float turn = glm::radians(angle + between * static_cast<float>(i));
        const glm::vec3 offset{std::sin(turn) * orbitRadius, 0, std::cos(turn) * orbitRadius};
        atomicTraps[i]->Transform().SetPosition(Transform().Position() + offset);
    }
}

void AtomicTower::Describe(engine::Fields& f) {
    AbstractTowerScript::Describe(f);
    f("orbitRadius", orbitRadius);
}

} // namespace TDCore
