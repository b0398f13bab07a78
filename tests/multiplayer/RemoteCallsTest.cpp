#include "game/battle/units/ObjectPoolManager.h"
#include "game/multiplayer/SharedObject.h"
#include "tests/multiplayer/FakeLink.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace {

struct Crate : engine::Component {
    bool isPlayer = false;
    float load = 0;

    static Crate* Make(const Sender& sender, bool isPlayer) {
        auto* crate = engine::SceneObject::Create("Crate")->AddComponent<Crate>();
        crate->isPlayer = sender.Side(isPlayer);
        return crate;
    }
    void Fill(const Sender& sender, float amount) {
        if (sender.MayActFor(isPlayer)) load += amount;
    }
    void Empty() { load = 0; }
};

const SharedKind<&Crate::Make> sharedCrate{"TestCrate"};
const RemoteCall<&Crate::Fill> fill{"TestFill", From::Anyone};
const RemoteCall<&Crate::Empty> empty{"TestEmpty", From::Master};

} // namespace

TEST(RemoteCalls, RunAtOnceWithoutOtherDevice) {
    GameDriver game;
    Crate& crate = *sharedCrate.Create(true);
    fill.ToAll(crate, 1);
    fill.ToAllViaServer(crate, 2);
    fill.ToMaster(crate, 4);
    fill.ToOthers(crate, 8);
    EXPECT_EQ(crate.load, 7);
}

TEST(RemoteCalls, GuestsCopyFollowsMastersObject) {
    GameDriver game;
    FakeLink link(true);
    ObjectPoolManager::Init();
    Crate* original = sharedCrate.Create(true);
    const int id = RemoteCalls::IdOf(*original);
    fill.ToAllViaServer(*original, 3);
    EXPECT_EQ(original->load, 0) << "the call hasn't come back from the server yet";
    original->object->SetActive(false);
    const auto sent = std::exchange(link.sent, {});
    ASSERT_EQ(sent.size(), 3u);

    link.isMaster = false;
    EXPECT_EQ(sharedCrate.Create(true), nullptr);
    ASSERT_TRUE(RemoteCalls::Receive(FakeLink::master, sent[0].call, sent[0].values));
    EXPECT_FALSE(RemoteCalls::Receive(FakeLink::master, sent[0].call, sent[0].values)) << "the id is taken";
    const engine::Ref<Crate> copy = RemoteCalls::Find(id)->GetComponent<Crate>();
    RemoteCalls::Receive(FakeLink::master, sent[1].call, sent[1].values);
    empty.ToAll(*copy);
    EXPECT_FALSE(copy->isPlayer);
    EXPECT_EQ(copy->load, 3);
    RemoteCalls::Receive(FakeLink::master, sent[2].call, sent[2].values);
    EXPECT_FALSE(copy);
    EXPECT_TRUE(link.sent.empty());
}

TEST(RemoteCalls, MasterCannotFloodGuestWithObjects) {
    GameDriver game;
    const FakeLink link(false);
    for (int id = 1; id <= 3000; ++id)
        RemoteCalls::Receive(FakeLink::master, sharedCrate.code, {true, id % 2 == 0, id});
    EXPECT_EQ(SharedObject::All().size(), 2000u);
}

TEST(RemoteCalls, RefuseInvalidValues) {
    GameDriver game;
    FakeLink link(true);
    Crate& crate = *sharedCrate.Create(false);
    const int id = RemoteCalls::IdOf(crate);
    const RemoteValueList wrong[] = {{}, {id}, {id, 1}, {id, 1.f, 1.f}, {id + 1, 1.f}, {0, 1.f}, {id, NAN}};
    for (const RemoteValueList& values : wrong) EXPECT_FALSE(RemoteCalls::Receive(FakeLink::guest, fill.code, values));
    EXPECT_TRUE(RemoteCalls::Receive(FakeLink::guest, fill.code, {id, 1.f}));
    EXPECT_FALSE(RemoteCalls::Receive(FakeLink::guest, empty.code, {id}));
    EXPECT_EQ(crate.load, 1);
}
