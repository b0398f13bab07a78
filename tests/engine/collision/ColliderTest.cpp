/*
 * Places colliders in the scene and checks the distance at which rays meet them and whether a
 * sphere touches them, with and without a choice of layers. Colliders stay in the scene for the
 * rest of a test, so later checks also meet the earlier ones.
 */
#include "engine/collision/Collider.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

template <class T> T& Make(glm::vec3 position, int layer = 0) {
    SceneObject* object = SceneObject::Create("Thing");
    object->layer = layer;
    object->transform.SetPosition(position);
    return *object->AddComponent<T>();
}

struct Colliders : testing::Test {
    void TearDown() override { SceneManager::UnloadAll(); } // so that the test can be repeated
};

} // namespace

TEST_F(Colliders, StopRaysOnTheirLayers) {
    const Ray down{{0, 10, 0}, {0, -1, 0}};
    BoxCollider& ground = Make<BoxCollider>({0, 0, 0}, 31);
    ground.size = {20, 1, 20};
    Make<SphereCollider>({0.3f, 2, 0}, 27);
    // The ray passes 0.3 beside the centre of a sphere of radius 0.5, so it enters 0.4 above the
    // centre, at height 2.4.
    EXPECT_NEAR(Collider::Distance(down).value(), 7.6f, 1e-5f) << "the sphere is nearer";
    EXPECT_NEAR(Collider::Distance(down, {31}).value(), 9.5f, 1e-5f);
    EXPECT_EQ(Collider::Distance(down, {5}), std::nullopt);

    // Rays must hit the rotated box itself, not the upright box around it.
    BoxCollider& plank = Make<BoxCollider>({5, 5, 0});
    plank.size = {4, 0.2f, 0.2f};
    plank.Transform().SetAngles({0, 45, 0});
    EXPECT_NEAR(Collider::Distance({{6, 10, -1}, {0, -1, 0}}).value(), 4.9f, 1e-5f);
    // Inside the upright box but beside the turned plank, so the ray goes on to the ground's top
    // at 0.5.
    EXPECT_NEAR(Collider::Distance({{6, 10, 1}, {0, -1, 0}}).value(), 9.5f, 1e-5f);
}

TEST_F(Colliders, AreFoundWithinASphere) {
    Make<SphereCollider>({0, 0, 0}).SetEnabled(false);
    Make<SphereCollider>({5, 0, 0});
    EXPECT_FALSE(Collider::IsInSphere({0, 0, 0}, 2));
    // Scaling doubles the radius to 1, which brings the surface to 1.9.
    Make<SphereCollider>({2.9f, 0, 0}).Transform().SetLocalScale(2);
    EXPECT_TRUE(Collider::IsInSphere({0, 0, 0}, 2));
    Make<BoxCollider>({0, 0, -2.4f}, 7);
    EXPECT_TRUE(Collider::IsInSphere({0, 0, 0}, 2, {7}));
    EXPECT_FALSE(Collider::IsInSphere({0, 0, 0}, 1.8f, {7}));
}
