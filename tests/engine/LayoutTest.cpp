/*
 * Tests building objects from XML layouts. Registered makes a component type usable as an element,
 * and its Describe names the fields and methods that attributes, references such as "#Front" and
 * event bindings may use. The tests put layout text in memory with TextAssets, build or check it
 * by name, and look at the resulting objects. The last one uses layouts as scenes.
 */
#include "engine/scene/Layout.h"

#include "engine/scene/BoundEvent.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class Bell : public Component {
public:
    BoundEvent rung;
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("rung", rung);
    }
};
const Registered<Bell> registeredBell;

class Keeper : public Component {
public:
    int sum = 0;
    std::vector<int> list;
    Ref<Bell> bell;
    void Add(int amount) { sum += amount; }
    void Describe(Fields& f) override {
        Component::Describe(f);
        // Method makes Add callable from a binding such as "Keeper.Add(2)".
        f("list", list)("bell", bell).Method("Add", this, &Keeper::Add);
    }
};
const Registered<Keeper> registeredKeeper;

/// Lists its own field before those that it inherits.
class HeadKeeper : public Keeper {
public:
    // The default shows whether a layout replaces the list or appends to it: [3] must give {3},
    // not {9, 3}.
    std::vector<int> keys{9};
    void Describe(Fields& f) override {
        f("keys", keys);
        Keeper::Describe(f);
    }
};
const Registered<HeadKeeper> registeredHeadKeeper;

class Guest : public Component {
public:
    Ref<Keeper> host;
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("host", host);
    }
};
const Registered<Guest> registeredGuest;

} // namespace

TEST(Layouts, DescribeObjectsReferencesAndBindings) {
    // The door's root is found as "#Door" even in a copy that House calls "Front", so a ring adds
    // 2 and 1 to the keeper beside the bell.
    TextAssets::Add({{"layouts/Door.xml",
                      R"xml(<object name="Door"><Bell on.rung="Keeper.Add(2); #Door.Add(1)"/><Keeper/></object>)xml"},
                     {"layouts/House.xml", R"xml(
        <object name="House">
            <Keeper list="[1,2]" bell="#Front"/>
            <object name="Front" layout="Door" active="false" position="1,2,3"/>
            <object name="Back" layout="Door"><Keeper list="[7]"/></object>
        </object>)xml"}});
    SceneObject* house = Instantiate(Layout::Template("House"));
    auto* keeper = house->GetComponent<Keeper>();
    SceneObject* front = house->Find("Front");
    EXPECT_EQ(keeper->list, (std::vector{1, 2}));
    EXPECT_EQ(keeper->bell.Get(), front->GetComponent<Bell>());
    EXPECT_FALSE(front->IsActive());
    // The nested Keeper sets up the one that Door already has instead of adding a second.
    EXPECT_EQ(house->Find("Back")->GetComponents<Keeper>().size(), 1u);
    EXPECT_EQ(house->Find("Back")->GetComponent<Keeper>()->list, std::vector{7});

    keeper->bell->rung();
    EXPECT_EQ(front->GetComponent<Keeper>()->sum, 3);
    EXPECT_EQ(keeper->sum, 0);
}

TEST(Layouts, DerivedComponentReplacesItsBase) {
    TextAssets::Add({{"layouts/Inn.xml", R"xml(
        <object name="Inn">
            <Keeper list="[1,2]" bell="#Door"/>
            <object name="Door"> <Bell on.rung="Keeper.Add(2)"/> <Guest host="#Inn"/> </object>
        </object>)xml"},
                     {"layouts/GrandInn.xml", R"xml(<object layout="Inn"><HeadKeeper keys="[3]"/></object>)xml"}});
    const SceneObject* inn = Instantiate(Layout::Template("GrandInn"));
    // HeadKeeper takes the place of the inn's Keeper and takes over its list and bell. References
    // and bindings that ask for a Keeper then get the derived one.
    const std::vector<Keeper*> keepers = inn->GetComponents<Keeper>();
    ASSERT_EQ(keepers.size(), 1u);
    auto* head = inn->GetComponent<HeadKeeper>();
    EXPECT_EQ(head->keys, std::vector{3});
    EXPECT_EQ(head->list, (std::vector{1, 2}));
    EXPECT_EQ(inn->Find("Door")->GetComponent<Guest>()->host.Get(), head);
    // The door has no Keeper of its own, so the binding reaches the one on its parent.
    head->bell->rung();
    EXPECT_EQ(head->sum, 2);
}

TEST(Layouts, ReportEveryMistake) {
    TextAssets::Add({{"layouts/Wrong.xml", R"xml(
        <object name="Wrong" colour="red">
            <Keeper lst="[1]" bell="#Nobody"/>
            <Kepper/>
            <Bell on.rung="Nobody.Open"/>
        </object>)xml"},
                     {"layouts/Loop.xml", R"xml(<object><object layout="Loop"/></object>)xml"}});
    // The five mistakes are colour, lst, #Nobody, Kepper and Nobody.Open. One must not hide the
    // next.
    EXPECT_EQ(Layout::Check("Wrong").size(), 5u);
    // A layout that contains itself must be reported rather than followed without end.
    EXPECT_FALSE(Layout::Check("Loop").empty());
    EXPECT_FALSE(Layout::Check("Missing").empty());
}

TEST(Layouts, SceneObjectsExistBeforeFirstOnCreate) {
    struct Waker : Component {
        // If OnCreate ran as soon as its object was made, the last root would still be "First".
        void OnCreate() override { sawLast = SceneManager::Active().Roots().back()->name == "Last"; }
        bool sawLast = false;
    };
    static const Registered<Waker> registeredWaker;
    TextAssets::Add(
        {{"layouts/Hall.xml", R"xml(<scene><object name="First"><Waker/></object><object name="Last"/></scene>)xml"}});
    SceneManager::SetBuilder(&Layout::BuildScene, &Layout::Exists);
    SceneObject* old = SceneObject::Create("Old");
    const Ref<SceneObject> kept = SceneObject::Create("KeptOne");
    SceneManager::Keep(*kept);
    const Ref<SceneObject> gone = old;
    const auto load = SceneManager::LoadInBackground("Hall");
    // Holds the load at 0.9, with the old scene still alive, until activation is allowed.
    load->allowActivation = false;
    Loop::Step(0.1);
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_TRUE(gone);
    load->allowActivation = true;
    Loop::Step(0.1);
    EXPECT_TRUE(load->IsDone());
    EXPECT_FALSE(gone);
    EXPECT_TRUE(kept);
    EXPECT_TRUE(SceneManager::FindFirst<Waker>()->sawLast);
    EXPECT_THROW(SceneManager::Load("Nowhere"), std::invalid_argument);
}
