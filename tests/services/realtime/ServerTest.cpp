#include "services/realtime/RoomClient.h"
#include "services/realtime/protocol/Messages.h"
#include "tests/services/realtime/RunningServer.h"

#include <csignal>
#include <gtest/gtest.h>
#include <thread>

using namespace services::realtime;
using State = RoomClient::State;

namespace {

class Server : public testing::Test {
protected:
    /// Plays both clients' frames in real time.
    [[nodiscard]] bool Eventually(const std::function<bool()>& test) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!test() && std::chrono::steady_clock::now() < end) {
            for (RoomClient* client : {&master, &guest}) client->Flush(), client->Dispatch();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return test();
    }

    void Meet() {
        master.Connect({server.address, "1", "one"});
        guest.Connect({server.address, "1", "two"});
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

TEST_F(Server, CarriesAMatchUntilItEndsAlsoWhenToldToStop) {
    Meet();
    EXPECT_EQ(guest.Region(), "eu");
    server.Signal(SIGTERM);
    const std::string large(60'000, 'x');
    std::vector<std::string> heard;
    guest.onPassed.Subscribe(this, [&](int, bool, std::string_view bytes) { heard.emplace_back(bytes); });
    for (const std::string& bytes : {large, std::string("last")}) master.Pass(Receivers::Others, true, false, bytes);
    master.Disconnect();

    ASSERT_TRUE(Eventually([&] { return guest.IsMaster() && guest.OtherPlayer()->isInactive; }));
    EXPECT_EQ(heard, (std::vector<std::string>{large, "last"}));
    EXPECT_FALSE(server.HasEnded());
    guest.LeaveRoom();
    EXPECT_TRUE(Eventually([&] { return server.HasEnded() && guest.GetState() == State::Disconnected; }));
}

TEST_F(Server, IsNotBelievedWithAnotherCertificate) {
    std::string address = server.address;
    address.back() = address.back() == '0' ? '1' : '0';
    master.Connect({address, "1", "one"});
    guest.Connect({address.substr(0, address.find('#')), "1", "two"}); // and nobody has signed it
    bool wasConnected = false;
    for (RoomClient* client : {&master, &guest}) client->onConnected.Subscribe(this, [&] { wasConnected = true; });
    EXPECT_TRUE(Eventually(
        [&] { return master.GetState() == State::Disconnected && guest.GetState() == State::Disconnected; }));
    EXPECT_FALSE(wasConnected);
}

TEST_F(Server, KeepsAGameThatStandsStillAndIsMissedWhenItFallsSilent) {
    Meet();
    std::this_thread::sleep_for(std::chrono::duration<double>(silenceSeconds + 0.5)); // a scene loads
    master.Dispatch();
    guest.Dispatch();
    ASSERT_TRUE(master.IsInRoom() && !master.OtherPlayer()->isInactive);
    EXPECT_NEAR(master.ServerTime(), guest.ServerTime(), 0.25);

    server.Signal(SIGSTOP);
    EXPECT_TRUE(Eventually([&] { return master.GetState() == State::Disconnected; }));
}
