/*
 * Plays a running server against two room clients in real time. The clients are pumped by the test
 * itself, mostly inside Eventually, which flushes and dispatches both until a condition holds.
 * Several tests first Meet in room ABCD, then disturb the server, the lines or a client and wait
 * for the visible effect. Proxies and a bare TLS connection produce stalls and a deaf peer that
 * RoomClient wouldn't.
 */
#include "services/realtime/RoomClient.h"
#include "services/realtime/protocol/Messages.h"
#include "tests/support/NetworkProxy.h"
#include "tests/support/RunningServer.h"

#include <csignal>
#include <gtest/gtest.h>
#include <openssl/ssl.h>
#include <thread>

using namespace services::realtime;
using State = RoomClient::State;

namespace {

class Server : public testing::Test {
protected:
    /// Runs both clients in real time until `test` returns true. Returns whether it did so within 20 seconds.
    [[nodiscard]] bool Eventually(const std::function<bool()>& test) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        // The condition is evaluated again after the loop, so a `test` with side effects, such as
        // spareLinesStand below, runs at least twice even if it succeeds at once.
        while (!test() && std::chrono::steady_clock::now() < end) {
            for (RoomClient* client : {&master, &guest}) client->Flush(), client->Dispatch();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return test();
    }

    void Meet() { Meet(server.address, server.address); }
    // Each step waits for the one before, since the guest can join by name only once the room
    // exists. Separate addresses let each client go through its own proxy.
    void Meet(const std::string& mastersAddress, const std::string& guestsAddress) {
        master.Connect({mastersAddress, "1", "one"});
        guest.Connect({guestsAddress, "1", "two"});
        ASSERT_TRUE(Eventually([&] { return master.IsConnectedAndReady() && guest.IsConnectedAndReady(); }));
        master.CreateRoom("", "ABCD", {}, {}, {});
        ASSERT_TRUE(Eventually([&] { return master.IsInRoom(); }));
        guest.JoinRoom("ABCD");
        ASSERT_TRUE(Eventually([&] { return master.OtherPlayer() && guest.OtherPlayer(); }));
    }

    RunningServer server;
    RoomClient master, guest;
};

} // namespace

TEST_F(Server, CarriesMatchToEndWhenToldToStop) {
    Meet();
    EXPECT_EQ(guest.Region(), "eu");
    for (int i = 0; i < 2; ++i) server.Signal(SIGHUP); // as closing a terminal can do
    const std::string large(60'000, 'x');
    std::vector<std::string> heard;
    guest.onRelayed.Subscribe(this, [&](int, bool, std::string_view bytes) { heard.emplace_back(bytes); });
    // Nothing pumps the master between these calls and Disconnect, so messages still queued must
    // survive the closing. The large one goes first to show that order holds too.
    for (const std::string& bytes : {large, std::string("last")}) master.Relay(Receivers::Others, true, false, bytes);
    master.Disconnect();

    // The relayed messages must arrive before the news that the master has left, so `heard` is
    // compared without another wait. Despite the signals, the server ends only after the guest
    // leaves too.
    ASSERT_TRUE(Eventually([&] { return guest.IsMaster() && guest.OtherPlayer()->isInactive; }));
    EXPECT_EQ(heard, (std::vector<std::string>{large, "last"}));
    EXPECT_FALSE(server.HasEnded());
    guest.SetRoomOptions({.isOpen = false}); // the guest has won
    guest.LeaveRoom();
    EXPECT_TRUE(Eventually([&] { return server.HasEnded() && guest.GetState() == State::Disconnected; }));
}

TEST_F(Server, UrgentMessagesPassStalledLines) {
    NetworkProxy mastersCable(server.address, {}), guestsCable(server.address, {});
    Meet(mastersCable.address, guestsCable.address);
    std::string byMaster, byGuest;
    master.onRelayed.Subscribe(this, [&](int, bool, std::string_view bytes) { byMaster += bytes; });
    guest.onRelayed.Subscribe(this, [&](int, bool, std::string_view bytes) { byGuest += bytes; });
    // The server repeats messages over a spare line only if it has accepted the line's token. So if many bytes arrive
    // on both spare lines, both are open.
    const auto spareLinesStand = [&] {
        for (RoomClient* client : {&master, &guest})
            client->SetOwnProperties({{"a", std::string(200, 'x')}}), client->SendUrgently(), client->Flush();
        std::this_thread::sleep_for(std::chrono::milliseconds(50)); // or the clients would flood the server
        return mastersCable.BytesToGame(1) > 4000 && guestsCable.BytesToGame(1) > 4000;
    };
    ASSERT_TRUE(Eventually(spareLinesStand));
    // Index 0 is the main line and 1 the spare one, which alone still works from here on.
    mastersCable.Stall(0);
    guestsCable.Stall(0);

    // This is only flushed, so it stays behind on the stalled main line until the urgent "tower"
    // brings it along. The guest must then hear both in order, not "tower" alone.
    master.Relay(Receivers::Others, true, false, "state, ");
    master.Flush();
    guest.Relay(Receivers::Master, false, false, "buy");
    guest.SendUrgently();
    ASSERT_TRUE(Eventually([&] { return byMaster == "buy"; }));
    master.Relay(Receivers::Others, true, false, "tower");
    master.SendUrgently();
    EXPECT_TRUE(Eventually([&] { return byGuest == "state, tower"; })) << byGuest;
}

TEST_F(Server, IsRejectedWithWrongCertificate) {
    std::string address = server.address;
    address.back() = address.back() == '0' ? '1' : '0';
    master.Connect({address, "1", "one"});
    // Without a fingerprint, a self-signed certificate isn't trusted.
    guest.Connect({address.substr(0, address.find('#')), "1", "two"});
    bool wasConnected = false;
    // The final Disconnected state alone wouldn't show whether a client had been let in for a
    // moment.
    for (RoomClient* client : {&master, &guest}) client->onConnected.Subscribe(this, [&] { wasConnected = true; });
    EXPECT_TRUE(Eventually(
        [&] { return master.GetState() == State::Disconnected && guest.GetState() == State::Disconnected; }));
    EXPECT_FALSE(wasConnected);
}

TEST_F(Server, WrongOneDiffersFromUnreachableOne) {
    const std::string place = server.address.substr(0, server.address.find('#'));
    std::string capitals = server.address;
    for (char& letter : capitals) letter = static_cast<char>(std::toupper(letter));
    std::string outcome;
    master.onConnected.Subscribe(this, [&] { outcome = "connected"; });
    master.onDisconnected.Subscribe(
        this, [&](const std::string& cause) { outcome = cause == Connection::wrongServer ? "wrong" : "not reached"; });
    // The successful case comes last, so no Connect starts while an earlier connection still
    // stands. The capitals show that the case of the fingerprint's letters doesn't matter.
    const std::pair<std::string, const char*> cases[] = {
        {place + "#00", "wrong"}, {place, "wrong"}, {"127.0.0.1:1#00", "not reached"}, {capitals, "connected"}};
    for (const auto& [address, expected] : cases) {
        outcome.clear();
        master.Connect({address, "1", "one"});
        ASSERT_TRUE(Eventually([&] { return !outcome.empty(); }));
        EXPECT_EQ(outcome, expected) << address;
    }
}

TEST_F(Server, FrozenGameStaysConnected) {
    Meet();
    const double before = master.ServerTime();
    // Neither client is pumped during this sleep, so staying connected can't depend on the game's
    // thread.
    std::this_thread::sleep_for(std::chrono::duration<double>(silenceSeconds + 0.5)); // as while a scene loads
    master.Dispatch();
    guest.Dispatch();
    ASSERT_TRUE(master.IsInRoom() && !master.OtherPlayer()->isInactive);
    EXPECT_NEAR(master.ServerTime(), guest.ServerTime(), 0.25);
    EXPECT_GT(master.ServerTime(), before + silenceSeconds);

    // A stopped process keeps its sockets open, so the client gets no closing notice and must
    // judge by the silence.
    server.Signal(SIGSTOP);
    EXPECT_TRUE(Eventually([&] { return master.GetState() == State::Disconnected; }));
}

TEST_F(Server, ClientThatNeverReadsIsCutOff) {
    // Writing to a line that the server has closed would raise SIGPIPE, which by default ends the
    // test process.
    std::signal(SIGPIPE, SIG_IGN);
    master.Connect({server.address, "1", "one"});
    ASSERT_TRUE(Eventually([&] { return master.IsConnectedAndReady(); }));
    master.CreateRoom("", "ABCD", {}, {}, {});
    ASSERT_TRUE(Eventually([&] { return master.IsInRoom(); }));

    const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> tls(SSL_CTX_new(TLS_client_method()), &SSL_CTX_free);
    const std::unique_ptr<BIO, decltype(&BIO_free_all)> deaf(BIO_new_ssl_connect(tls.get()), &BIO_free_all);
    BIO_set_conn_hostname(deaf.get(), server.address.substr(0, server.address.find('#')).c_str());
    const auto say = [&](const auto& message) {
        std::string bytes = Pack(message);
        // Each message follows its length in four bytes, highest first. The upper two are fixed at
        // zero, which suits sizes below 65,536: 300 bytes give 0, 0, 1, 44.
        bytes.insert(0, {0, 0, static_cast<char>(bytes.size() >> 8), static_cast<char>(bytes.size())});
        BIO_write(deaf.get(), bytes.data(), static_cast<int>(bytes.size()));
    };
    say(Hello{protocolVersion, "1", UserIdOf("deaf"), "deaf"});
    say(Join{.name = "ABCD"});
    ASSERT_TRUE(Eventually([&] { return master.OtherPlayer() != nullptr; }));

    int echoes = 0;
    master.onRelayed.Subscribe(this, [&](int, bool, std::string_view) { ++echoes; });
    const std::string large(50'000, 'x');
    for (int sent = 1; sent <= 30 && !master.OtherPlayer()->isInactive; ++sent) {
        say(Ping{}); // the client is neither silent nor flooding
        // Receivers::All includes the sender, so each echo shows that the server still serves the
        // master while data for the deaf client piles up.
        master.Relay(Receivers::All, true, false, large);
        ASSERT_TRUE(Eventually([&] { return echoes == sent; }));
        // The first eight go at full speed. The pauses after the other 22 give the server up to
        // 7.7 seconds to cut the client off.
        if (sent > 8) std::this_thread::sleep_for(std::chrono::milliseconds(350));
    }
    EXPECT_TRUE(master.OtherPlayer()->isInactive);
}
