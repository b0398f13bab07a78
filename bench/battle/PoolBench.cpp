/*
 * Measures a round in which 1000 objects are taken from a pool and returned, followed by one step
 * of the loop, and counts the allocations that such a round makes.
 */
#include "bench/Allocations.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "game/battle/units/ObjectPoolManager.h"

using namespace engine;

namespace {

class Shot : public Component {
public:
    int uses = 0;
    void OnEnable() override { ++uses; }
    void OnUpdate() override {}
};

void SpawnAndReturn1000(benchmark::State& state) {
    SceneObject* shot = SceneObject::Create("Shot");
    shot->AddComponent<Shot>();
    ObjectPoolManager::New(*shot, 1000);
    std::vector<SceneObject*> used(1000);
    const auto round = [&] {
        for (SceneObject*& each : used) each = ObjectPoolManager::Spawn(*shot, {1, 0, 2});
        for (SceneObject* each : used) ObjectPoolManager::Unspawn(each);
        Loop::Step(0.001);
    };
    // These rounds run before counting starts, so allocations that only the first rounds need
    // don't show up.
    for (int i = 0; i < 3; ++i) round();
    {
        const Allocations allocations(state);
        for (auto _ : state) round();
    }
    SceneManager::UnloadAll();
}
BENCHMARK(SpawnAndReturn1000);

} // namespace
