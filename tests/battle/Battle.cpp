/*
 * Sets up a small match without a level or waves, so that tests can place single units and count
 * steps exactly. The constructor starts the match before units are added. Units are created
 * inactive, configured, activated and then filled up to full health and shield. After that, towers
 * are registered with `TowerManager`, while creeps enter play.
 */
#include "tests/battle/Battle.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/core/utilities/NbRandom.h"

using namespace TDCore;
using engine::SceneObject;

Stats HP(float hp, float sh) {
    Stats stats;
    stats.hp = hp;
    stats.sh = sh;
    return stats;
}

static GameDriver::Settings OneStepPerFrame() {
    GameDriver::Settings settings;
    // A frame lasts exactly one fixed step, so `Steps(10)` runs ten steps of combat.
    settings.frameSeconds = engine::Time::FixedStep();
    return settings;
}

Battle::Battle() : game(OneStepPerFrame()) {
    // The fixed seed makes each run draw the same numbers.
    NbRandom::SetGlobalSeed(1, true); // combat then uses this random source
    SceneObject::Create("Match")->AddComponent<GameControl>();
    SceneObject::Create("Board")->AddComponent<TowerManager>();
    GameControl::StartGame();
    ObjectPoolManager::Init();
}

engine::Random Battle::PeekCombatRandom() { return NbRandom::GetCurrentRandomInstance(); }

template <class T>
T& Battle::Place(const char* name, const glm::vec3& position, const std::function<void(T&)>& configure) {
    SceneObject* object = SceneObject::Create(name);
    // Keeps the unit asleep until `configure` has set its side and stats, so that nothing that
    // runs on activation sees the defaults.
    object->SetActive(false);
    object->transform.SetPosition(position);
    T* unit = object->AddComponent<T>();
    configure(*unit);
    object->SetActive(true);
    // Read only now, because the full values depend on the stats that `configure` has set.
    unit->hp = unit->GetFullHP();
    unit->sh = unit->GetFullSH();
    return *unit;
}

/// Adds a tower to the match without putting it on a node.
static UnitTower& Enlist(UnitTower& tower) {
    TowerManager::AddTower(tower);
    tower.Init();
    return tower;
}

UnitTower& Battle::Tower(const Stats& stats, const glm::vec3& position, bool isPlayer) {
    return Enlist(Place<UnitTower>("Tower", position, [&](UnitTower& tower) {
        tower.IsPlayer = isPlayer;
        tower.statsList = {stats};
    }));
}

UnitCreep& Battle::Creep(const Stats& stats, const glm::vec3& position, bool isPlayer) {
    UnitCreep& placed = Place<UnitCreep>("Creep", position, [&](UnitCreep& creep) {
        creep.IsPlayer = isPlayer;
        creep.statsList = {stats};
    });
    placed.EnterPlay();
    return placed;
}

template <class T> static T& Activate(const T& unitTemplate, const glm::vec3& position, int level) {
    // Works on a copy, so the database's template keeps its own side and level. Both are set
    // before the copy wakes up.
    SceneObject* object = engine::InstantiateInactive(*unitTemplate.object);
    object->transform.SetPosition(position);
    T& unit = *object->GetComponent<T>();
    unit.IsPlayer = true;
    unit.level = level;
    object->SetActive(true);
    unit.hp = unit.GetFullHP();
    unit.sh = unit.GetFullSH();
    return unit;
}

UnitTower& Battle::TowerOfCard(int cardId, int level, const glm::vec3& position) {
    return Enlist(Activate(*Tower_DB::GetByPlayerInfoStaticID(cardId), position, level));
}

Path& Battle::PathThrough(const std::vector<glm::vec3>& places) {
    SceneObject* object = SceneObject::Create("Path_Player");
    object->SetActive(false);
    Path& path = *object->AddComponent<Path>();
    // The order of `places` is the order in which creeps visit them. The path stays inactive until
    // its list is complete.
    for (const glm::vec3& place : places) {
        path.waypointTList.emplace_back(SceneObject::Create("Waypoint", object));
        path.waypointTList.back()->transform.SetPosition(place);
    }
    object->SetActive(true);
    Path::Init({&path});
    return path;
}
