#include "bench/Allocations.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Ability_DB.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/battle/units/databases/Rsc_DB.h"
#include "game/battle/units/databases/ShootObject_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/databases/TrapObject_DB.h"
#include "game/core/BuiltInContent.h"
#include "game/core/NbRandom.h"

using namespace TDCore;
using engine::SceneObject;

namespace {

/// Walks up and down past the towers.
class Stroller : public engine::Component {
public:
    void OnCreate() override { creep = GetComponent<UnitCreep>(); }
    void OnFixedUpdate() override {
        glm::vec3 place = Transform().Position();
        place.x += direction * creep->GetSpeed() * engine::Time::Delta();
        if (std::abs(place.x) > 4) direction = place.x > 0 ? -1.0f : 1.0f;
        Transform().SetPosition(place);
    }

private:
    const UnitCreep* creep = nullptr;
    float direction = 1;
};

template <class T> T& Place(const T& unitTemplate, const glm::vec3& position, int level) {
    SceneObject* object = engine::InstantiateInactive(*unitTemplate.object);
    object->transform.SetPosition(position);
    T& unit = *object->GetComponent<T>();
    unit.IsPlayer = true;
    unit.level = level;
    return unit;
}

/// All that a match looks up, read from its files. It happens once, so there is one iteration, before the fights.
void ReadDatabases(benchmark::State& state) {
    BuiltInContent::Open();
    for (auto _ : state) {
        Rsc_DB::GetList();
        Effect_DB::GetList();
        Ability_DB::GetList();
        Perk_DB::GetList();
        ShootObject_DB::GetList();
        TrapObject_DB::GetList();
        Tower_DB::GetList();
        Creep_DB::GetList();
    }
}
BENCHMARK(ReadDatabases)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Thirty towers that shoot, splash, chain, slow and burn creeps that never die. One iteration is a frame. The second
/// argument says whether the creeps have looks, with their animations and the particles of effects, or only fight.
void Fight(benchmark::State& state) {
    constexpr double frameSeconds = 1 / 60.0;
    BuiltInContent::Open();
    NbRandom::SetGlobalSeed(1, true);
    SceneObject* match = SceneObject::Create("Match");
    match->AddComponent<GameControl>();
    match->AddComponent<AbilityManager>();
    GameControl::StartGame();
    // Every creep may carry every effect at once. `New` stops at a thousand, so the pools grow by being used.
    ObjectPoolManager::Init();
    std::vector<SceneObject*> shown;
    for (const EffectPtr& effect : Effect_DB::GetList())
        for (int i = 0; effect->activeVisualEffect && i < state.range(0); ++i)
            shown.push_back(ObjectPoolManager::Spawn(*effect->activeVisualEffect));
    for (SceneObject* each : shown) ObjectPoolManager::Unspawn(each);

    constexpr int cards[] = {0,  1,  2,  3,  4,  5,  6,  7,  13, 16, 20, 21, 22, 28, 31,
                             32, 39, 40, 42, 43, 44, 47, 49, 56, 59, 69, 72, 84, 91, 94};
    int placed = 0;
    for (const int card : cards) {
        const glm::vec3 position{static_cast<float>(placed % 10) * 0.9f - 4, 0,
                                 1.5f + static_cast<float>(placed / 10) * 0.9f};
        Place(*Tower_DB::GetByPlayerInfoStaticID(card), position, placed++ % 3).object->SetActive(true);
    }
    for (int i = 0; i < state.range(0); ++i) {
        const float x = static_cast<float>(i % 97) / 97 * 8 - 4, z = static_cast<float>(i % 11) * 0.1f - 1;
        UnitCreep& creep = Place(*Creep_DB::GetPrefab(0), {x, 0, z}, 0);
        creep.statsList[0].hp = 1e12f;
        creep.object->SetActive(true);
        creep.EnterPlay();
        creep.object->AddComponent<Stroller>();
        creep.renderObj->SetActive(state.range(1) != 0);
    }
    for (int i = 0; i < 60 * 60; ++i) engine::Loop::Step(frameSeconds); // until the pools have what they need

    {
        const Allocations allocations(state);
        for (auto _ : state) engine::Loop::Step(frameSeconds);
    }
    state.counters["fight seconds a second"] =
        benchmark::Counter(frameSeconds * static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    for (SceneObject* root :
         std::vector(engine::SceneManager::Active().Roots().begin(), engine::SceneManager::Active().Roots().end()))
        engine::Destroy(root);
    engine::Loop::Step(frameSeconds);
}
BENCHMARK(Fight)->ArgNames({"creeps", "looks"})->ArgsProduct({{200, 2000}, {0, 1}})->Unit(benchmark::kMicrosecond);

} // namespace
