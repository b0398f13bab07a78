/*
 * Checks keys and subscriptions that may outlive what they refer to: references in ordered and
 * hashed sets, a map that keeps insertion order, and events whose listeners end.
 */
#include "engine/core/Json.h"
#include "engine/core/OrderedMap.h"
#include "engine/scene/BoundEvent.h"
#include "engine/scene/Loop.h"

#include <gtest/gtest.h>
#include <set>
#include <unordered_set>

using namespace engine;

template <class Set> static void ExpectKeysToOutliveTheirObjects() {
    SceneObject *first = SceneObject::Create("First"), *second = SceneObject::Create("Second");
    Set set{first, second};
    Destroy(first);
    Destroy(second);
    EXPECT_EQ(set.erase(first), 1u);
    Loop::Step(0);
    // The step freed both objects, so new ones may get their addresses. They must still differ
    // from the key of the second: 1 left and 4 new make 5.
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(set.insert(SceneObject::Create("In the same memory")).second);
    EXPECT_EQ(set.size(), 5u);
}

TEST(Keys, RefsWorkAsKeysAfterDestruction) {
    ExpectKeysToOutliveTheirObjects<std::set<Ref<SceneObject>>>();
    ExpectKeysToOutliveTheirObjects<std::unordered_set<Ref<SceneObject>>>();
}

TEST(Keys, OrderedMapKeepsInsertionOrder) {
    OrderedMap<std::string, int> read;
    FromJson(R"({"z": 1, "a": 2, "m": 3})", read);
    auto map = read;
    read.clear();
    map["a"] = 5;
    map.erase("z");
    // A key erased and added again goes to the end, while assigning to "a" kept its place.
    map["z"] = 7;
    EXPECT_EQ(map, (OrderedMap<std::string, int>{{"a", 5}, {"m", 3}, {"z", 7}}));
    EXPECT_THROW(map.at("q"), std::out_of_range);
}

TEST(Subscriptions, EndWithSubscriberOrEvent) {
    static std::string heard;
    struct Ear : Subscriber {
        void A() { heard += "a"; }
        void B() { heard += "b"; }
    };
    BoundEvent event;
    {
        Ear ear;
        for (const auto method : {&Ear::A, &Ear::B, &Ear::A}) event.Subscribe(&ear, method);
        // Removes the last of the two A, leaving A and B, hence "ab".
        event.Unsubscribe(&ear, &Ear::A);
        event();
    }
    EXPECT_FALSE(event.HasListeners());
    Ear ear;
    event.Subscribe(&ear, &Ear::A);
    event = {};
    event();
    EXPECT_EQ(heard, "ab");
}
