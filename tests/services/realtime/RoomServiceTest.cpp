#include "services/realtime/rooms/RoomService.h"
#include "services/realtime/protocol/Invitation.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <random>

using namespace services::realtime;
using namespace std::string_literals;

namespace {

class Rooms : public testing::Test, Outbox {
protected:
    /// Connects a client that says hello. Clients with the same secret are the same player. Each client has an address
    /// of its own, unless `sharedAddress` is set.
    ClientId Arrive(std::string secret = "", const std::string& version = "1") {
        const ClientId id = ++lastId;
        if (secret.empty()) secret = "secret" + std::to_string(id);
        service.Connect(id, now, sharedAddress.value_or(id));
        Say(id, Hello{protocolVersion, version, UserIdOf(secret), secret});
        return id;
    }
    void Say(ClientId id, const auto& message) { service.Receive(id, Pack(message), now); }

    /// Returns the last message of this kind that the client has received since the previous call.
    template <class Message> std::optional<Message> Heard(ClientId id) {
        std::optional<Message> found;
        std::erase_if(inbox[id], [&](const std::string& bytes) {
            return Unpack<Message>(bytes, [&](const Message& message) { found = message; });
        });
        return found;
    }

    /// Connects a master and a guest in the room with this name.
    std::pair<ClientId, ClientId> Pair(const std::string& name) {
        const ClientId master = Arrive("master" + name), guest = Arrive("guest" + name);
        Say(master, Create{.name = name});
        Say(guest, Join{.name = name});
        return {master, guest};
    }

    /// Lets time pass, while only the clients in `awake` say anything.
    void Wait(double seconds, const std::vector<ClientId>& awake = {}) {
        for (const double end = now + seconds; now < end;) {
            now += 1;
            for (const ClientId id : awake) Say(id, Ping{});
            service.Expire(now);
        }
    }

    void Send(ClientId to, std::string_view message) override { inbox[to].emplace_back(message); }
    void CutOff(ClientId client, std::string_view) override { cutOff.insert(client); }

    RoomService service{*this, "eu"};
    std::map<ClientId, std::vector<std::string>> inbox;
    std::set<ClientId> cutOff;
    ClientId lastId = 0;
    std::optional<AddressId> sharedAddress;
    double now = 0;
};

} // namespace

TEST(RoomMessages, KeepTypesInMessagePack) {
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

TEST_F(Rooms, SearchFindsOnlySuitableRoom) {
    const ClientId host = Arrive("host");
    Say(host, Create{.lobby = "pvp", .properties = {{"C0", 100}, {"C1", "3"s}}, .listedKeys = {"C0"}});
    const struct {
        ClientId who;
        JoinRandom search;
    } inVain[] = {{Arrive(), {.lobby = "pvp", .filter = "C0 >= 101 AND C0 <= 200"}},
                  {Arrive(), {.lobby = "pvp", .filter = "C0 >= -5 AND C0 <= 99"}},
                  {Arrive(), {.lobby = "pvp", .filter = "C1 = '3'"}}, // C1 isn't listed
                  {Arrive(), {.lobby = "pvp", .expected = {{"C1", "4"s}}}},
                  {Arrive(), {.lobby = "coop"}},
                  {Arrive("", "2"), {.lobby = "pvp"}},
                  {Arrive("host"), {.lobby = "pvp"}}};
    for (const auto& [who, search] : inVain) {
        Say(who, search);
        EXPECT_EQ(Heard<Refused>(who).value().code, RefusalCode::NoneFound) << who;
    }

    const ClientId guest = Arrive();
    Say(guest, JoinRandom{{"Ann", {{"trophies", 90}}}, "pvp", "C0 >= -100 AND C0 <= 100", {{"C1", "3"s}}});
    EXPECT_EQ(Heard<Joined>(guest).value().room.master, 1);
    EXPECT_EQ(Heard<PlayerEntered>(host).value().player.nickname, "Ann");

    Say(guest, Leave{false});
    const ClientId late = Arrive();
    Say(late, JoinRandom{.lobby = "pvp"});
    EXPECT_TRUE(Heard<Refused>(late)) << "nobody may join a match that has begun";
}

TEST_F(Rooms, PlayersWhoSearchTogetherMeet) {
    const ClientId first = Arrive(), second = Arrive();
    for (const ClientId each : {first, second}) Say(each, JoinRandom{.lobby = "pvp", .filter = "C0 >= 0 AND C0 <= 9"});
    for (const ClientId each : {first, second})
        Say(each, Create{.lobby = "pvp", .properties = {{"C0", 5}}, .listedKeys = {"C0"}});
    EXPECT_TRUE(Heard<PlayerEntered>(first)) << "otherwise both would wait alone";
    Say(second, Leave{false});
    Say(second, Create{.lobby = "pvp"});
    EXPECT_EQ(Heard<Joined>(second).value().room.master, 1);
    EXPECT_EQ(service.RoomCount(), 2u) << "a player who leaves that room gets their own";
}

TEST_F(Rooms, FriendsRoomAdmitsOnlyInvitedPlayer) {
    const ClientId host = Arrive(), stranger = Arrive(), invited = Arrive("invited");
    Say(host, Create{.name = "ABCD", .properties = {{invitedPlayerKey, UserIdOf("invited")}}});
    Say(stranger, Join{.name = "ABCD"});
    EXPECT_EQ(Heard<Refused>(stranger).value().code, RefusalCode::RoomFull);
    Say(stranger, JoinRandom{});
    EXPECT_EQ(Heard<Refused>(stranger).value().code, RefusalCode::NoneFound);
    Say(invited, Join{.name = "ABCD"});
    EXPECT_TRUE(Heard<Joined>(invited));
}

TEST_F(Rooms, CloseWithLastActivePlayer) {
    const ClientId host = Arrive(), other = Arrive();
    Say(host, Create{.name = "ABCD"});
    Say(other, Create{.name = "ABCD"});
    EXPECT_EQ(Heard<Refused>(other).value().code, RefusalCode::NameTaken);
    Say(other, Create{});
    Say(host, List{"", "1=1"});
    EXPECT_EQ(Heard<RoomList>(host).value().rooms.size(), 1u);

    Say(host, Leave{true});
    service.Disconnect(other);
    Say(host, List{"", "1=1"});
    EXPECT_TRUE(Heard<RoomList>(host).value().rooms.empty());
    EXPECT_EQ(service.RoomCount(), 0u);
}

TEST_F(Rooms, AbandonedMatchIsKeptForMinutes) {
    const ClientId host = Arrive("host"), guest = Arrive("guest");
    Say(host, Create{.name = "ABCD", .properties = {{"code", "ABCD"s}}, .listedKeys = {"code"}});
    Say(guest, Join{.name = "ABCD"});
    Pair("Forgotten");
    Wait(silenceSeconds + RoomService::secondsKept - 2);
    ASSERT_EQ(service.ClientCount(), 0u);

    const ClientId stranger = Arrive();
    Say(stranger, List{"", "code = 'ABCD'"});
    EXPECT_TRUE(Heard<RoomList>(stranger).value().rooms.empty());
    Say(stranger, Join{.name = "ABCD"});
    EXPECT_EQ(Heard<Refused>(stranger).value().code, RefusalCode::NoSuchRoom);

    const ClientId first = Arrive("guest"), second = Arrive("host");
    for (const ClientId back : {first, second}) {
        Say(back, Join{.name = "ABCD", .rejoin = true});
        EXPECT_EQ(Heard<Joined>(back).value().room.master, 2) << "the first player who returns becomes the master";
    }
    Wait(4, {first, second});
    const ClientId late = Arrive("masterForgotten");
    Say(late, Join{.name = "Forgotten", .rejoin = true});
    EXPECT_EQ(Heard<Refused>(late).value().code, RefusalCode::NoSeatToRejoin);
    EXPECT_EQ(service.RoomCount(), 1u);
}

TEST_F(Rooms, FinishedMatchIsNotKept) {
    const auto [master, guest] = Pair("Both left");
    for (const ClientId id : {master, guest}) Say(id, Leave{true}), service.Disconnect(id);
    const auto [winner, absent] = Pair("Closed");
    service.Disconnect(absent);
    Say(winner, SetOptions{{.isOpen = false}});
    service.Disconnect(winner);
    EXPECT_EQ(service.RoomCount(), 0u);
}

TEST_F(Rooms, AbandoningManyLosesOnlyOwnRooms) {
    const auto [master, guest] = Pair("Honest");
    for (const ClientId id : {master, guest}) service.Disconnect(id);
    sharedAddress = 0;
    for (std::size_t i = 0; i < RoomService::maxKeptRooms + 100; ++i) {
        const ClientId one = Arrive(), other = Arrive();
        Say(one, Create{});
        Say(other, Join{.name = Heard<Joined>(one).value().room.name});
        for (const ClientId id : {one, other}) service.Disconnect(id);
    }
    EXPECT_EQ(service.RoomCount(), RoomService::maxKeptRooms);
    const ClientId back = Arrive("masterHonest");
    Say(back, Join{.name = "Honest", .rejoin = true});
    EXPECT_TRUE(Heard<Joined>(back));
}

TEST_F(Rooms, RoomWithCodeIsListedOnlyByCode) {
    const ClientId host = Arrive(), asker = Arrive();
    const Properties properties{{"code", "QXZT"s}, {"coop", "false"s}};
    Say(host, Create{.lobby = "L", .name = "QXZT", .properties = properties, .listedKeys = {"code", "coop"}});
    const std::pair<List, std::size_t> cases[] = {{{"L", ""}, 0},
                                                  {{"L", "1=1"}, 0},
                                                  {{"L", "coop = 'false'"}, 0},
                                                  {{"L", "code = 'QXZT' AND coop = 'true'"}, 0},
                                                  {{"M", "code = 'QXZT'"}, 0},
                                                  {{"L", "coop = 'false' AND code = 'QXZT'"}, 1}};
    for (const auto& [list, shown] : cases) {
        Say(asker, list);
        EXPECT_EQ(Heard<RoomList>(asker).value().rooms.size(), shown) << list.filter;
    }
    Say(asker, JoinRandom{.lobby = "L"});
    EXPECT_EQ(Heard<Refused>(asker).value().code, RefusalCode::NoneFound);
}

TEST_F(Rooms, GuessingCodesIsSlow) {
    Say(Arrive(), Create{.name = "QXZT", .properties = {{"code", "QXZT"s}}, .listedKeys = {"code"}});
    const std::function<void(ClientId, std::string)> ways[] = {
        [&](ClientId id, std::string code) { Say(id, Join{.name = code}); },
        [&](ClientId id, std::string code) { Say(id, Create{.name = code}); },
        [&](ClientId id, std::string code) {
            Say(id, List{"", "code = '" + code + "'"});
        }};
    int number = 0;
    for (const auto& guess : ways) {
        sharedAddress = lastId + 1'000'000;
        const auto [master, guest] = Pair("Neighbours" + std::to_string(lastId));
        const std::string room = Heard<Joined>(guest).value().room.name;
        const ClientId neighbour = Arrive();
        for (int i = 0; i < 3; ++i) guess(neighbour, "TYPO" + std::to_string(i));
        std::vector<ClientId> strangers(50);
        for (ClientId& each : strangers) each = Arrive();
        const auto answers = [&](ClientId id, const std::string& code) {
            guess(id, code);
            const auto refused = Heard<Refused>(id);
            return !refused || refused->code != RefusalCode::TooManyRequests;
        };
        const auto isAnswered = [&](const std::string& code) {
            return answers(strangers[number++ % strangers.size()], code);
        };
        int answered = 0;
        for (int i = 0; i < 1000; ++i) now += 0.01, answered += isAnswered("X" + std::to_string(number));
        EXPECT_NEAR(answered, 220, 5) << "120 for the address, and two for each connection";
        for (std::size_t i = 0; i < strangers.size(); ++i) isAnswered("LAST" + std::to_string(i));
        EXPECT_FALSE(isAnswered("QXZT")) << "otherwise a correct guess would stand out";
        EXPECT_FALSE(answers(Arrive(), "QXZT")) << "reconnecting must not help";
        EXPECT_TRUE(answers(neighbour, "MINE" + std::to_string(number)));

        const ClientId back = Arrive("guest" + room);
        Say(back, Join{.name = room, .rejoin = true});
        EXPECT_TRUE(Heard<Joined>(back)) << "matches at the same address must not suffer";
    }
}

TEST_F(Rooms, SearchesAreChargedToAddress) {
    const Create large{.properties = {{"C0", std::string(450, 'x')}}, .listedKeys = {"C0"}};
    for (int i = 0; i < 200; ++i) Say(Arrive(), large);
    sharedAddress = 0;
    const auto [master, guest] = Pair("Neighbours");
    std::size_t listedBytes = 0;
    for (int i = 0; i < 600; ++i) {
        const ClientId stranger = Arrive();
        Say(stranger, large);
        for (int search = 0; search < 50; ++search) Say(stranger, List{});
        for (const std::string& message : inbox[stranger]) listedBytes += Is<RoomList>(message) ? message.size() : 0;
    }
    EXPECT_LT(listedBytes, Prices::addressSearches.atOnce) << "1.4 GB if all were answered";
    EXPECT_LE(service.RoomCount(), 201 + RoomService::maxWaitingRoomsPerAddress);
    Say(master, Relay{});
    EXPECT_TRUE(Heard<Relayed>(guest));

    sharedAddress.reset();
    const ClientId newcomer = Arrive();
    Say(newcomer, JoinRandom{});
    EXPECT_TRUE(Heard<Joined>(newcomer));
}

TEST_F(Rooms, SearchChecksLimitedNumberOfRooms) {
    for (int trophies = 0; trophies < 6000; ++trophies)
        Say(Arrive(), Create{.properties = {{"C0", trophies}}, .listedKeys = {"C0"}});
    const ClientId near = Arrive(), far = Arrive();
    Say(near, JoinRandom{.filter = "C0 >= 3000 AND C0 <= 3000"});
    EXPECT_TRUE(Heard<Joined>(near));
    for (int i = 0; i < 8; ++i) Say(far, JoinRandom{.filter = "C0 >= 5999 AND C0 <= 5999"});
    EXPECT_EQ(Heard<Refused>(far).value().code, RefusalCode::NoneFound);
    EXPECT_EQ(cutOff, std::set{far}) << "each room that a search checks must cost something";
}

TEST_F(Rooms, HostRejectsGuestOnlyBeforeMatch) {
    const ClientId host = Arrive(), unfit = Arrive(), next = Arrive();
    const JoinRandom search{.expected = {{"coop", "true"s}}};
    Say(host, Create{.properties = search.expected});
    Say(unfit, search);
    Say(unfit, SetProperties{true, {{"coop", "false"s}}});
    Say(unfit, Relay{.buffered = true});
    Say(unfit, RejectGuest{1});
    Say(host, RejectGuest{2});
    EXPECT_FALSE(Heard<PlayerLeft>(host).value().keepsSeat);

    Say(next, search);
    const Joined joined = Heard<Joined>(next).value();
    EXPECT_TRUE(joined.room.properties == search.expected && joined.room.players.size() == 2);
    EXPECT_FALSE(Heard<Relayed>(next));
    Say(host, RejectGuest{2}); // meant for the previous guest
    Say(host, Relay{});
    Say(host, RejectGuest{joined.actor});
    EXPECT_EQ(cutOff, std::set{unfit});
}

TEST_F(Rooms, MasterRoleIsGivenOrInherited) {
    const auto [master, guest] = Pair("A");
    Say(guest, SetMaster{2});
    Say(guest, Relay{.asMaster = true});
    Say(guest, SetOptions{{1, false, false}});
    EXPECT_FALSE(Heard<Relayed>(master));
    EXPECT_FALSE(Heard<OptionsChanged>(master));

    Say(master, SetMaster{2});
    Say(master, Relay{.asMaster = true});
    EXPECT_EQ(Heard<MasterChanged>(guest).value().actor, 2);
    EXPECT_FALSE(Heard<Relayed>(guest));

    now += silenceSeconds + 0.1;
    Say(master, Ping{});
    service.Expire(now);
    EXPECT_EQ(cutOff, std::set{guest});
    EXPECT_EQ(Heard<MasterChanged>(master).value().actor, 1);
    EXPECT_TRUE(Heard<PlayerLeft>(master).value().keepsSeat);
}

TEST_F(Rooms, MasterRoleIsTakenOnlyFromBackground) {
    const auto [master, guest] = Pair("A");
    const auto masterAfterAsking = [&, guest = guest] {
        Say(guest, SetMaster{2});
        return Heard<MasterChanged>(guest).value().actor;
    };
    Say(guest, SetProperties{false, {{inBackgroundKey, true}}});
    Say(guest, SetProperties{true, {{inBackgroundKey, true}}});
    EXPECT_EQ(masterAfterAsking(), 1) << "the guest can't say this for the master";
    Say(master, SetProperties{false, {{inBackgroundKey, true}}});
    Say(master, SetProperties{false, {{inBackgroundKey, false}}});
    EXPECT_EQ(masterAfterAsking(), 1) << "the master is back";

    Say(master, SetProperties{false, {{inBackgroundKey, true}}});
    const ClientId again = Arrive("masterA");
    Say(again, Join{.name = "A", .rejoin = true});
    Say(guest, SetMaster{1});
    EXPECT_EQ(masterAfterAsking(), 1) << "the master is back on another connection";
    Say(again, SetProperties{false, {{inBackgroundKey, true}}});
    EXPECT_EQ(masterAfterAsking(), 2);
}

TEST_F(Rooms, OnlyOwnerReturnsToSeat) {
    const auto [master, guest] = Pair("A");
    Say(guest, Relay{.buffered = true});
    const ClientId stranger = Arrive(), impostor = ++lastId;
    Say(stranger, Join{.name = "A", .rejoin = true});
    EXPECT_EQ(Heard<Refused>(stranger).value().code, RefusalCode::NoSeatToRejoin);
    service.Connect(impostor, now);
    Say(impostor, Hello{protocolVersion, "1", UserIdOf("masterA"), "a guess"});

    const ClientId again = Arrive("masterA");
    Say(again, Join{.name = "A", .rejoin = true});
    const Joined joined = Heard<Joined>(again).value();
    EXPECT_EQ(joined.actor, 1);
    EXPECT_EQ(joined.room.master, 2);
    EXPECT_TRUE(Heard<Relayed>(again)) << "buffered messages must arrive";
    EXPECT_EQ(cutOff, (std::set{master, impostor}));

    service.Disconnect(again);
    Say(guest, SetOptions{{.keepsSeats = false}});
    const ClientId tooLate = Arrive("masterA");
    Say(tooLate, Join{.name = "A", .rejoin = true});
    EXPECT_EQ(Heard<Refused>(tooLate).value().code, RefusalCode::NoSeatToRejoin);
}

TEST_F(Rooms, StoppingServerLetsMatchesEnd) {
    const auto [master, guest] = Pair("A");
    const ClientId waiting = Arrive(), late = Arrive();
    Say(waiting, Create{});
    service.StopOpeningRooms();
    Say(late, Create{});
    EXPECT_EQ(Heard<Refused>(late).value().code, RefusalCode::Closing);
    Say(master, Relay{});
    EXPECT_TRUE(Heard<Relayed>(guest));
    EXPECT_EQ(service.RoomCount(), 1u);
}

TEST_F(Rooms, StoppingServerWaitsLimitedTime) {
    const ClientId hermit = Arrive();
    Say(hermit, Create{.options = {.maxPlayers = 1}});
    const auto [lone, gone] = Pair("Lone");
    const auto [one, other] = Pair("Endless");
    service.Disconnect(gone);
    service.StopOpeningRooms();
    EXPECT_EQ(cutOff, std::set{hermit});

    Wait(RoomService::secondsToEndAlone - 5, {lone, one, other});
    EXPECT_EQ(service.RoomCount(), 2u) << "the player who is left may still be playing";
    Wait(10, {lone, one, other});
    EXPECT_EQ(cutOff, (std::set{hermit, lone}));
    EXPECT_EQ(service.RoomCount(), 1u);
    Wait(RoomService::secondsToEnd, {one, other});
    EXPECT_EQ(service.RoomCount(), 0u);
}

TEST_F(Rooms, FloodingOrHoardingIsCutOff) {
    const std::string kilobyte(1000, 'x');
    const std::function<void(ClientId, int)> abuses[] = {
        [&](ClientId id, int) { Say(id, Relay{.bytes = {kilobyte}}); },
        [&](ClientId id, int i) {
            Say(id, SetProperties{false, {{std::to_string(i), i}}}), now += 0.1;
        },
        [&](ClientId id, int) { Say(id, Relay{.buffered = true}), now += 0.1; },
        [&](ClientId id, int) { service.Receive(id, std::string(5000, '\x91'), now); }, // arrays in arrays
    };
    for (const auto& abuse : abuses) {
        const auto [master, guest] = Pair(std::to_string(lastId));
        for (int i = 0; i < 1000; ++i) abuse(guest, i);
        EXPECT_TRUE(cutOff.contains(guest));
        EXPECT_FALSE(cutOff.contains(master));
    }
}

TEST_F(Rooms, OnlyNormalMatchesAreUrgent) {
    const auto [master, guest] = Pair("A");
    const ClientId waiting = Arrive();
    Say(waiting, Create{});
    int urgentMaster = 0, urgentGuest = 0;
    for (int i = 0; i < 2000; ++i) {
        now += 0.01;
        Say(master, Relay{.bytes = {std::string(50, 'x')}});
        Say(guest, Relay{.bytes = {std::string(120, 'x')}});
        urgentMaster += service.IsUrgent(master), urgentGuest += service.IsUrgent(guest);
    }
    EXPECT_EQ(urgentMaster, 2000);
    EXPECT_LT(urgentGuest, 600);
    EXPECT_FALSE(service.IsUrgent(waiting));
    EXPECT_TRUE(cutOff.empty());
}

TEST_F(Rooms, GuestCannotGetMasterCutOff) {
    const auto [master, guest] = Pair("A");
    for (int i = 0; i < 100; ++i) Say(guest, SetProperties{true, {{std::to_string(i), i}}});
    Say(master, SetProperties{true, {{"1Ping", 20}}});
    inbox.clear();
    for (int i = 0; i < 1000; ++i) Say(guest, Relay{.bytes = {std::string(1000, 'x')}});
    EXPECT_LT(inbox[master].size(), 70u) << "more arrived at once than any connection can take";
    EXPECT_EQ(cutOff, std::set{guest});
}

TEST_F(Rooms, ReconnectingDoesntRenewAllowance) {
    const auto [master, guest] = Pair("A");
    inbox.clear();
    for (int i = 0; i < 400; ++i) {
        now += 0.025;
        const ClientId again = Arrive("guestA");
        Say(again, Join{.name = "A", .rejoin = true});
        Say(again, Relay{.bytes = {std::string(40'000, 'x')}});
    }
    EXPECT_LT(std::ranges::count_if(inbox[master], &Is<PlayerEntered>), 12) << "in ten seconds";
    EXPECT_LT(std::ranges::count_if(inbox[master], &Is<Relayed>), 6);
    EXPECT_FALSE(cutOff.contains(master));
}

TEST_F(Rooms, ForgedMessagesReachNoOtherRoom) {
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
                                 Pack(RejectGuest{2}),
                                 Pack(List{}),
                                 Pack(Relay{Receivers::Master, true, true, {"abc"}}),
                                 Pack(Relay{Receivers::All}),
                                 Pack(Ping{})};
    std::mt19937 random(1);
    std::array<ClientId, 3> strangers{};
    for (int i = RepeatCount("KORVANE_MESSAGES", 30'000); i > 0; --i) {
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
    Wait(RoomService::secondsKept + 1, {master, guest});
    EXPECT_EQ(service.RoomCount(), 1u);
    EXPECT_EQ(service.ClientCount(), 2u);
}
