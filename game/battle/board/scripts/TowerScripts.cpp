#include "game/battle/board/scripts/TowerScripts.h"

#include "engine/scene/ObjectMaker.h"
#include "game/battle/board/UnitTower.h"

#include <algorithm>

namespace TDCore {
namespace {

constexpr std::pair<TowerType, const char*> scriptsOfKinds[] = {
    {TowerType::Energy, "EnergyScript"}, {TowerType::BossKiller, "BossKillerScript"}, {TowerType::Yang, "YangScript"},
    {TowerType::Combo, "ComboScript"},   {TowerType::Death, "DeathScript"},           {TowerType::Tide, "TideScript"},
};

void Attach(UnitTower& tower, const char* name) {
    const engine::ComponentType* type = engine::ComponentType::Find(name);
    if (type == nullptr) throw std::logic_error(fmt::format("There is no tower script called {}", name));
    engine::ObjectMaker::Add(*tower.object, *type);
}

} // namespace

void TowerScripts::AttachByKind(UnitTower& tower) {
    for (const auto& [kind, name] : scriptsOfKinds)
        if (kind == tower.towerType) Attach(tower, name);
    if (tower.mergeEffect == MergeEffect::GainRsc || tower.mergeEffect == MergeEffect::Nuke)
        Attach(tower, "LastWillScript");
}

void TowerScripts::Save(TowerArgs& args) const {
    for (const auto& script : all)
        if (script) script->OnSaveMigratedArgs(args);
}

bool TowerScripts::AllowsTransform() const {
    return std::ranges::all_of(all, [](const auto& script) { return !script || script->AllowsTransform(); });
}

IMergeEffect* TowerScripts::GetMergeEffect() const {
    for (const auto& script : all)
        if (IMergeEffect* effect = script ? script->GetMergeEffect() : nullptr) return effect;
    return nullptr;
}

} // namespace TDCore
