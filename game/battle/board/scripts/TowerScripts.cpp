/*
 * Gives a tower the scripts that its data calls for, and questions a tower's scripts on its
 * behalf. The table maps kinds to script names, which are looked up as component types only when a
 * tower needs them. Where one answer is wanted, the scripts are asked in order of creation and the
 * first that has one wins.
 */
#include "game/battle/board/scripts/TowerScripts.h"

#include "engine/scene/ObjectFactory.h"
#include "game/battle/board/UnitTower.h"

#include <algorithm>

namespace TDCore {
namespace {

// A kind may have several rows, and gets a script for each: Growth gets HarvestScript and then
// GrowthScript. A kind without a row gets none from here.
constexpr std::pair<TowerType, const char*> scriptsOfKinds[] = {
    {TowerType::AOE, "AreaScript"},         {TowerType::Support, "SupportScript"},
    {TowerType::Resource, "HarvestScript"}, {TowerType::Mine, "MineScript"},
    {TowerType::Growth, "HarvestScript"},   {TowerType::Growth, "GrowthScript"},
    {TowerType::Hybrid, "MachineScript"},   {TowerType::Energy, "EnergyScript"},
    {TowerType::Saiyan, "SaiyanScript"},    {TowerType::Hive, "HiveScript"},
    {TowerType::Even, "ParityScript"},      {TowerType::Odd, "ParityScript"},
    {TowerType::Spy, "SpyScript"},          {TowerType::BossKiller, "BossKillerScript"},
    {TowerType::Combo, "ComboScript"},      {TowerType::Yang, "YangScript"},
    {TowerType::Delayed, "DelayedScript"},  {TowerType::Death, "DeathScript"},
    {TowerType::Atomic, "AtomicTower"},     {TowerType::Nuke, "SupportScript"},
    {TowerType::Tide, "TideScript"},        {TowerType::Lunar, "LunarScript"},
    {TowerType::Cultist, "CultistScript"},
};

void Attach(UnitTower& tower, const char* name) {
    const engine::ComponentType* type = engine::ComponentType::Find(name);
    if (type == nullptr) throw std::logic_error(fmt::format("Unknown tower script: {}", name));
    engine::ObjectFactory::Add(*tower.object, *type);
}

} // namespace

void TowerScripts::AttachByKind(UnitTower& tower) {
    for (const auto& [kind, name] : scriptsOfKinds)
        if (kind == tower.towerType) Attach(tower, name);
    if (!tower.statsList.empty() && tower.statsList.front().hasTimeTriggeredEffect) Attach(tower, "TimeTriggerScript");
    if (tower.mergeEffect == MergeEffect::GainRsc || tower.mergeEffect == MergeEffect::Nuke)
        Attach(tower, "LastWillScript");
}

void TowerScripts::DragCreated(UnitTower& preview) const {
    preview.scripts.sign = sign;
    // The preview starts with the tower's sign, but without its links and wishes. The hook runs
    // last, so scripts can still change the result.
    preview.scripts.sign.links = preview.scripts.sign.wishes = 0;
    Call(&AbstractTowerScript::OnDragNDropCreated, preview);
}

// Asks disabled scripts too, unlike `Call`. The result is a reference, so writing to it changes
// the timer itself.
float& TowerScripts::ActiveCooldownParameter(UnitTower& tower) {
    for (const auto& script : tower.scripts.all)
        if (float* seconds = script ? script->ActiveCooldownParameter() : nullptr) return *seconds;
    return tower.cooldown;
}

void TowerScripts::Save(TowerArgs& args) const {
    for (const auto& script : all)
        if (script) script->OnSaveMigratedArgs(args);
}

bool TowerScripts::AllowsTransform() const {
    // One script that refuses is enough. A tower without scripts can transform.
    return std::ranges::all_of(all, [](const auto& script) { return !script || script->AllowsTransform(); });
}

IMergeEffect* TowerScripts::GetMergeEffect() const {
    for (const auto& script : all)
        if (IMergeEffect* effect = script ? script->GetMergeEffect() : nullptr) return effect;
    return nullptr;
}

} // namespace TDCore
