/*
 * Measures the processor's share of drawing, with sprites in one benchmark and particles in the
 * other. Both look through the camera that LookDown creates, and pass their frames to a FastCard,
 * which discards them. Each plays some frames before it creates its Allocations object, so that
 * only the later frames are counted. UnloadAll then clears the scene, so the next benchmark starts
 * without these objects.
 */
#include "bench/Allocations.h"
#include "engine/drawing/DrawTarget.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "engine/world/Camera.h"
#include "engine/world/ParticleSystem.h"
#include "engine/world/SpriteRenderer.h"
#include "game/core/BuiltInContent.h"

#include <cmath>

using namespace engine;

namespace {

/// Accepts triangles like a graphics card that takes no time, so that only our own work is measured.
class FastCard : public DrawTarget {
public:
    glm::ivec2 Size() const override { return {1080, 1920}; }
    void Clear(const Color&) override {}
    // Makes the vertices count as used, so that the compiler can't drop the work of producing
    // them.
    void Draw(const Batch& batch) override { benchmark::DoNotOptimize(batch.vertices.data()); }
};

void LookDown() {
    SceneObject* camera = SceneObject::Create("Camera");
    camera->transform.SetPosition({0, 10, 0});
    camera->transform.SetAngles({90, 0, 0});
    camera->AddComponent<Camera>()->halfHeight = 10;
}

void Draw500MovingSprites(benchmark::State& state) {
    BuiltInContent::Open();
    LookDown();
    std::vector<SceneObject*> sprites;
    for (int i = 0; i < 500; ++i) {
        SceneObject* object = sprites.emplace_back(SceneObject::Create("Sprite"));
        object->transform.SetAngles({90, 0, 0});
        SpriteRenderer& sprite = *object->AddComponent<SpriteRenderer>();
        // The sprites share 20 pictures: sprites 3, 23 and 43 all show number 3.
        sprite.picture = Picture("Sprites/Icons/Tower_" + std::to_string(i % 20) + "_Icon");
        sprite.size = {1, 1};
    }
    FastCard card;
    float time = 0;
    const auto frame = [&] {
        time += 0.01f;
        // The index shifts the phase, so the sprites spread out. They stay within 5 units of the
        // centre in x and 9 in z, while the camera's half height is 10.
        for (std::size_t i = 0; i < sprites.size(); ++i)
            sprites[i]->transform.SetLocalPosition({std::sin(time + i) * 5, 0, std::cos(time * 0.7f + i) * 9});
        Painter::DrawFrame(card);
    };
    for (int i = 0; i < 3; ++i) frame();
    {
        const Allocations allocations(state);
        for (auto _ : state) frame();
    }
    state.counters["calls"] = Painter::DrawCalls();
    SceneManager::UnloadAll();
}
BENCHMARK(Draw500MovingSprites);

void PlayAndDraw1000Particles(benchmark::State& state) {
    LookDown();
    ParticleSystem& system = *SceneObject::Create("Fire")->AddComponent<ParticleSystem>();
    system.looping = true;
    system.rate = 1000;
    system.most = 1000;
    system.colorOverLife = Gradient("#ffcc00, #ff0000, #ff000000");
    system.sizeOverLife = Curve("0 0, 0.2 1, 1 0");
    FastCard card;
    const auto frame = [&] {
        Loop::Step(1 / 60.0);
        Painter::DrawFrame(card);
    };
    // These 200 frames last about 3.3 seconds. At 1000 particles a second, that is time enough to
    // emit more than the limit of 1000.
    for (int i = 0; i < 200; ++i) frame();
    {
        const Allocations allocations(state);
        for (auto _ : state) frame();
    }
    SceneManager::UnloadAll();
}
BENCHMARK(PlayAndDraw1000Particles);

} // namespace
