#include "services/realtime/rooms/RoomService.h"
#include "tests/support/Trials.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <random>

using namespace services::realtime;
using namespace std::string_literals;

namespace {

class Rooms : public testing::Test, Outbox {
protected:
    /// A client that has said hello. Those with the same secret are the same player.
    ClientId Arrive(std::string secret = "", const std::string& version = "1") {
        const ClientId id = ++lastId;
        if (secret.empty()) secret = "secret" + std::to_string(id);
        service.Connect(id, now);
        Say(id, Hello{protocolVersion, version, UserIdOf(secret), secret});
        return id;
    }
    void Say(ClientId id, const auto& message) { service.Receive(id, Pack(message), now); }

    /// The last message of this kind that he got since he was last asked for one.
    template <class Message> std::optional<Message> Heard(ClientId id) {
        std::optional<Message> found;
        std::erase_if(inbox[id], [&](const std::string& bytes) {
            return Unpack<Message>(bytes, [&](const Message& message) { found = message; });
        });
        return found;
    }

    /// A master and his guest in the room of this name.
    std::pair<ClientId, ClientId> Pair(const std::string& name) {
        const ClientId master = Arrive("master" + name), guest = Arrive("guest" + name);
        Say(master, Create{.name = name});
        Say(guest, Join{.name = name});
        return {master, guest};
    }

    void Send(ClientId to, std::string_view message) override { inbox[to].emplace_back(message); }
    void CutOff(ClientId client, std::string_view) override { cutOff.insert(client); }

    RoomService service{*this, "eu"};
    std::map<ClientId, std::vector<std::string>> inbox;
    std::set<ClientId> cutOff;
    ClientId lastId = 0;
    double now = 0;
};

} // namespace

TEST(RoomMessages, AreMessagePackAndEveryValueKeepsItsType) {
    const Properties properties{{"bool", true},
                                {"small", -3},
                                {"large", -70000},
                                {"float", 1.5f},
                                {"double", 1.5},
                                {"text", std::string(300, 'x')},
                                {"ints", std::vector<int>{1, -2}},
                                {"floats", std::vector<float>{}},
                                {"place", glm::vec3(1, 2, 3)}};
    const std::string bytes = Pack(SetProperties{true, properties});
    EXPECT_EQ(nlohmann::json::from_msgpack(bytes)[2]["large"], -70000);
    EXPECT_TRUE(Unpack<SetProperties>(bytes, [&](const auto& read) { EXPECT_TRUE(read.changes == properties); }));
}

TEST_F(Rooms, ASearchFindsOnlyARoomThatSuits) {
    const ClientId host = Arrive("host");
    Say(host, Create{.lobby = "pvp", .properties = {{"C0", 100}, {"C1", "3"s}}, .listedKeys = {"C0"}});
    const struct {
        ClientId who;
        JoinRandom search;
    } inVain[] = {{Arrive(), {.lobby = "pvp", .filter = "C0 >= 101 AND C0 <= 200"}},
                  {Arrive(), {.lobby = "pvp", .filter = "C0 >= -5 AND C0 <= 99"}},
                  {Arrive(), {.lobby = "pvp", .filter = "C1 = '3'"}}, // not listed
                  {Arrive(), {.lobby = "pvp", .expected = {{"C1", "4"s}}}},
                  {Arrive(), {.lobby = "coop"}},
                  {Arrive("", "2"), {.lobby = "pvp"}},
                  {Arrive("host"), {.lobby = "pvp"}}};
    for (const auto& [who, search] : inVain) {
        Say(who, search);
        EXPECT_EQ(Heard<Refused>(who).value().code, Refusal::NoneFound) << who;
    }

    const ClientId guest = Arrive();
    Say(guest, JoinRandom{{"Ann", {{"trophies", 90}}}, "pvp", "C0 >= -100 AND C0 <= 100", {{"C1", "3"s}}});
    EXPECT_EQ(Heard<Joined>(guest).value().room.master, 1);
    EXPECT_EQ(Heard<PlayerEntered>(host).value().player.nickname, "Ann");

    Say(guest, Leave{false});
    const ClientId late = Arrive();
    Say(late, JoinRandom{.lobby = "pvp"});
    EXPECT_TRUE(Heard<Refused>(late)) << "a match that has begun takes nobody new";
}

TEST_F(Rooms, ARoomGoesWithItsLastActivePlayer) {
    const ClientId host = Arrive(), other = Arrive();
    Say(host, Create{.name = "ABCD"});
    Say(other, Create{.name = "ABCD"});
    EXPECT_EQ(Heard<Refused>(other).value().code, Refusal::NameTaken);
    Say(other, List{"", "1=1"});
    EXPECT_EQ(Heard<RoomList>(other).value().rooms.size(), 1u);

    Say(host, Leave{true});
    Say(other, List{"", "1=1"});
    EXPECT_TRUE(Heard<RoomList>(other).value().rooms.empty());
    EXPECT_EQ(service.RoomCount(), 0u);
}

TEST_F(Rooms, TheRoleOfMasterIsGivenOrInheritedButNeverTaken) {
    const auto [master, guest] = Pair("A");
    Say(guest, SetMaster{2});
    Say(guest, Pass{.asMaster = true});
    Say(guest, SetOptions{{1, false, false}});
    EXPECT_FALSE(Heard<Passed>(master));
    EXPECT_FALSE(Heard<OptionsChanged>(master));

    Say(master, SetMaster{2});
    Say(master, Pass{.asMaster = true});
    EXPECT_EQ(Heard<MasterChanged>(guest).value().actor, 2);
    EXPECT_FALSE(Heard<Passed>(guest));

    now += silenceSeconds + 0.1;
    Say(master, Ping{});
    service.CutOffTheSilent(now);
    EXPECT_EQ(cutOff, std::set{guest});
    EXPECT_EQ(Heard<MasterChanged>(master).value().actor, 1);
    EXPECT_TRUE(Heard<PlayerLeft>(master).value().keepsSeat);
}

TEST_F(Rooms, OnlyItsOwnerReturnsToASeatAlsoBeforeHeWasMissed) {
    const auto [master, guest] = Pair("A");
    Say(guest, Pass{.buffered = true});
    const ClientId stranger = Arrive(), impostor = ++lastId;
    Say(stranger, Join{.name = "A", .rejoin = true});
    EXPECT_EQ(Heard<Refused>(stranger).value().code, Refusal::NoSeatToRejoin);
    service.Connect(impostor, now);
    Say(impostor, Hello{protocolVersion, "1", UserIdOf("masterA"), "a guess"});

    const ClientId again = Arrive("masterA");
    Say(again, Join{.name = "A", .rejoin = true});
    const Joined joined = Heard<Joined>(again).value();
    EXPECT_EQ(joined.actor, 1);
    EXPECT_EQ(joined.room.master, 2);
    EXPECT_TRUE(Heard<Passed>(again)) << "what was buffered";
    EXPECT_EQ(cutOff, (std::set{master, impostor}));

    service.Disconnect(again);
    Say(guest, SetOptions{{.keepsSeats = false}});
    const ClientId tooLate = Arrive("masterA");
    Say(tooLate, Join{.name = "A", .rejoin = true});
    EXPECT_EQ(Heard<Refused>(tooLate).value().code, Refusal::NoSeatToRejoin);
}

TEST_F(Rooms, AServerThatStopsLetsMatchesEndAndOpensNoRoom) {
    const auto [master, guest] = Pair("A");
    const ClientId waiting = Arrive(), late = Arrive();
    Say(waiting, Create{});
    service.StopOpeningRooms();
    Say(late, Create{});
    EXPECT_EQ(Heard<Refused>(late).value().code, Refusal::Closing);
    Say(master, Pass{});
    EXPECT_TRUE(Heard<Passed>(guest));
    EXPECT_EQ(service.RoomCount(), 1u);
}

TEST_F(Rooms, WhoFloodsOrHoardsIsCutOff) {
    const std::string kilobyte(1000, 'x');
    const std::function<void(ClientId, int)> abuses[] = {
        [&](ClientId id, int) { Say(id, Pass{.bytes = {kilobyte}}); },
        [&](ClientId id, int i) {
            Say(id, SetProperties{false, {{std::to_string(i), i}}}), now += 0.1;
        },
        [&](ClientId id, int) { Say(id, Pass{.buffered = true}), now += 0.1; },
        [&](ClientId id, int) { service.Receive(id, std::string(5000, '\x91'), now); }, // arrays in arrays
    };
    for (const auto& abuse : abuses) {
        const auto [master, guest] = Pair(std::to_string(lastId));
        for (int i = 0; i < 1000; ++i) abuse(guest, i);
        EXPECT_TRUE(cutOff.contains(guest));
        EXPECT_FALSE(cutOff.contains(master));
    }
}

TEST_F(Rooms, AGuestCannotHaveHisMasterCutOff) {
    const auto [master, guest] = Pair("A");
    for (int i = 0; i < 100; ++i) Say(guest, SetProperties{true, {{std::to_string(i), i}}});
    Say(master, SetProperties{true, {{"1Ping", 20}}});
    inbox.clear();
    for (int i = 0; i < 1000; ++i) Say(guest, Pass{.bytes = {std::string(1000, 'x')}});
    EXPECT_LT(inbox[master].size(), 70u) << "kilobytes at once: what any line takes";
    EXPECT_EQ(cutOff, std::set{guest});
}

TEST_F(Rooms, NoMessageOfAStrangerReachesAnotherRoom) {
    const auto [master, guest] = Pair("Others");
    inbox.clear();
    const std::string right[] = {Pack(Create{{"n", {{"a", 1}}}, "", "B", {}, {{"C0", 1}}, {"C0"}}),
                                 Pack(Join{.name = "Others", .rejoin = true}),
                                 Pack(Join{.name = "Others"}),
                                 Pack(JoinRandom{.filter = "C0 >= 0 AND C0 <= 5"}),
                                 Pack(Leave{}),
                                 Pack(SetProperties{true, {{"a", glm::vec3(1)}}}),
                                 Pack(SetOptions{}),
                                 Pack(SetMaster{2}),
                                 Pack(List{}),
                                 Pack(Pass{Receivers::Master, true, true, {"abc"}}),
                                 Pack(Pass{Receivers::All}),
                                 Pack(Ping{})};
    std::mt19937 random(1);
    std::array<ClientId, 3> strangers{};
    for (int i = Trials("KORVANE_MESSAGES", 30'000); i > 0; --i) {
        ClientId& stranger = strangers[random() % strangers.size()];
        if (stranger == 0 || cutOff.erase(stranger)) stranger = Arrive(std::to_string(random() % 4));
        std::string message = right[random() % std::size(right)];
        if (random() % 4 == 0) message.resize(random() % 40);
        for (int changes = random() % 3; changes > 0 && !message.empty(); --changes)
            message[random() % message.size()] = static_cast<char>(random());
        service.Receive(stranger, message, now += 0.01);
        ASSERT_FALSE(inbox.contains(master) || inbox.contains(guest));
        inbox.clear();
    }
    for (const ClientId stranger : strangers) service.Disconnect(stranger);
    EXPECT_EQ(service.RoomCount(), 1u);
    EXPECT_EQ(service.ClientCount(), 2u);
}
