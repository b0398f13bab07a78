#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Json.h"
#include "engine/scene/Component.h"

#include <gtest/gtest.h>
#include <limits>

using namespace engine;

namespace {

enum class Rarity { Common, Rare };

struct Part {
    int count = 7;
    void Describe(Fields& f) { f("count", count); }
    bool operator==(const Part&) const = default;
};

struct Record {
    bool flag = true;
    std::int64_t ticks = 638'000'000'000'000'001;
    float real = 0.1f;
    float endless = std::numeric_limits<float>::infinity();
    std::string text = "\"Ärger\"";
    Rarity rarity = Rarity::Rare;
    std::vector<Part> parts{{1}, {2}};
    std::map<int, std::string> names{{3, "three"}};
    std::optional<int> nothing;
    std::vector<bool> bits{true, false};
    std::array<int, 3> three{1, 2, 3};
    glm::vec2 place{1, 2.5f};
    DateTime never;

    void Describe(Fields& f) {
        f("flag", flag)("ticks", ticks)("real", real)("endless", endless)("text", text)("rarity", rarity);
        f("parts", parts)("names", names)("nothing", nothing)("bits", bits)("three", three)("place", place)("never",
                                                                                                            never);
    }
    bool operator==(const Record&) const = default;
};

} // namespace

TEST(Fields, JsonRoundTrip) {
    Record record;
    const std::string text = ToJson(record);
    EXPECT_NE(text.find(R"("real":0.1,"endless":"Infinity")"), std::string::npos) << text;
    EXPECT_EQ(FromJson<Record>(text), record);
}

TEST(Fields, ReadingIsLenient) {
    const auto record =
        FromJson<Record>(R"({"ticks":"12","rarity":"common","parts":[{}],"place":3,"unknown":1,"text":null})");
    EXPECT_EQ(record.ticks, 12);
    EXPECT_EQ(record.rarity, Rarity::Common);
    EXPECT_EQ(record.parts, std::vector<Part>{{7}});
    EXPECT_EQ(record.place, glm::vec2(3, 3));
    EXPECT_EQ(record.text, "\"Ärger\""); // null in the JSON keeps the default
    EXPECT_THROW(FromJson<Record>(R"({"ticks":"12x"})"), std::exception);
    EXPECT_THROW(FromJson<Part>(R"({"count":3000000000})"), std::exception);
    EXPECT_THROW(FromJson<Part>(R"({"count":18446744073709551615})"), std::exception);
    EXPECT_THROW(FromJson<Record>("{"), std::exception);
}

TEST(Fields, InvalidValueOnlyLosesItself) {
    struct Collection {
        std::vector<Part> parts;
        std::vector<Rarity> rarities;
        int coins = 5;
        void Describe(Fields& f) { f("parts", parts)("rarities", rarities)("coins", coins); }
    };
    std::string failed;
    const auto read = FromJsonLeniently<Collection>(
        R"({"parts":[{"count":1},{"count":"x"}],"rarities":["Rare","Unheard"],"coins":9})",
        [&](const std::string& path, const char*) { failed += path + " "; });
    EXPECT_EQ(read.parts, (std::vector<Part>{{1}, {7}}));
    EXPECT_TRUE(read.rarities.empty()) << "no default could replace the invalid rarity, so the list is dropped";
    EXPECT_EQ(read.coins, 9);
    EXPECT_TRUE(failed.starts_with("parts/1/count rarities/1 ")) << failed;

    const auto unfolded = FromJsonLeniently<Collection>(R"({"parts":"[{\"count\":\"x\"}]","coins":9})",
                                                        [&](const std::string& path, const char*) { failed = path; });
    EXPECT_EQ(unfolded.coins, 9) << "one bad value in a string costs the whole record";
    EXPECT_EQ(failed, "parts");
}

TEST(Events, SkipDestroyedListeners) {
    struct Listener : Component {
        std::function<void()> then;
        int calls = 0;
        void Hear(int by) {
            calls += by;
            if (then) then();
        }
    };
    auto* first = SceneObject::Create("First")->AddComponent<Listener>();
    auto* second = SceneObject::Create("Second")->AddComponent<Listener>();
    auto* third = SceneObject::Create("Third")->AddComponent<Listener>();
    auto* late = SceneObject::Create("Late")->AddComponent<Listener>();
    Event<int> event;
    event.Subscribe(first, &Listener::Hear);
    event.Subscribe(second, &Listener::Hear);
    event.Subscribe(third, &Listener::Hear);
    first->then = [&] {
        Destroy(second->object);
        event.Subscribe(late, &Listener::Hear);
        throw std::runtime_error("on purpose");
    };
    event(2);
    EXPECT_EQ(second->calls, 0);
    EXPECT_EQ(third->calls, 2);
    EXPECT_EQ(late->calls, 0);
    event.Unsubscribe(third, &Listener::Hear);
    event.Unsubscribe(first);
    event(2);
    EXPECT_EQ(third->calls, 2);
    EXPECT_EQ(late->calls, 2);
}
