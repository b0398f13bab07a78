/*
 * Plays one test on two devices, each in a process of its own made by fork. At the end of each
 * frame the processes swap packets and words over a socket pair, so they advance together. Without
 * a server, the game's connection is a Cable, which fills outgoing and reads incoming, while the
 * parent process simulates the network between the two. WaitForOther lines the two tests up, so
 * both sides must call it equally often and in matching order.
 */
#include "tests/multiplayer/Device.h"

#include "engine/platform/Folders.h"
#include "engine/scene/Loop.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/flow/SideDriver.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/multiplayer/lobby/FriendInvite.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/persistence/record/UserData.h"
#include "game/social/friends/screens/FriendMatches.h"
#include "services/realtime/RoomClient.h"
#include "services/realtime/protocol/Heartbeat.h"
#include "tests/multiplayer/MatchState.h"
#include "tests/support/NetworkProxy.h"
#include "tests/support/RunningServer.h"

#include <gtest/gtest.h>
#include <set>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>

using namespace services::realtime;
using Packet = SimulatedNetwork::Packet;

// ---------------------------------------------------------------- the network

class Device::Cable : public Connection {
public:
    Cable(Device& device, std::string hello) : device(device), main(Open()) { Send(std::move(hello)); }
    ~Cable() override {
        // Once ~Device has cleared current, the Device may no longer be used, so a Cable that is
        // destroyed later sends nothing.
        if (current == nullptr) return;
        Close(main);
        Close(spare);
    }

    void Send(std::string message) override { twin.Send(message); }
    void Flush() override {
        if (current == nullptr) return;
        // The ping goes out before the count, so that it shares the cost of this flush. Two
        // messages of 10 bytes on one connection, without a ping, cost 2 * (4 + 10) + 22 = 50
        // bytes.
        if (const auto ping = heartbeat.Beat(engine::Time::Real())) Send(*ping);
        device.bytesSent += recordSize * std::exchange(written, {}).size();
    }
    std::optional<std::string> Receive() override {
        // All packets are taken at once, but a call returns one message at most, so the rest wait
        // in unread. Packets of connections that this Cable no longer holds are dropped. In the
        // background messages stay in unread, while heartbeats are still heard.
        for (const Packet& packet : std::exchange(device.incoming, {})) {
            if (packet.connection != main && packet.connection != spare) continue;
            const Line line = packet.connection == main ? Line::Main : Line::Spare;
            if (packet.kind == Packet::Kind::Message)
                twin.Receive(line, packet.bytes, [this](auto each) { Take(each); });
            else if (line == Line::Main) failure = packet.bytes;
        }
        if (unread.empty() || device.isInBackground) return std::nullopt;
        std::string message = std::move(unread.front());
        unread.pop_front();
        return message;
    }
    std::optional<std::string> Failure() const override {
        return heartbeat.IsSilent(engine::Time::Real()) ? "silence" : failure;
    }
    int RoundTripMs() const override { return heartbeat.RoundTripMs(); }
    double ServerTime() const override { return heartbeat.ServerTime(engine::Time::Real()); }

private:
    // The Device counts the connections, so a late packet for an earlier Cable does not match the
    // numbers of this one. 0 stands for no connection.
    int Open() {
        device.outgoing.push_back({Packet::Kind::Open, ++device.connections});
        return device.connections;
    }
    void Close(int connection) {
        if (connection != 0) device.outgoing.push_back({Packet::Kind::Close, connection});
    }
    void Write(int connection, std::string_view bytes) {
        if (connection == 0) return;
        written.insert(connection);
        device.bytesSent += lengthSize + bytes.size();
        device.outgoing.push_back({Packet::Kind::Message, connection, std::string(bytes)});
    }
    void Take(std::string_view message) {
        if (Is<SpareLine>(message)) {
            // The request for a spare line is itself sent back as the first message on the new
            // connection. Any earlier spare is closed before its number is overwritten.
            Close(spare);
            Write(spare = Open(), message);
        } else if (!heartbeat.Hear(message, engine::Time::Real())) {
            unread.emplace_back(message);
        }
    }

    static constexpr std::size_t lengthSize = 4, recordSize = 22;
    Device& device;
    const int main;
    int spare = 0;
    std::set<int> written; ///< Connections that were written to since the last flush.
    TwinLine twin{[this](Line line, std::string_view bytes) { Write(line == Line::Main ? main : spare, bytes); }};
    Heartbeat heartbeat{engine::Time::Real()};
    std::deque<std::string> unread;
    std::optional<std::string> failure;
};

struct Device::Frame {
    SimulatedNetwork::Packets packets;
    std::vector<std::string> words;
    auto Fields() { return std::tie(packets, words); }
};

/// Exchanges this frame's data with the other process. The process that simulates the network reads first.
Device::Frame Device::Exchange(Frame own) {
    const auto write = [this](const Frame& frame) {
        Packer packer;
        packer.Write(frame);
        const std::size_t size = packer.bytes.size();
        packer.bytes.insert(0, reinterpret_cast<const char*>(&size), sizeof size);
        // Without MSG_NOSIGNAL, writing to a process that has ended would kill this one with
        // SIGPIPE.
        send(otherProcess, packer.bytes.data(), packer.bytes.size(), MSG_NOSIGNAL);
    };
    const auto read = [this] {
        std::size_t size = 0;
        if (recv(otherProcess, &size, sizeof size, MSG_WAITALL) != sizeof size) {
            if (!network) Die(); // the other process waits for this one to end
            // The network is told once, but later reads fail too and give empty frames, so this
            // process can play on alone.
            if (!std::exchange(isOtherGone, true)) network->Kill(1);
            return Frame();
        }
        std::string bytes(size, 0);
        recv(otherProcess, bytes.data(), size, MSG_WAITALL);
        return Unpacker(bytes).Next<Frame>();
    };
    if (!network) {
        write(own);
        return read();
    }
    Frame other = read();
    // Step changes the array in place: element 0 then holds what arrives here, element 1 what
    // arrives in the other process. Words bypass the network, so its conditions do not touch them.
    std::array packets{std::move(own.packets), std::move(other.packets)};
    network->Step(packets, engine::Time::Real());
    write({packets[1], own.words});
    return {packets[0], other.words};
}

void Device::EndOfFrame() {
    if (hands)
        hands->SetEnabled(TDCore::GameControl::Instance()->inGameNetworkState ==
                          TDCore::InGameNetworkState::ConnectedAndReady);
    const Frame frame = Exchange({std::exchange(outgoing, {}), std::exchange(said, {})});
    incoming.insert(incoming.end(), frame.packets.begin(), frame.packets.end());
    heard.insert(heard.end(), frame.words.begin(), frame.words.end());
    // A real server keeps real time, so the game must not run ahead of it: a frame at 2 s of game
    // time ends no sooner than 2 s after start.
    if (settings.overServer)
        std::this_thread::sleep_until(start + std::chrono::duration<double>(engine::Time::Real() - startTime));
}

double Device::Now() const {
    if (!settings.overServer) return engine::Time::Real();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void Device::SetOffline(bool isOffline) {
    outgoing.push_back({isOffline ? Packet::Kind::PullCable : Packet::Kind::PlugCable});
}

void Device::RestartService() { outgoing.push_back({Packet::Kind::RestartService}); }

void Device::PutInBackground(double seconds) {
    game.Pause(true);
    isInBackground = true;
    engine::Time::SetScale(0);
    // Frames must go on even now, because the other process waits in Exchange for each of them.
    game.Wait(seconds);
    engine::Time::SetScale(1);
    isInBackground = false;
    game.Pause(false);
}

// ---------------------------------------------------------------- two processes

Device::Device(const Settings& settings, bool isHost, int otherProcess, bool carriesNetwork)
    : isHost(isHost), game({.seed = isHost ? 1 : 2,
                            .frameSeconds = engine::Time::FixedStep(),
                            .dataFolder = isHost ? settings.hostsData : ""}),
      settings(settings), otherProcess(otherProcess) {
    if (carriesNetwork) network.emplace(settings.conditions);
    current = this;
    [[maybe_unused]] static const bool inStep = [] {
        engine::Loop::Add(engine::Loop::Phase::Save, [] {
            if (current != nullptr) current->EndOfFrame();
        });
        return true;
    }();
    if (!settings.overServer)
        RoomClient::Instance().open = [this](const std::string&, std::string hello) {
            return std::make_unique<Cable>(*this, std::move(hello));
        };
}

Device::~Device() {
    // Disconnect comes while current is still set, so that a closing Cable can use this Device.
    // The hook is then replaced because it captured this.
    RoomClient::Instance().Disconnect();
    RoomClient::Instance().open = &Connection::Open;
    current = nullptr;
}

void Device::PlayBoth(const Settings& settings, const std::function<void(Device&)>& test) {
    std::optional<RunningServer> server;
    if (settings.overServer) server.emplace();
    int sockets[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, sockets), 0);
    std::fflush(nullptr);
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    // With hostMayDie the child is the host, otherwise the guest. The parent has to last to the
    // end, as it carries the network and collects the child's result.
    const bool isChild = child == 0, isHost = isChild == settings.hostMayDie;
    // Each process drops the other's end. If it kept a copy, recv would not notice that the other
    // process has ended.
    close(sockets[isChild]);
    // Each process has a proxy of its own, because the child could hang if a thread was running during the fork.
    std::optional<NetworkProxy> proxy;
    if (server) setenv("KORVANE_SERVER", proxy.emplace(server->address, settings.conditions).address.c_str(), 1);

    SCOPED_TRACE(isHost ? "on the host" : "on the guest");
    try {
        Device device(settings, isHost, sockets[!isChild], !isChild);
        device.game.StartGame();
        UserData::Instance()->SetNickname(isHost ? "Hanna" : "Gustav");
        device.game.WaitUntil(&NbPhotonManager::IsReadyToCreateRoom, 10, "the connection");
        device.WaitForOther();
        test(device);
        // The child may still be playing and needs an answer in every frame, so the parent plays
        // on until the child has ended.
        if (!isChild) device.game.WaitUntil([&] { return device.isOtherGone; }, 600, "the other device's end");
    } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
    }
    // Closing comes before waitpid: a child still blocked in recv then gets the end of the stream
    // and exits, where otherwise both would wait forever.
    close(sockets[!isChild]);
    std::fflush(nullptr);
    if (isChild) _exit(testing::Test::HasFailure());
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0) << "the other device has failed";
    unsetenv("KORVANE_SERVER");
}

void Device::Die() {
    std::error_code leftBehind;
    // _exit runs no destructors, so the data folder is removed here, except for a host's folder
    // that was named in hostsData. The error code keeps a failed removal from throwing.
    if (!isHost || settings.hostsData.empty())
        std::filesystem::remove_all(engine::Folders::Data().parent_path(), leftBehind);
    std::fflush(nullptr);
    _exit(testing::Test::HasFailure());
}

std::string Device::WaitForOther(const std::string& word) {
    said.push_back(word);
    // At least one frame is played, since a word leaves only at the end of a frame. Each call
    // takes one word, even an empty one, and words that came early wait in heard for later calls.
    do {
        if (isOtherGone) throw std::runtime_error("The other device has ended");
        game.PlayFrames();
    } while (heard.empty());
    const std::string answer = heard.front();
    heard.pop_front();
    return answer;
}

// ---------------------------------------------------------------- a match

void Device::StartMatch(MatchType type, const std::vector<int>& cards) {
    for (int slot = 0; slot < std::ssize(cards); ++slot) {
        const PlayerInfoStatic& card = *Inventory::Instance()->GetPlayerInfoStatic(cards[slot]);
        card.SetIsLocked(false);
        Inventory::Instance()->PlaceInRoster(card, slot);
        for (const TDCore::LevelPerk* skill : TDCore::LevelPerk_DB::GetListForTower(card.id))
            TDCore::LevelPerk_DB::SelectPerk(*skill);
    }
    std::string invite;
    if (isHost) {
        FriendMatches::Create(type, [&](const FriendInvite& made) { invite = made.ToMessage(); });
        game.WaitUntil([&] { return !invite.empty(); }, 10, "the room");
    }
    invite = WaitForOther(invite);
    if (!isHost) FriendMatches::Accept(FriendInvite::FromMessage(invite).value(), [] {});
    WaitForBoards();
}

void Device::WaitForBoards() {
    game.WaitUntil([] { return TDCore::GameControl::IsReady() && !OverrideFader::IsRunning(); }, 20, "the boards");
    WaitForOther();
}

void Device::PlayByItself() {
    hands = &TDCore::SideDriver::Seat("RandomDriver", true, *TDCore::GameControl::Instance()->object);
}

void Device::PlayAndCompare(double seconds) {
    constexpr double secondsBetween = 5;
    for (; seconds > 0 && !TDCore::GameControl::IsGameOver(); seconds -= secondsBetween) {
        game.Wait(secondsBetween);
        ExpectEqualMatches();
        // Only the host compares, so the guest learns of a mismatch from this word, and both leave
        // in the same round instead of one waiting for the other. With seconds = 12, matches are
        // compared after 5, 10 and 15 s.
        if (WaitForOther(testing::Test::HasFailure() ? "stop" : "") == "stop" || testing::Test::HasFailure()) return;
    }
}

void Device::ExpectEqualMatches() {
    const NetworkConditions& conditions = settings.conditions;
    WaitForOther();
    engine::Time::SetScale(0);
    // Game time stands still while messages under way arrive, so that both sides describe the same
    // moment. With a delay of 0.1 and a jitter of 0.05, and no late packets, this takes 0.3 + 2 *
    // 0.15 = 0.6 s, or 1.6 s over a server.
    game.Wait(conditions.lateShare > 0
                  ? 2
                  : 0.3 + 2 * (conditions.delay + conditions.jitter) + (settings.overServer ? 1 : 0));
    const std::string own = MatchState::Describe();
    const std::string others = WaitForOther(own);
    if (isHost) {
        EXPECT_EQ(own, others) << "after " << TDCore::GameControl::Instance()->totalGameTime << " s";
    }
    engine::Time::SetScale(1);
}
