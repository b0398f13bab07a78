/*
 * Tests the life of objects and components: the order of callbacks, destruction, copying, the
 * order of children, transforms and the memory below them. Witness writes its callbacks to the
 * shared log heard, and a test steps the loop, then takes the log with Heard and compares it. For
 * active objects, creation, enabling and destruction are logged during the call that causes them,
 * while start and update need a Loop::Step.
 */
#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::vector<std::string> heard;

/// Records its callbacks, and can run a function inside two of them.
class Witness : public Component {
public:
    std::string label = "w";
    std::function<void(Witness&)> inCreate, inUpdate;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("label", label)("friend", other)("numbers", numbers);
    }
    void OnCreate() override {
        Hear("create");
        if (inCreate) inCreate(*this);
    }
    void OnEnable() override { Hear("enable"); }
    void OnStart() override { Hear("start"); }
    void OnUpdate() override {
        Hear("update");
        if (inUpdate) inUpdate(*this);
    }
    void OnDisable() override { Hear("disable"); }
    void OnDestroy() override { Hear("destroy"); }
    void Hear(const char* what) { heard.push_back(label + " " + what); }

    Ref<Witness> other;
    std::vector<int> numbers;
};

// Needs names a component that AddComponent puts on the object first if it is missing.
class Reader : public Component {
public:
    using Needs = Witness;
    void OnCreate() override { heard.push_back("reader create"); }
};

// Empties the log as well, so the next call returns just the lines since this one.
std::vector<std::string> Heard() { return std::exchange(heard, {}); }
using Lines = std::vector<std::string>;

struct Objects : testing::Test {
    void TearDown() override { // so that the test can be repeated
        // Unloading comes first, because the destroyed components still write to the log.
        SceneManager::UnloadAll();
        heard.clear();
    }
};

} // namespace

TEST_F(Objects, CallbacksComeInOrder) {
    SceneObject* object = SceneObject::Create("A");
    Witness* witness = object->AddComponent<Witness>();
    EXPECT_EQ(Heard(), (Lines{"w create", "w enable"}));
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), (Lines{"w start", "w update"}));
    // Enabling again doesn't repeat the start, so the next frame brings just an update.
    object->SetActive(false);
    object->SetActive(true);
    EXPECT_EQ(Heard(), (Lines{"w disable", "w enable"}));
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), (Lines{"w update"}));

    const Ref<Witness> ref = witness;
    // The callbacks run and references turn null at once, while the memory stays until the step.
    // The second Destroy does nothing.
    Destroy(object);
    Destroy(object);
    EXPECT_EQ(Heard(), (Lines{"w disable", "w destroy"}));
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->Hear("gone"), MissingObject);
    EXPECT_EQ(witness->label, "w"); // readable until the frame ends
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), Lines{});
}

TEST_F(Objects, InactiveObjectsWaitForActivation) {
    SceneObject* parent = SceneObject::Create("Parent");
    parent->SetActive(false);
    SceneObject* child = SceneObject::Create("Child", parent);
    Witness* witness = child->AddComponent<Witness>();
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), Lines{});
    EXPECT_TRUE(child->IsActiveSelf());
    EXPECT_FALSE(child->IsActive());

    witness->inCreate = [](Witness& self) { self.SetEnabled(false); };
    parent->SetActive(true);
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), Lines{"w create"}); // the component disabled itself, but the object is still active
    EXPECT_TRUE(child->IsActive());
}

TEST_F(Objects, ComponentAddsWhatItNeeds) {
    SceneObject* object = SceneObject::Create("A");
    object->AddComponent<Reader>();
    EXPECT_EQ(Heard(), (Lines{"w create", "w enable", "reader create"}));
    object->AddComponent<Reader>();
    EXPECT_EQ(Heard(), Lines{"reader create"});
}

TEST_F(Objects, ComponentDisabledInOnCreateStaysSilent) {
    SceneObject* object = SceneObject::Create("A");
    object->SetActive(false);
    // The object is inactive so that inCreate can be set before OnCreate runs.
    object->AddComponent<Witness>()->inCreate = [](Witness& self) { self.SetEnabled(false); };
    object->SetActive(true);
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), (Lines{"w create"}));
    EXPECT_TRUE(object->IsActive());
    // The start was put off, not lost: it follows the first time the component is enabled.
    object->GetComponent<Witness>()->SetEnabled(true);
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), (Lines{"w enable", "w start", "w update"}));
}

TEST_F(Objects, NewObjectsStartInNextFrame) {
    Witness* first = SceneObject::Create("A")->AddComponent<Witness>();
    first->inUpdate = [](Witness& self) {
        // Runs once, or later frames would add more objects.
        self.inUpdate = nullptr;
        SceneObject::Create("B")->AddComponent<Witness>()->label = "new";
    };
    Loop::Step(0.1);
    // The new witness still logs as "w", since its label is set after AddComponent has called
    // OnCreate and OnEnable.
    EXPECT_EQ(Heard(), (Lines{"w create", "w enable", "w start", "w update", "w create", "w enable"}));
    Loop::Step(0.1);
    // Starts come before the updates of the frame, even those of older objects.
    EXPECT_EQ(Heard(), (Lines{"new start", "w update", "new update"}));
}

TEST_F(Objects, CodeContinuesAfterDestroyingItself) {
    SceneObject* object = SceneObject::Create("A");
    Witness* witness = object->AddComponent<Witness>();
    SceneObject* next = SceneObject::Create("B");
    next->AddComponent<Witness>()->label = "b";
    witness->inUpdate = [](Witness& self) {
        // The component stays usable until the frame ends, so the rest of this function may use
        // self.
        Destroy(self.object);
        self.Hear("goes on");
    };
    Loop::Step(0.1);
    const Lines lines = Heard();
    EXPECT_NE(std::find(lines.begin(), lines.end(), "w goes on"), lines.end());
    EXPECT_NE(std::find(lines.begin(), lines.end(), "b update"), lines.end());
}

TEST_F(Objects, FailingUpdateStopsOnlyItself) {
    for (const char* label : {"a", "b", "c"}) {
        auto* witness = SceneObject::Create(label)->AddComponent<Witness>();
        witness->label = label;
        // Throws after the update was logged, so "b update" shows that it is called again in the
        // next frame.
        if (*label == 'b') witness->inUpdate = [](Witness&) { throw std::runtime_error("on purpose"); };
    }
    Loop::Step(0.1);
    Heard();
    Loop::Step(0.1);
    EXPECT_EQ(Heard(), (Lines{"a update", "b update", "c update"}));
}

TEST_F(Objects, CopyOwnsItsData) {
    SceneObject* root = SceneObject::Create("Root");
    auto* above = root->AddComponent<Witness>();
    auto* below = SceneObject::Create("Below", root)->AddComponent<Witness>();
    auto* outside = SceneObject::Create("Outside")->AddComponent<Witness>();
    // A reference inside the copied tree must lead to the copy, one to the outside stays as it is.
    above->other = below;
    below->other = outside;
    above->numbers = {1, 2};

    SceneObject* copy = InstantiateInactive(*root);
    EXPECT_EQ(copy->name, "Root(Clone)");
    auto* copiedAbove = copy->GetComponent<Witness>();
    auto* copiedBelow = copy->Find("Below")->GetComponent<Witness>();
    EXPECT_EQ(copiedAbove->other.Get(), copiedBelow);
    EXPECT_EQ(copiedBelow->other.Get(), outside);
    copiedAbove->numbers.push_back(3);
    EXPECT_EQ(above->numbers.size(), 2u);
}

TEST_F(Objects, ChildIndexesChangeAtOnce) {
    SceneObject* list = SceneObject::Create("List");
    for (const char* name : {"a", "b", "c"}) SceneObject::Create(name, list);
    // The list is a, c at once, without a step. Then d is added at the end and moved: a, d, c.
    Destroy(list->Child(1));
    EXPECT_EQ(list->Child(1)->name, "c");
    SceneObject::Create("d", list)->SetSiblingIndex(1);
    EXPECT_EQ(list->Child(1)->name, "d");
}

// Makes 2000 random changes to a list of children and the same ones to a plain vector, comparing
// them after each. No frame passes in between, so destroyed children must leave the list at once.
TEST_F(Objects, SiblingsKeepTheirOrder) {
    SceneObject* list = SceneObject::Create("List");
    SceneObject* elsewhere = SceneObject::Create("Elsewhere");
    std::vector<SceneObject*> expected;
    Random random(7);
    for (int i = 0; i < 2000; ++i) {
        // May lie past the last child: Destroy is skipped then, and a move clamps it.
        const int index = random.Range(0, static_cast<int>(expected.size()) + 1);
        const int step = random.Range(0, 5);
        if (step < 2 || expected.empty()) {
            expected.push_back(SceneObject::Create("Child", list));
        } else if (step == 2) { // the first leaves, as from a queue
            expected.front()->SetParent(elsewhere);
            expected.erase(expected.begin());
        } else if (step == 3 && index < std::ssize(expected)) {
            Destroy(expected[static_cast<std::size_t>(index)]);
            expected.erase(expected.begin() + index);
        } else {
            SceneObject* moved = expected.back();
            expected.pop_back();
            // The vector is already one shorter here. With 3 children and index 3, the moved one
            // goes back to place 2, and SetSiblingIndex must clamp in the same way.
            expected.insert(expected.begin() + std::min<std::ptrdiff_t>(index, std::ssize(expected)), moved);
            moved->SetSiblingIndex(index);
        }
        ASSERT_TRUE(std::ranges::equal(list->Children(), expected)) << "after " << i << " changes";
    }
}

TEST(Transforms, ChildrenNoticeChangesAbove) {
    SceneObject *old = SceneObject::Create("Old"), *top = SceneObject::Create("Top");
    old->transform.SetLocalPosition({0, 0, 7});
    SceneObject *middle = SceneObject::Create("Middle", top), *leaf = SceneObject::Create("Leaf", middle);
    std::uint64_t version = leaf->transform.Version();
    const auto expect = [&](const glm::vec3& place, bool isNew) {
        EXPECT_EQ(leaf->transform.Position(), place);
        // The exchange returns the version of the last check and stores the current one, which
        // must be higher exactly if something above the leaf has changed.
        EXPECT_EQ(std::exchange(version, leaf->transform.Version()) < leaf->transform.Version(), isNew);
    };

    top->transform.SetLocalPosition({1, 0, 0});
    middle->transform.Matrix(); // an object in between has already updated its matrix
    expect({1, 0, 0}, true);
    SceneObject::Create("Stranger")->transform.SetLocalScale(2);
    expect({1, 0, 0}, false);
    middle->SetParent(old, false); // a parent whose own last change is older
    expect({0, 0, 7}, true);
}

TEST(ObjectMemory, NeverOverlapsAndIsReused) {
    constexpr std::size_t sizes[] = {1, 64, 65, 128, 2048, 4096, 4097};
    std::map<char*, std::size_t> taken;
    for (int round = 0; round < 600; ++round) // needs more than one block
        for (const std::size_t bytes : sizes) taken[static_cast<char*>(ObjectMemory::Allocate(bytes))] = bytes;
    // An address given out twice would have made one entry: 600 rounds of 7 sizes must leave 4200.
    ASSERT_EQ(taken.size(), 600 * std::size(sizes));
    const char* end = nullptr;
    for (const auto& [memory, bytes] : taken) {
        // The map is sorted by address, so each piece has to begin where the one before ends or
        // later. Filling it gives that end.
        ASSERT_TRUE(std::less_equal<>()(end, memory));
        end = std::fill_n(memory, bytes, 'x');
    }
    for (const auto& [memory, bytes] : taken) ObjectMemory::Free(memory, bytes);
#if !__has_feature(address_sanitizer)
    void* again = ObjectMemory::Allocate(2048);
    // For an address not given out before, the map would yield 0.
    EXPECT_EQ(taken[static_cast<char*>(again)], 2048u);
#endif
}

TEST(Transforms, ReparentingKeepsWorldPosition) {
    SceneObject* parent = SceneObject::Create("Parent");
    parent->transform.SetLocalPosition({10, 0, 0});
    parent->transform.SetLocalAngles({0, 90, 0});
    parent->transform.SetLocalScale(2);
    SceneObject* child = SceneObject::Create("Child");
    child->transform.SetPosition({1, 2, 3});
    child->SetParent(parent);
    const auto near = [](glm::vec3 a, glm::vec3 b) { return glm::distance(a, b) < 1e-4f; };
    EXPECT_TRUE(near(child->transform.Position(), {1, 2, 3}));
    // World scale 1 under a parent of scale 2 needs a local scale of 0.5.
    EXPECT_TRUE(near(child->transform.LocalScale(), glm::vec3(0.5f)));
    EXPECT_TRUE(near(parent->transform.Forward(), {1, 0, 0}));
    // With false the local values stay, so the child moves in the world.
    child->SetParent(nullptr, false);
    EXPECT_FALSE(near(child->transform.Position(), {1, 2, 3}));
    EXPECT_THROW(parent->SetParent(parent), std::invalid_argument);
}
