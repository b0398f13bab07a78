#include "services/backend/Listeners.h"
#include "services/backend/RefusedRequest.h"
#include "tests/services/backend/TestBackend.h"
#include "tests/support/RepeatCount.h"

using namespace services::backend;
using services::Failure;

namespace {

class CloudBackend : public WithABackend {
protected:
    static std::string Hear(CloudPlayer& player, int listener) {
        const Reply reply = player.Await(listener);
        return reply ? reply.found.at(0).value : "refused";
    }
};
ON_BOTH_DATABASES(CloudBackend);

} // namespace

TEST_P(CloudBackend, TellsListenersCurrentValueAndChanges) {
    TestBackend otherProgram(database);
    CloudPlayer anna = cloud.Named("Anna"), ben = otherProgram.Named("Ben"), near = cloud.Connect("secret of Ben");
    const int trophies = anna.Send(Listen{"nicknames/ben/Trophies"});
    EXPECT_EQ(Hear(anna, trophies), "0");
    near.Write("nicknames/ben/AvatarId", "3");
    EXPECT_FALSE(anna.HasReply(trophies)) << "only another member has changed";
    near.TakeName("Ben", 10);
    EXPECT_EQ(Hear(anna, trophies), "10");
    ben.TakeName("Ben", 20);
    EXPECT_EQ(Hear(anna, trophies), "20");
    ben.TakeName("Benny", 20);
    EXPECT_EQ(Hear(anna, trophies), "");
    anna.Send(StopListening{trophies});
    EXPECT_FALSE(anna.HasReply(trophies));
    near.TakeName("Ben", 30);
    EXPECT_FALSE(anna.HasReply(trophies));

    for (const std::string& path : {"inbox/" + ben.id, std::string("nicknames/ben"), std::string("promo_prod/x")})
        EXPECT_EQ(Hear(anna, anna.Send(Listen{path})), "refused") << path;
    const int inbox = anna.Send(Listen{"inbox/" + anna.id});
    EXPECT_EQ(Hear(anna, inbox), "");
    Operator().Grant("Anna", {"gems=3"});
    EXPECT_NE(Hear(anna, inbox).find(R"("gems":"3")"), std::string::npos);
    anna.Ask(Introduce{"another record"});
    EXPECT_EQ(Hear(anna, inbox), "refused");

    for (int i = 0; i < 1000; ++i) anna.Send(Listen{"socials/" + std::to_string(i) + "/onlineTimestamp"});
    EXPECT_EQ(Hear(anna, anna.Send(Listen{"socials/x/onlineTimestamp"})), "refused");
}

TEST(CloudListeners, OneAddressCannotFillTheMemory) {
    Listeners listeners;
    const auto listen = [&](ClientId client, int request, const std::string& row, const char* address) {
        try {
            listeners.Add({client, request}, {}, row, address);
        } catch (const RefusedRequest& refusal) {
            return refusal.failure;
        }
        return Failure::None;
    };
    const std::string row = "socials/" + std::string(480, 'x') + "/onlineTimestamp";
    int count = 0;
    while (listen(count / 1000, count + 1, row + std::to_string(count), "school") == Failure::None) ++count;
    EXPECT_NEAR(count, 25'000, 1000);
    EXPECT_EQ(listen(100, 1, row, "school"), Failure::TooOften) << "the game tries again";
    EXPECT_EQ(listen(100, 1, "inbox/anna", "school"), Failure::None);
    EXPECT_EQ(listen(101, 1, row, "home"), Failure::None);
    listeners.RemoveAllOf(0);
    EXPECT_EQ(listen(100, 2, row, "school"), Failure::None);
}

TEST_P(CloudBackend, GivesContestedNameToOnePlayer) {
    TestBackend otherProgram(database);
    const int names = RepeatCount("KORVANE_NAMES", 60);
    std::vector<CloudPlayer> rivals[2];
    for (int i = 0; i < names; ++i) {
        rivals[0].push_back(cloud.Connect("here" + std::to_string(i)));
        rivals[1].push_back(otherProgram.Connect("there" + std::to_string(i)));
    }
    std::vector<int> owners(names);
    for (int first = 0; first < names; first += 20) {
        std::vector<std::tuple<int, CloudPlayer*, int>> claims;
        for (int i = first; i < std::min(first + 20, names); ++i)
            for (auto& side : rivals) {
                const auto profile = fmt::format(R"({{"Nickname":"n{}","PhotonUserId":"{}"}})", i, side[i].id);
                const auto claim = services::Database::Changes().Set(fmt::format("nicknames/n{}", i), profile);
                claims.emplace_back(i, &side[i], side[i].Send(claim.request));
            }
        for (const auto& [name, rival, request] : claims) owners[name] += rival->Await(request) ? 1 : 0;
    }
    EXPECT_EQ(std::ranges::count(owners, 1), names);
}

TEST_P(CloudBackend, RecoversFromDatabaseFailure) {
    CloudPlayer anna = cloud.Named("Anna");
    const std::string online = "socials/" + anna.id + "/onlineTimestamp";
    anna.Write(online, "1");
    const int listener = anna.Send(Listen{online});
    EXPECT_EQ(Hear(anna, listener), "1");

    database.SetOutOfOrder(true);
    const Failure write = anna.Write(online, "2");
    const Reply time = anna.Ask(Call{"/api/nowtime"});
    CloudPlayer newcomer = cloud.Connect("");
    const Failure naming = newcomer.Ask(Introduce{"new"}).failure;
    database.SetOutOfOrder(false);
    EXPECT_EQ(write, Failure::Unreachable);
    EXPECT_EQ(naming, Failure::Unreachable);
    EXPECT_EQ(time.text, std::to_string(cloud.nowMs));
    EXPECT_EQ(TryToRead(newcomer, online), Failure::Unreachable)
        << "the player must reconnect instead of staying unidentified";

    TestBackend(database).Connect("secret of Anna").Write(online, "3");
    EXPECT_EQ(Hear(anna, listener), "3");
    EXPECT_EQ(anna.Write(online, "4"), Failure::None);
    EXPECT_TRUE(cloud.Log().starts_with("Cloud database error"));
    EXPECT_EQ(cloud.Log().find("korvane"), std::string::npos) << "the log contains the database's address";
}

TEST_P(CloudBackend, ChargesRequestsToSenderAndAddress) {
    TestBackend open(database, 2);
    const auto readUntilStopped = [](CloudPlayer& player, const std::string& path) {
        int reads = 0;
        while (reads < 1000 && TryToRead(player, path, Place::Kind::File) == Failure::None) ++reads;
        return reads;
    };
    const std::string large = "recordings/PvP/large";
    open.Connect("writer", "elsewhere")
        .WriteAll(services::Database::Changes().Upload(large, std::string(1 << 20, 'x')));

    CloudPlayer greedy = open.Connect("1", "afar"), neighbour = open.Connect("2", "afar"),
                third = open.Connect("3", "afar");
    const int greedyReads = readUntilStopped(greedy, large);
    EXPECT_GT(greedyReads, 16) << "an honest download must fit";
    EXPECT_LT(greedyReads, 30);
    EXPECT_GT(readUntilStopped(neighbour, large), 16);
    EXPECT_EQ(TryToRead(third, "settings"), Failure::TooOften) << "a new secret must not raise the limit";
    CloudPlayer honest = open.Connect("honest");
    EXPECT_EQ(TryToRead(honest, "settings"), Failure::None);
    open.nowMs += 10'000;
    EXPECT_EQ(TryToRead(greedy, "settings"), Failure::None);

    int stored = 0;
    for (Failure failure = Failure::None; failure == Failure::None && stored < 100; ++stored, open.nowMs += 5000)
        failure = honest.WriteAll(services::Database::Changes().Upload("recordings/PvP/" + std::to_string(stored),
                                                                       std::string(1 << 20, 'x')));
    EXPECT_LT(stored, 20);

    for (int i = 0; i < 4000; ++i) greedy.Send(Ping());
    EXPECT_EQ(greedy.Ask(Ping()).text, "too many requests to the cloud");
    EXPECT_TRUE(neighbour.Ask(Ping()));
    EXPECT_EQ(open.Connect("").Ask(Call{"/api/alert", std::string(70'000, 'x')}).text, "message too long");
}

TEST_P(CloudBackend, KeepsRoomForOthersAtHoardersAddress) {
    TestBackend open(database, 2);
    const auto ask = [](CloudPlayer& player, const std::string& whom) {
        return player.Write("socials/" + whom + "/friendRequests/" + player.id, "1");
    };
    open.Connect("resident", "afar");
    open.nowMs += 24 * 3600 * 1000;

    const auto storeAll = [&](const auto& makeChange) {
        for (const char* secret : {"one", "another", "and another"}) {
            CloudPlayer greedy = open.Connect(secret, "afar");
            for (int i = 0; greedy.WriteAll(makeChange(greedy, i)) == Failure::None; ++i) open.nowMs += 100;
        }
    };
    storeAll([](CloudPlayer& player, int i) {
        return services::Database::Changes().Upload(fmt::format("recordings/{}/{}", player.id, i),
                                                    std::string(1 << 20, 'x'));
    });
    CloudPlayer newcomer = open.Connect("newcomer", "afar");
    EXPECT_TRUE(newcomer.TakeName("Newcomer"));
    EXPECT_EQ(ask(newcomer, "1"), Failure::None) << "files leave room for rows";

    storeAll([](CloudPlayer& player, int i) {
        return services::Database::Changes().Set(fmt::format("socials/{}/friendRequests/{}", i, player.id), "1");
    });
    CloudPlayer late = open.Connect("late", "afar"), resident = open.Connect("resident", "afar");
    EXPECT_EQ(ask(late, "2"), Failure::TooOften);
    EXPECT_EQ(ask(resident, "2"), Failure::None);
}

TEST(FairQueue, CountsTurnsBeforeNextItem) {
    FairQueue<char, char> queue;
    for (const char sender : {'a', 'a', 'a', 'a', 'a', 'b', 'b', 'c'}) queue.Add(sender, sender);
    const std::size_t expected = queue.CountBefore('b');
    queue.Add('b', '!');
    std::size_t before = 0;
    while (queue.Take() != '!') ++before;
    EXPECT_EQ(before, expected) << "the fourth and fifth of the busiest sender come later";
}

TEST_P(CloudBackend, LimitsNamesPerAddress) {
    TestBackend open(database, 20);
    int taken = 0;
    for (int i = 0; i < 180; ++i, open.nowMs += 500)
        taken += open.Connect(std::to_string(i), "afar").TakeName("name" + std::to_string(i)) ? 1 : 0;
    EXPECT_GE(taken, 100);
    EXPECT_LE(taken, 110);
    CloudPlayer elsewhere = open.Connect("elsewhere");
    for (int i = 0; i < 5; ++i) EXPECT_TRUE(elsewhere.TakeName("other" + std::to_string(i)));
    EXPECT_TRUE(elsewhere.TakeName("other4", 5)) << "the player already has this name";
    EXPECT_FALSE(elsewhere.TakeName("other5"));

    open.nowMs -= 3600 * 1000;
    elsewhere.Ask(Ping());
    TryToRead(elsewhere, "settings");
    open.nowMs += 241 * 1000;
    EXPECT_TRUE(elsewhere.TakeName("other5")) << "setting the clock back must not delay anybody";
}

TEST_P(CloudBackend, LimitsAlertsPerAddress) {
    TestBackend open(database, 20);
    const auto isKept = [](CloudPlayer player) { return player.Ask(Call{"/api/alert", "x"}).failure == Failure::None; };
    int kept = 0;
    for (int i = 0; i < 500; ++i) kept += isKept(open.Connect("", "afar")) ? 1 : 0;
    EXPECT_EQ(kept, 400) << "more would push out the complaints of others";
    EXPECT_TRUE(isKept(open.Connect("")));
}

TEST_P(CloudBackend, LimitsMatchesCountedForRecording) {
    TestBackend open(database, 20);
    CloudPlayer player = open.Connect("player");
    int wins = 0;
    const auto win = [&] {
        const std::string next = std::to_string(wins + 1);
        const Failure failure = player.Write("cassettes/1/metadata/PvP/b/shipped/player_wins", next);
        wins += failure == Failure::None ? 1 : 0;
        return failure;
    };
    for (int i = 0; i < 7; ++i) win();
    EXPECT_EQ(wins, 6);
    open.nowMs += 12 * 3600 * 1000;
    EXPECT_EQ(win(), Failure::None);
    EXPECT_EQ(win(), Failure::TooOften);
}

TEST_P(CloudBackend, StopsExpensiveRequests) {
    TestBackend open(database, 20);
    const auto objectOf = [](int first, int count, const std::string& value) {
        std::string text;
        for (int i = first; i < first + count; ++i)
            text += (text.empty() ? "{\"" : ",\"") + std::to_string(i) + "\":" + value;
        return text + '}';
    };

    // One change that names 65,536 rows. Looking them all up would use up the player's allowance for minutes.
    CloudPlayer wide = open.Connect("wide");
    EXPECT_EQ(wide.Write("socials/" + wide.id + "/incomingMessages", objectOf(0, 256, objectOf(0, 256, "\"\""))),
              Failure::Refused);
    EXPECT_EQ(TryToRead(wide, "settings"), Failure::None);

    // Adds too many facts to a file. The last change replaces the file, so the rules alone wouldn't notice.
    const std::string file = "recordings/PvP/piled";
    Write piled;
    piled.changes.push_back({Change::Kind::PutFile, file, "x", "{}"});
    for (int i = 0; i < 10; ++i)
        piled.changes.push_back({Change::Kind::AddFacts, file, "", objectOf(300 * i, 300, "\"\"")});
    piled.changes.push_back(piled.changes.front());
    EXPECT_EQ(open.Connect("piling").Ask(piled).failure, Failure::Refused);
}

TEST_P(CloudBackend, ServesRequestsInOrder) {
    CloudPlayer anna = cloud.Connect("anna");
    const std::string requests = "socials/" + anna.id + "/friendRequests";
    std::vector<int> reads;
    for (int i = 0; i < 50; ++i) {
        anna.Send(services::Database::Changes().Set(requests + '/' + anna.id, std::to_string(i)).request);
        reads.push_back(anna.Send(Read{{{Place::Kind::Node, requests}}}));
    }
    anna.Send(Introduce{"another record"});
    EXPECT_EQ(TryToRead(anna, requests), Failure::Refused);
    for (int i = 0; i < 50; ++i) EXPECT_EQ(Hear(anna, reads[i]), fmt::format(R"({{"{}":{}}})", anna.id, i));
}

TEST_P(CloudBackend, KeepsNewestReports) {
    CloudPlayer game = cloud.Connect("");
    game.Ask(Call{"/api/alert", "the first"});
    cloud.nowMs += 1000;
    game.Ask(Call{"/api/trackEvent", "no alert"});
    game.Ask(Call{"/api/alert", "\x1b[2J\xc2\x9b\xff\nlast" + std::string(9000, '!')});
    Store store(database.Open());
    store.Transaction({"test"}, [&] {
        for (int i = 1; i < 10'000; ++i)
            store.Put(fmt::format("reports/alert/{}", i), {R"({"text":"late"})", "reports/alert", cloud.nowMs + 1});
    });
    cloud.nowMs += 1000;
    game.Ask(Call{"/api/trackEvent", "the first one should be gone now"});
    const std::string alerts = Operator().Alerts();
    EXPECT_EQ(std::ranges::count(alerts, '\n'), 10'000);
    EXPECT_TRUE(alerts.starts_with("2027-01-15 08:00:01 -  [2J \xef\xbf\xbd last!")) << alerts.substr(0, 200);
    EXPECT_LT(alerts.find('\n'), 2200u);
}

class CloudOnTwoServers : public OnEachDatabase {};
INSTANTIATE_TEST_SUITE_P(Cloud, CloudOnTwoServers, testing::Values(DatabaseKind::Postgres),
                         testing::PrintToStringParamName());

TEST_P(CloudOnTwoServers, TidyUpForEachOtherWithoutDeadlock) {
    TestBackend servers[]{TestBackend(database), TestBackend(database)};
    std::vector<CloudPlayer> players; // two on each server, and one of them at each address
    for (int i = 0; i < 4; ++i)
        players.push_back(servers[i / 2].Connect(fmt::format("player{}", i), fmt::format("home{}", i % 2)));
    const auto upload = [&](int player, int number) {
        const auto row = fmt::format("cassettes_user/6_0/metadata/PvP/b{}/{}-{}", number % 3, player, number);
        return players[player].Send(services::Database::Changes().Set(row, R"({"game_type":"PvP"})").request);
    };
    for (int i = 0; i < 20; ++i)
        for (const int player : {0, 3}) players[player].Await(upload(player, i));

    // Both servers wait for this lock until all requests have arrived. Then each serves them in one transaction, which
    // removes older uploads from both addresses, in opposite orders.
    const auto other = database.Open();
    other->Begin({"socials/" + players[0].id, "socials/" + players[3].id});
    other->Run("SELECT 1", {}, [](const auto&) {});
    std::vector<std::pair<int, int>> requests;
    for (int i = 20; i < 220; ++i)
        for (const int player : i < 120 ? std::array{0, 3} : std::array{1, 2})
            requests.emplace_back(player, upload(player, i));
    other->Rollback();
    for (const auto& [player, request] : requests)
        EXPECT_TRUE(players[player].Await(request)) << servers[player / 2].Log();

    for (const int player : {0, 3}) players[player].Await(upload(player, 220));
    EXPECT_EQ(players[0].Read("cassettes_user/6_0/cassetteCount"), "40") << "each address should keep 20 uploads";
}

TEST_P(CloudOnTwoServers, DeleteNamesWithoutDeadlock) {
    TestBackend servers[]{TestBackend(database), TestBackend(database)};
    // All names belong to one account. Its players delete them one by one on the first server, while another player of
    // the account deletes them on the second one, in the opposite order.
    CloudPlayer other = servers[1].Connect("other");
    const SignInTo signIn{SignInTo::By::Token, TextIn(other.Ask(SignInTo{SignInTo::By::Nothing}), "token")};
    constexpr int count = 50;
    std::vector<CloudPlayer> players;
    for (int i = 0; i < count; ++i) {
        const std::string name = fmt::format("name{}", i);
        CloudPlayer& player = players.emplace_back(servers[0].Connect("secret of " + name));
        player.SignInAnonymously();
        player.Ask(ChangeAccount{ChangeAccount::How::Delete});
        CloudPlayer secondDevice = servers[1].Connect("secret of " + name);
        secondDevice.Ask(signIn);
        ASSERT_TRUE(secondDevice.TakeName(name));
    }

    const auto lock = database.Open();
    lock->Begin({"socials/" + players[0].id, "socials/" + other.id});
    lock->Run("SELECT 1", {}, [](const auto&) {});
    std::vector<std::pair<CloudPlayer*, int>> requests;
    for (int i = 0; i < count; ++i) {
        requests.emplace_back(&players[i], players[i].Send(ChangeAccount{ChangeAccount::How::Delete}));
        const std::string name = fmt::format("nicknames/name{}", count - 1 - i);
        requests.emplace_back(&other, other.Send(services::Database::Changes().Set(name, "null").request));
    }
    lock->Rollback();
    for (const auto& [player, request] : requests)
        EXPECT_NE(player->Await(request).failure, Failure::Unreachable) << servers[0].Log() << servers[1].Log();
}

TEST_P(CloudOnTwoServers, RenameRespectsOtherServersLock) {
    TestBackend server(database);
    CloudPlayer ben = server.Named("Ben");
    const auto otherServer = database.Open();
    otherServer->Begin({"nicknames/ben"});
    otherServer->Run("SELECT 1", {}, [](const auto&) {});
    // Taking another name also removes the old one. Without a lock for that, the two servers could deadlock.
    const std::string profile = fmt::format(R"({{"PhotonUserId":"{}","Nickname":"Benny"}})", ben.id);
    EXPECT_EQ(ben.Write("nicknames/benny", profile), Failure::TooOften);
    otherServer->Rollback();
    EXPECT_EQ(ben.Write("nicknames/benny", profile), Failure::None);
}

TEST_P(CloudOnTwoServers, RemovedPlayerCannotLeaveEntries) {
    TestBackend server(database);
    CloudPlayer cheater = server.Named("Cheater");
    const auto lock = database.Open();
    lock->Begin({"nicknames/cheater"});
    lock->Run("SELECT 1", {}, [](const auto&) {});
    std::jthread removal([&] { Operator(database.Open()).Remove("Cheater"); });
    const auto isWaiting = [&] {
        bool found = false;
        lock->Run("SELECT 1 FROM pg_locks WHERE NOT granted", {}, [&](const auto&) { found = true; });
        return found;
    };
    while (!isWaiting()) std::this_thread::yield();

    const auto entry =
        services::Database::Changes().Set("pvp/s1/Cheater", R"({"nickname":"Cheater","trophies":9})").request;
    const int request = cheater.Send(entry);
    std::this_thread::sleep_for(std::chrono::milliseconds(100)); // enough to store the entry, unless it has to wait
    lock->Rollback();
    removal.join();
    cheater.Await(request);
    EXPECT_TRUE(cheater.Ask(ReadLast{"pvp/s1", "trophies", 20}).found.empty());
}

TEST_P(CloudOnTwoServers, MailboxNeverWaitsForOtherServer) {
    TestBackend server(database);
    CloudPlayer anna = server.Connect("anna");
    const std::string own = "socials/" + anna.id;
    const auto otherServer = database.Open();
    otherServer->Begin({own});
    otherServer->Run("SELECT 1", {}, [](const auto&) {});
    EXPECT_TRUE(
        anna.Ask(Read{{{Place::Kind::Node, own + "/friendRequests"}, {Place::Kind::Node, own + "/incomingMessages"}}}));
}

TEST_P(CloudOnTwoServers, FullInboxDoesntGrow) {
    TestBackend server(database);
    CloudPlayer anna = server.Named("Anna"), ben = server.Named("Ben");
    Store store(database.Open());
    store.Transaction({"test"}, [&] {
        for (int i = 0; i < 200; ++i) store.Put(fmt::format("inbox/{}/{}", ben.id, i), {"{}"});
    });
    anna.Write("socials/" + ben.id + "/friendRequests/" + anna.id, "1");
    const auto otherServer = database.Open();
    otherServer->Begin({"socials/" + ben.id});
    otherServer->Run("SELECT 1", {}, [](const auto&) {});
    EXPECT_EQ(anna.Notify(ben.pushToken, "Anna wants to be your friend"), Failure::TooOften);
    otherServer->Rollback();
    EXPECT_EQ(store.CountBelow("inbox/" + ben.id), 200);
}
