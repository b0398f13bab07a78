/*
 * Checks how ObjectPoolManager hands out copies of a template object, takes them back and uses
 * them again. The fixture provides the template and a count of the idle copies, which tells
 * objects that are merely hidden from those ready for reuse. Objects can be returned at once or
 * after a time, and a switch turns pooling off so that they are created and destroyed instead.
 */
#include "engine/scene/Scene.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Counts how often its object is enabled, which shows how many times a copy has been put to use.
class Spark : public Component {
public:
    int uses = 0;
    void OnEnable() override { ++uses; }
};

struct ObjectPool : testing::Test {
    // Members are set up in the order of declaration, so the game is running before the template
    // is created.
    GameDriver game;
    SceneObject& shot = *SceneObject::Create("Shot");
    void SetUp() override {
        shot.AddComponent<Spark>();
        ObjectPoolManager::Init();
    }
    // The switch is static and would otherwise stay on for the tests that follow.
    void TearDown() override { ObjectPoolManager::disablePooling = false; }
    /// Returns the number of idle objects in all pools. Each pool keeps them below an object of its own.
    static std::size_t Waiting() {
        std::size_t count = 0;
        for (const SceneObject* pool : SceneManager::FindObject("ObjectPoolManager")->Children())
            count += pool->Children().size();
        return count;
    }
};

TEST_F(ObjectPool, ReusesOldestObjectFirst) {
    SceneObject* first = ObjectPoolManager::Spawn(shot, {1, 2, 3});
    SceneObject* second = ObjectPoolManager::Spawn(shot);
    EXPECT_EQ(Waiting(), 0u) << "a new pool should begin with two objects";
    EXPECT_EQ(first->transform.Position(), glm::vec3(1, 2, 3));

    // The odd scale shows that Spawn restores the template's scale when it reuses an object.
    first->transform.SetLocalScale(9);
    // The order of return matters: the object returned first is the next one handed out.
    ObjectPoolManager::Unspawn(first);
    ObjectPoolManager::Unspawn(second);
    ObjectPoolManager::Unspawn(second); // the second call has no effect
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(Waiting(), 2u);

    SceneObject* again = ObjectPoolManager::Spawn(shot, {4, 0, 0});
    EXPECT_EQ(again, first);
    // An idle object sits below its pool, so Spawn has to detach it again.
    EXPECT_EQ(again->Parent(), nullptr);
    EXPECT_EQ(again->transform.LocalScale(), glm::vec3(1));
    // One use for each Spawn. Waiting in the pool adds none.
    EXPECT_EQ(again->GetComponent<Spark>()->uses, 2);
}

TEST_F(ObjectPool, TimedReturnHidesThenParks) {
    // After 2 seconds the object is hidden, but the pool still counts only its unused second
    // object. A second later the hidden one has joined it and can be handed out again.
    const Ref<SceneObject> shown = ObjectPoolManager::Spawn(shot, {}, {1, 0, 0, 0}, 2);
    game.Wait(1.9);
    EXPECT_TRUE(shown->IsActive());
    game.Wait(0.2);
    EXPECT_FALSE(shown->IsActive());
    EXPECT_EQ(Waiting(), 1u);
    game.Wait(1);
    EXPECT_EQ(Waiting(), 2u);
}

TEST_F(ObjectPool, OutdatedTimedReturnDoesNothing) {
    SceneObject* object = ObjectPoolManager::Spawn(shot, {}, {1, 0, 0, 0}, 1);
    ObjectPoolManager::Unspawn(object);
    // The pool's other object has waited longer, so it takes two calls to get the same object
    // back.
    ObjectPoolManager::Spawn(shot);
    ASSERT_EQ(ObjectPoolManager::Spawn(shot), object);
    // The first use was to end after 1 second. That time passes here, but it must not hide the
    // object in its new use.
    game.Wait(3);
    EXPECT_TRUE(object->IsActive());
}

TEST_F(ObjectPool, CountsPreparedAndLostObjects) {
    ObjectPoolManager::New(shot, 5);
    EXPECT_EQ(Waiting(), 5u);
    // The number is a total to reach and not an amount to add: five objects already cover a
    // request for three.
    ObjectPoolManager::New(shot, 3);
    ObjectPoolManager::New(shot, 1001); // above the limit, so it is ignored
    EXPECT_EQ(Waiting(), 5u);
    // Destroys an idle object behind the pool's back. Spawn has to skip the lost entry and still
    // deliver an active object.
    Destroy(SceneManager::FindObject("ObjectPoolManager")->Child(0)->Child(0));
    EXPECT_TRUE(ObjectPoolManager::Spawn(shot)->IsActive());
    const Ref<SceneObject> used = ObjectPoolManager::Spawn(shot);
    ObjectPoolManager::ClearAll();
    // Clearing also destroys objects in use, which the Ref shows by becoming empty.
    EXPECT_FALSE(used);
    EXPECT_EQ(Waiting(), 0u);
}

TEST_F(ObjectPool, DisabledPoolingCreatesAndDestroys) {
    // This object never came from a pool, so returning it destroys it.
    const Ref<SceneObject> stranger = SceneObject::Create("Stranger");
    ObjectPoolManager::Unspawn(stranger.Get());
    EXPECT_FALSE(stranger);

    ObjectPoolManager::disablePooling = true;
    const Ref<SceneObject> shown = ObjectPoolManager::Spawn(shot, {}, {1, 0, 0, 0}, 2);
    game.Wait(1.9);
    EXPECT_TRUE(shown);
    // When the time is up the object is gone altogether, whereas with pooling it would only be
    // hidden.
    game.Wait(0.2);
    EXPECT_FALSE(shown);
}

} // namespace
