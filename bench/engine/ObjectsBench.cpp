#include "bench/Allocations.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

class Runner : public Component {
public:
    float way = 0;
    void OnUpdate() override { way += Time::Delta(); }
};
class Flag : public Component {};
class Missing : public Component {};

/// Measures a whole frame with this many objects, each with an `OnUpdate`. The aim is 40 microseconds for 2,000.
void Frame(benchmark::State& state) {
    for (int i = 0; i < state.range(0); ++i) SceneObject::Create("Runner")->AddComponent<Runner>();
    for (int i = 0; i < 3; ++i) Loop::Step(0.01);
    {
        const Allocations allocations(state);
        for (auto _ : state) Loop::Step(0.001);
    }
    SceneManager::UnloadAll();
}
BENCHMARK(Frame)->Arg(0)->Arg(2000);

/// Looks up the last of five components, and one that doesn't exist.
void GetComponent(benchmark::State& state) {
    SceneObject* object = SceneObject::Create("Object");
    for (int i = 0; i < 4; ++i) object->AddComponent<Flag>();
    object->AddComponent<Runner>();
    const Allocations allocations(state);
    for (auto _ : state) {
        benchmark::DoNotOptimize(object->GetComponent<Runner>());
        benchmark::DoNotOptimize(object->GetComponent<Missing>());
    }
}
BENCHMARK(GetComponent);

void GetComponentInChildren(benchmark::State& state) {
    SceneObject* root = SceneObject::Create("Root");
    for (int i = 0; i < 30; ++i) SceneObject::Create("Child", root)->AddComponent<Flag>();
    SceneObject::Create("Last", root)->AddComponent<Runner>();
    const Allocations allocations(state);
    for (auto _ : state) benchmark::DoNotOptimize(root->GetComponentInChildren<Runner>());
}
BENCHMARK(GetComponentInChildren);

/// Moves 2,000 objects, and reads the position of each one's child.
void MoveTree(benchmark::State& state) {
    std::vector<SceneObject*> parents, children;
    for (int i = 0; i < 2000; ++i) {
        parents.push_back(SceneObject::Create("Parent"));
        children.push_back(SceneObject::Create("Child", parents.back()));
    }
    float x = 0;
    {
        const Allocations allocations(state);
        for (auto _ : state) {
            x += 0.1f;
            for (SceneObject* parent : parents) parent->transform.SetLocalPosition({x, 0, 0});
            for (SceneObject* child : children) benchmark::DoNotOptimize(child->transform.Position());
        }
    }
    SceneManager::UnloadAll();
}
BENCHMARK(MoveTree);

/// Copies and destroys an object with two children. Together, they have four components.
void InstantiateAndDestroy(benchmark::State& state) {
    SceneObject* original = SceneObject::Create("Tower");
    original->AddComponent<Runner>();
    original->AddComponent<Flag>();
    SceneObject::Create("Body", original)->AddComponent<Flag>();
    SceneObject::Create("Shadow", original)->AddComponent<Flag>();
    const Allocations allocations(state);
    for (auto _ : state) {
        Destroy(Instantiate(*original));
        if (state.iterations() % 100 == 0) Loop::Step(0.001);
    }
}
BENCHMARK(InstantiateAndDestroy);

} // namespace
