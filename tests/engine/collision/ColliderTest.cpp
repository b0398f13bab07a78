#include "engine/collision/Collider.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

template <class T> T& Make(const char* name, glm::vec3 position, int layer = 0) {
    SceneObject* object = SceneObject::Create(name);
    object->layer = layer;
    object->transform.SetPosition(position);
    return *object->AddComponent<T>();
}

std::string NameHit(const Ray& ray, LayerMask layers = {}) {
    const auto hit = Collider::Hit(ray, layers);
    return hit ? hit->collider->object->name : "";
}

/// Notes who came in.
class Trap : public Component {
public:
    inline static std::string caught;
    std::function<void()> inCatch;
    void OnTriggerEnter(SceneObject& other) override {
        caught += other.name + " ";
        if (inCatch) inCatch();
    }
};

struct Colliders : testing::Test {
    void TearDown() override { SceneManager::UnloadAll(); } // the next test may run in the same process
};

} // namespace

TEST_F(Colliders, ARayFindsTheNearestOnItsLayers) {
    const Ray down{{0, 10, 0}, {0, -1, 0}};
    BoxCollider& ground = Make<BoxCollider>("ground", {0, 0, 0}, 31);
    ground.size = {20, 1, 20};
    Make<SphereCollider>("creep", {0.3f, 2, 0}, 27);
    EXPECT_EQ(NameHit(down), "creep");
    EXPECT_EQ(NameHit(down, {31}), "ground");
    EXPECT_EQ(NameHit(down, {5}), "");
    EXPECT_NEAR(Collider::Hit(down, {31})->point.y, 0.5f, 1e-5f);
    EXPECT_FALSE(Collider::Hit(down, {31}, 9)) << "it is farther away";

    // A box counts as it is turned, not as the upright box around it.
    BoxCollider& plank = Make<BoxCollider>("plank", {5, 5, 0});
    plank.size = {4, 0.2f, 0.2f};
    plank.Transform().SetAngles({0, 45, 0});
    EXPECT_EQ(NameHit({{6, 10, -1}, {0, -1, 0}}), "plank");
    EXPECT_EQ(NameHit({{6, 10, 1}, {0, -1, 0}}), "ground");
}

TEST_F(Colliders, AreFoundWithinASphere) {
    Make<SphereCollider>("near", {1, 0, 0}).Transform().SetLocalScale(2);
    Make<BoxCollider>("box", {0, 0, 2.4f});
    Make<SphereCollider>("far", {5, 0, 0});
    Make<SphereCollider>("off", {0, 0, 0}).SetEnabled(false);
    Collider* found[4];
    ASSERT_EQ(Collider::InSphere({0, 0, 0}, 2, found), 2);
    EXPECT_EQ(found[0]->object->name, "near");
    EXPECT_EQ(found[1]->object->name, "box");
    EXPECT_EQ(Collider::InSphere({0, 0, 0}, 9, std::span(found, 1)), 1) << "a list never gets more than it holds";
}

TEST_F(Colliders, ATriggerReportsEachVisitOnce) {
    SphereCollider& volume = Make<SphereCollider>("trap", {0, 0, 0});
    volume.isTrigger = true;
    volume.object->SetActive(false);
    Trap& trap = *volume.object->AddComponent<Trap>();
    SphereCollider& first = Make<SphereCollider>("a", {0.5f, 0, 0});
    SphereCollider& second = Make<SphereCollider>("b", {9, 0, 0});
    const auto caught = [&] {
        Loop::Step(0.1);
        return std::exchange(Trap::caught, "");
    };
    EXPECT_EQ(caught(), "");
    volume.object->SetActive(true);
    EXPECT_EQ(caught(), "a ") << "already inside when it is switched on";
    second.Transform().SetPosition({0, 0, 0.9f});
    EXPECT_EQ(caught(), "b ");
    EXPECT_EQ(caught(), "");
    first.Transform().SetPosition({9, 0, 0});
    EXPECT_EQ(caught(), "");
    first.Transform().SetPosition({0, 0, 0});
    EXPECT_EQ(caught(), "a ");
    volume.object->SetActive(false);
    volume.object->SetActive(true);
    trap.inCatch = [&] { Destroy(volume.object); };
    EXPECT_EQ(caught(), "a ") << "a trap that is gone catches nobody";
}
