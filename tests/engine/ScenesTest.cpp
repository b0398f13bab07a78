/*
 * Tests loading of scenes, lookups and shutdown. The fixture's builder puts one Teller named like
 * the scene into it, and the Tellers write their callbacks to the shared text told, so its content
 * shows the order of events. Load and LoadInBackground merely ask for a scene; the change happens
 * within a later Loop::Step. The last test checks fixed steps under a time scale.
 */
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string told;

class Teller : public Component {
public:
    std::string word;
    void OnCreate() override { told += word + "-create "; }
    void OnStart() override { told += word + "-start "; }
    void OnDestroy() override { told += word + "-destroy "; }
    void OnAppQuit() override { told += word + "-quit "; }
};

// Sets the word after AddComponent. While a scene is built, OnCreate waits for the builder to
// finish and logs "Second-create". Outside of that it runs inside AddComponent, with the word
// still empty.
void Place(const std::string& word) { SceneObject::Create(word)->AddComponent<Teller>()->word = word; }

struct Scenes : testing::Test {
    void SetUp() override {
        SceneManager::SetBuilder([](const std::string& name) { Place(name); },
                                 [](const std::string& name) { return name != "Nowhere"; });
        SceneManager::SetSceneNames({"First", "Second"});
    }
};

TEST_F(Scenes, LoadReplacesSceneAtEndOfFrame) {
    std::string events;
    SceneManager::onActiveSceneChanged.Subscribe(
        this, std::function([&](const std::string& from, const std::string& to) { events += from + ">" + to + " "; }));
    SceneManager::onSceneLoaded.Subscribe(this, std::function([&](Scene& scene) {
                                              events += scene.Name() + " with " + std::to_string(scene.Roots().size());
                                              told += "loaded ";
                                          }));
    SceneManager::Load(0);
    Loop::Step(0.1);
    told.clear(), events.clear();

    SceneManager::Load("Second");
    EXPECT_EQ(SceneManager::ActiveName(), "First");
    Loop::Step(0.1);
    // One step does all of it: the old scene goes, the new objects are created, the scene is
    // announced, and then they start.
    EXPECT_EQ(told, "First-destroy Second-create loaded Second-start ");
    EXPECT_EQ(events, "First>Second Second with 1");
    EXPECT_THROW(SceneManager::Load("Nowhere"), std::invalid_argument);
}

TEST_F(Scenes, BackgroundLoadWaitsForActivation) {
    const auto load = SceneManager::LoadInBackground("First");
    load->allowActivation = false;
    // More frames don't help: progress stays at 0.9 until activation is allowed.
    for (int i = 0; i < 3; ++i) Loop::Step(0.1);
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_EQ(SceneManager::ActiveName(), "");
    load->allowActivation = true;
    Loop::Step(0.1);
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(load->Progress(), 1);
    EXPECT_EQ(SceneManager::ActiveName(), "First");
}

TEST_F(Scenes, KeptObjectsSurviveUntilGivenBack) {
    SceneObject* kept = SceneObject::Create("Kept");
    SceneManager::Keep(*kept);
    SceneObject* child = SceneObject::Create("Child");
    // A new parent takes the child into its own scene, here that of kept objects.
    child->SetParent(kept);
    EXPECT_EQ(&child->GetScene(), &kept->GetScene());
    SceneManager::Load("First");
    Loop::Step(0.1);
    EXPECT_EQ(SceneManager::FindObject("Kept"), kept);
    // Puts it back among the objects that the next load removes.
    SceneManager::GiveBack(*kept);
    SceneManager::Load("Second");
    Loop::Step(0.1);
    EXPECT_EQ(SceneManager::FindObject("Kept"), nullptr);
}

TEST_F(Scenes, LookUpsFollowTreeAndActivity) {
    SceneObject* shop = SceneObject::Create("Shop");
    SceneObject* shelf = SceneObject::Create("Shelf", shop);
    SceneObject* first = SceneObject::Create("Item", shelf);
    SceneObject* second = SceneObject::Create("Item", shop);
    first->tag = second->tag = "Ware";
    const Teller* deep = first->AddComponent<Teller>();
    const Teller* flat = second->AddComponent<Teller>();
    EXPECT_EQ(shop->GetComponentInChildren<Teller>(), deep) << "depth first";
    EXPECT_EQ(first->GetComponentInParent<Teller>(), deep);
    EXPECT_EQ(SceneManager::FindObject("Shop/Shelf/Item"), first);
    EXPECT_EQ(SceneManager::FindAllWithTag("Ware"), (std::vector{first, second}));

    // Hides the item below from lookups without changing its own flag. Those called with true
    // still find it.
    shelf->SetActive(false);
    EXPECT_TRUE(first->IsActiveSelf());
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(SceneManager::FindObject("Shop/Shelf/Item"), nullptr);
    EXPECT_EQ(shop->GetComponentInChildren<Teller>(), flat);
    EXPECT_EQ(shop->GetComponentsInChildren<Teller>(true).size(), 2u);
    EXPECT_EQ(SceneManager::FindFirst<Teller>(), flat);
    EXPECT_EQ(SceneManager::FindFirst<Teller>(true), deep);
    EXPECT_EQ(SceneManager::FindAllWithTag("Ware").size(), 1u);
    // Moving one child to the front pushes the shelf from 0 to 1.
    second->SetSiblingIndex(0);
    EXPECT_EQ(shelf->SiblingIndex(), 1);
}

TEST_F(Scenes, ShutdownNotifiesObjectsOnce) {
    Place("a");
    Loop::Step(0.1);
    // Drops the lines of creation and start, so that just those of the shutdown are compared.
    told.clear();
    Loop::Shutdown();
    EXPECT_EQ(told, "a-quit a-destroy ");
    EXPECT_TRUE(Loop::IsQuitting());
}

/// Has a routine that still reads its component when it is freed.
class Farewell : public Component {
public:
    std::string name = "Farewell";
    struct Last {
        Farewell* owner;
        // Runs when the routine's frame is freed, and reads the component, which must still exist
        // by then.
        ~Last() { told += owner->name; }
    };
    Routine Wait() {
        const Last last{this};
        for (;;) co_await NextFrame();
    }
};

TEST_F(Scenes, RoutinesAreFreedBeforeTheirObject) {
    told.clear();
    Farewell* leaving = SceneObject::Create("Leaving")->AddComponent<Farewell>();
    leaving->StartRoutine(leaving->Wait());
    SceneManager::Load("First"); // destroys the object after the frame's last routines
    Loop::Step(0.1);
    EXPECT_TRUE(told.starts_with("Farewell"));
}

TEST(FrameTime, FixedStepsAndScaleLoseNothing) {
    struct Counter : Component {
        int steps = 0;
        void OnFixedUpdate() override { ++steps; }
    };
    Counter* counter = SceneObject::Create("Counter")->AddComponent<Counter>();
    Loop::Step(0);
    Time::SetScale(20);
    const double before = Time::Now();
    for (int i = 0; i < 60; ++i) Loop::Step(1.0 / 60);
    EXPECT_NEAR(Time::Now() - before, 20, 1e-3);
    // 20 scaled seconds in 1000 steps are 0.02 each, so a frame of 1/3 second runs 16 or 17. The
    // remainder has to carry over to the next frame, as dropping it would give just 16 * 60 = 960.
    EXPECT_NEAR(counter->steps, 1000, 1);
    // Scale 0 stops the scaled time alone.
    Time::SetScale(0);
    Loop::Step(1);
    EXPECT_EQ(Time::Delta(), 0);
    EXPECT_EQ(Time::UnscaledDelta(), 1);
}

} // namespace
