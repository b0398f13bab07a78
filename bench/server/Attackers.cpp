#include "bench/server/Attackers.h"

#include "bench/server/CloudScript.h"
#include "services/backend/tree/JsonText.h"
#include "services/database/Database.h"

#include <asio/write.hpp>
#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

using namespace services::realtime;
using namespace std::chrono_literals;

namespace {

std::string LoopbackAddress(int network, int number) { return fmt::format("127.0.{}.{}", network, 1 + number); }

/// Returns the first message of a handshake. Attackers can send it repeatedly at no cost, but the server has to
/// calculate a signature each time.
std::string RecordedClientHello(asio::ssl::context& tls) {
    const std::unique_ptr<SSL, decltype(&SSL_free)> ssl(SSL_new(tls.native_handle()), &SSL_free);
    SSL_set_bio(ssl.get(), BIO_new(BIO_s_mem()), BIO_new(BIO_s_mem()));
    SSL_connect(ssl.get());
    char* bytes = nullptr;
    const long size = BIO_get_mem_data(SSL_get_wbio(ssl.get()), &bytes);
    return {bytes, static_cast<std::size_t>(size)};
}

} // namespace

std::vector<Attackers::Attack> Attackers::Attacks() {
    return {{"Search", &Attackers::Search},
            {"Chatter", &Attackers::Chatter},
            {"Rejoin", &Attackers::Rejoin},
            {"Abandon", &Attackers::Abandon},
            {"GuessCodes", &Attackers::GuessCodes},
            {"EnterWithoutDeck", &Attackers::EnterWithoutDeck},
            {"Idle", &Attackers::Idle},
            {"OpenTls", &Attackers::OpenTls},
            {"TalkNonsense", &Attackers::TalkNonsense},
            {"FloodCloud", &Attackers::FloodCloud},
            {"TakeNames", &Attackers::TakeNames},
            {"FillShelves", &Attackers::FillShelves},
            {"FillStorage", &Attackers::FillStorage}};
}

Attackers::Attackers(const std::string& serversAddress, const Attack& attack) : stage(serversAddress) {
    thread = std::jthread([this, attack] {
        setpriority(PRIO_PROCESS, gettid(), 10); // real attackers use their own processors, not the server's
        (this->*attack.begin)();
        stage.io.restart();
        stage.io.run();
    });
}

Attackers::Outcome Attackers::Stop() {
    stage.io.stop();
    if (thread.joinable()) thread.join();
    Outcome ended = outcome;
    for (const Player& victim : victims) ended.victimsLost += victim->isInRoom ? 0 : 1;
    return ended;
}

void Attackers::Every(Duration pause, std::function<void()> action) {
    struct Repeat {
        asio::steady_timer& timer;
        Duration pause;
        std::function<void()> action;
        void operator()(asio::error_code) {
            action();
            timer.expires_at(std::max(timer.expiry() + pause, std::chrono::steady_clock::now()));
            timer.async_wait(std::move(*this));
        }
    };
    // Start one after another: a thread that opens thousands of connections at once would miss its own pings.
    asio::steady_timer& timer = timers.emplace_back(stage.io, 1ms * timers.size());
    timer.async_wait(Repeat{timer, pause, std::move(action)});
}

void Attackers::Run(const std::string& from, Duration pause, Script script) {
    const std::string secret = "stranger" + std::to_string(++lastNumber);
    Every(pause, [this, from, secret, script, player = Player(), step = 0]() mutable {
        if (!player || player->isClosed) {
            player = ScriptedPlayer::Connect(stage, from, secret);
            step = 0;
        } else if (player->isWelcome) {
            script(*player, step++);
        }
    });
}

Attackers::Player Attackers::AddVictim(const std::string& name) {
    const Player victim = ScriptedPlayer::Connect(stage, LoopbackAddress(8, static_cast<int>(victims.size())), name);
    victim->Send(Create{.name = name});
    while (!victim->isInRoom && !victim->isClosed) stage.io.run_one();
    return victims.emplace_back(victim);
}

void Attackers::RunInCloud(const std::string& from, Duration pause, CloudAction action) {
    Every(pause, [=, this, cloud = std::shared_ptr<CloudScript>()]() mutable {
        if (!cloud || cloud->isClosed) cloud = std::make_shared<CloudScript>(stage, from);
        const std::string secret = "stranger" + std::to_string(++lastNumber);
        cloud->Ask(services::backend::Introduce{secret});
        action(*cloud, UserIdOf(secret));
    });
}

// ---------------------------------------------------------------- the attacks

/// Each of 600 connections opens a room with long properties, and sends 50 searches a second. Half of the connections
/// use ten other addresses.
void Attackers::Search() {
    for (int i = 0; i < 600; ++i) {
        Run(i % 2 == 0 ? sharedAddress : LoopbackAddress(2, i / 2 % 10), 1s, [this](ScriptedPlayer& player, int step) {
            if (step == 0) player.Send(Create{.properties = {{"C0", std::string(450, 'x')}}, .listedKeys = {"C0"}});
            for (int search = 0; search < 50; ++search) player.Send(List{.filter = search % 2 == 0 ? "" : "C0 >= 1"});
            outcome.actions["searches"] += 50;
        });
    }
}

/// Each of 400 connections sends 800 tiny messages a second. Half of the connections join rooms of two, like matches.
void Attackers::Chatter() {
    for (int i = 0; i < 400; ++i) {
        Run(i % 4 == 0 ? sharedAddress : LoopbackAddress(3, i % 4), 250ms, [this, i](ScriptedPlayer& player, int) {
            if (i < 100 && !player.isInRoom) return player.Send(Create{.lobby = "Chatter"});
            if (i < 200 && !player.isInRoom) return player.Send(JoinRandom{.lobby = "Chatter"});
            for (int message = 0; message < 200; ++message) player.Send(Relay{});
            outcome.actions["messages"] += 200;
        });
    }
}

/// Guests ask to rejoin 40 times a second. Whenever one enters, its master sends 20 kB.
void Attackers::Rejoin() {
    for (int i = 0; i < 10; ++i) {
        const std::string room = "Rejoin" + std::to_string(i);
        const Player master = AddVictim(room);
        master->onMessage = [this, master = master.get()](std::string_view message) {
            if (!Is<PlayerEntered>(message)) return;
            master->Send(Relay{Receivers::Others, true, false, {std::string(20'000, 'x')}});
            ++outcome.actions["rejoins"];
        };
        Run(LoopbackAddress(4, i), 25ms, [room, hasSeat = false](ScriptedPlayer& guest, int) mutable {
            guest.Send(Join{.name = room, .rejoin = std::exchange(hasSeat, true)});
        });
    }
}

/// Pairs of players fill a room and drop their connections, so that the server keeps the room. An honest pair also
/// loses its connections every few seconds, and must find its room again.
void Attackers::Abandon() {
    const Introduction large{"", {{"a", std::string(4000, 'x')}}};
    for (int i = 0; i < 20; ++i) {
        const std::string lobby = "Abandon" + std::to_string(i);
        for (const bool isHost : {true, false}) {
            Run(LoopbackAddress(5, i), 25ms, [=, this](ScriptedPlayer& player, int step) {
                if (isHost && step == 0) player.Send(Create{.player = large, .lobby = lobby});
                if (!isHost && !player.isInRoom) player.Send(JoinRandom{.player = large, .lobby = lobby});
                player.onMessage = [this, isHost, &player](std::string_view message) {
                    if (isHost ? !Is<PlayerEntered>(message) : !Is<Joined>(message)) return;
                    outcome.actions["rooms abandoned"] += isHost ? 1 : 0;
                    player.Close();
                };
            });
        }
    }

    const auto enter = [this](const std::string& secret, const auto& request) {
        const Player player = ScriptedPlayer::Connect(stage, LoopbackAddress(7, 0), secret);
        player->onMessage = [this](std::string_view message) { outcome.victimsLost += Is<Refused>(message) ? 1 : 0; };
        player->Send(request);
        return player;
    };
    std::vector<Player> pair{enter("one", Create{.name = "Outage"})};
    while (!pair[0]->isInRoom && !pair[0]->isClosed) stage.io.run_one();
    pair.push_back(enter("other", Join{.name = "Outage"}));
    while (!pair[1]->isInRoom && !pair[1]->isClosed) stage.io.run_one();
    Every(4s, [this, enter, pair]() mutable {
        for (const Player& player : pair) {
            outcome.victimsLost += player->isInRoom ? 0 : 1;
            player->Close();
        }
        const Join back{.name = "Outage", .rejoin = true};
        pair = pair.empty() ? std::vector{enter("one", back), enter("other", back)} : std::vector<Player>();
    });
}

/// Tries 500 codes a second from one address, by joining rooms and by searching for them.
void Attackers::GuessCodes() {
    for (int i = 0; i < 50; ++i) {
        Run(sharedAddress, 100ms, [this](ScriptedPlayer& player, int step) {
            player.onMessage = [this](std::string_view message) {
                bool isAnswered = Is<RoomList>(message);
                Unpack<Refused>(message,
                                [&](const Refused& no) { isAnswered = no.code != RefusalCode::TooManyRequests; });
                outcome.actions["codes learnt"] += isAnswered ? 1 : 0;
            };
            const std::string code = "Code" + std::to_string(++lastNumber);
            if (step % 2 == 0) player.Send(Join{.name = code});
            else player.Send(List{"", "customRoomName = '" + code + "'"});
        });
    }
}

/// Guests join without a deck. Their hosts reject them, as the game does, and continue to wait.
void Attackers::EnterWithoutDeck() {
    for (int i = 0; i < 10; ++i) {
        const std::string room = "Waiting" + std::to_string(i);
        const Player host = AddVictim(room);
        host->onMessage = [this, host = host.get()](std::string_view message) {
            Unpack<PlayerEntered>(message, [&](const PlayerEntered& entered) {
                host->Send(RejectGuest{entered.player.actor});
                ++outcome.actions["turned away"];
            });
        };
        Run(LoopbackAddress(6, i), 100ms, [room](ScriptedPlayer& guest, int) { guest.Send(Join{.name = room}); });
    }
}

/// Opens more connections than an address may have, from each of six addresses.
void Attackers::Idle() {
    for (int i = 0; i < 6 * 1100; ++i) Run(LoopbackAddress(10, i / 1100), 10s, [](ScriptedPlayer&, int) {});
}

/// Begins 2,000 handshakes a second from one address, and drops each one when the server has done its part.
void Attackers::OpenTls() {
    Every(10ms, [this, hello = RecordedClientHello(stage.tls)] {
        for (int i = 0; i < 20; ++i) {
            const auto socket = std::make_shared<asio::ip::tcp::socket>(stage.SocketAt(LoopbackAddress(11, 0)));
            asio::error_code ignored;
            socket->connect(stage.server, ignored);
            asio::write(*socket, asio::buffer(hello), ignored);
            static char unread;
            socket->async_read_some(asio::buffer(&unread, 1), [this, socket](asio::error_code error, std::size_t) {
                outcome.actions["handshakes answered"] += error ? 0 : 1;
            });
            ++outcome.actions["openings"];
        }
    });
}

/// Sends messages that make no sense, to fill the log.
void Attackers::TalkNonsense() {
    for (int i = 0; i < 10; ++i) {
        Run(LoopbackAddress(12, i), 100ms, [this](ScriptedPlayer& player, int) {
            player.Send(Welcome{});
            ++outcome.actions["nonsense"];
        });
    }
}

/// Each of 200 connections sends 280 requests a second: writes, reads of a large file, reports and passwords. Half of
/// the connections use ten other addresses. Whenever one is cut off, it continues as a new player.
void Attackers::FloodCloud() {
    namespace cloud = services::backend;
    for (int i = 0; i < 200; ++i) {
        const std::string from = i % 2 == 0 ? sharedAddress : LoopbackAddress(7, i / 2 % 10);
        Every(100ms, [this, from, script = std::shared_ptr<CloudScript>(), id = std::string()]() mutable {
            const auto count = [this](const cloud::Reply& reply) {
                ++outcome.actions[reply ? "cloud served" : "cloud refused"];
            };
            const auto write = [&](cloud::Change change) { script->Ask(cloud::Write{{std::move(change)}}, count); };
            const std::string large = "recordings/PvP/large";
            if (!script || script->isClosed) {
                const std::string secret = "stranger" + std::to_string(++lastNumber);
                id = UserIdOf(secret);
                script = std::make_shared<CloudScript>(stage, from);
                script->Ask(cloud::Introduce{secret});
                write({cloud::Change::Kind::PutFile, large, std::string(100'000, 'x')});
            }
            for (int each = 0; each < 7; ++each) {
                const std::string number = std::to_string(++lastNumber);
                write({cloud::Change::Kind::SetNode, "socials/" + number + "/friendRequests/" + id, "1"});
                script->Ask(cloud::Read{{{cloud::Place::Kind::File, large}}}, count);
                script->Ask(cloud::Call{"/api/alert", number}, count);
                script->Ask(cloud::LogIn{number + "@example.org", "a wrong guess"}, count);
            }
        });
    }
}

/// Takes 500 names a second from one address, each for a different player.
void Attackers::TakeNames() {
    using services::Database;
    for (int i = 0; i < 50; ++i) {
        RunInCloud(LoopbackAddress(13, 0), 100ms, [this](CloudScript& cloud, const std::string& ownId) {
            const std::string name = "taken" + std::to_string(lastNumber);
            const auto profile = fmt::format(R"({{"Nickname":"{}","PhotonUserId":"{}"}})", name, ownId);
            cloud.Ask(Database::Changes().Set("nicknames/" + name, profile).request,
                      [this](const auto& reply) { outcome.actions["names taken"] += reply ? 1 : 0; });
        });
    }
}

/// Uploads 200 recordings a second to a shelf that must still show an honest player's recording, and at most one more.
void Attackers::FillShelves() {
    using services::Database;
    const std::string band = "/1/metadata/PvP/b", uploads = "cassettes_user" + band + '/', shelf = "cassettes" + band;
    const auto recording = [uploads](const std::string& name) {
        return Database::Changes().Set(uploads + name, R"({"arena":0})").Upload("recordings/PvP/" + name, "tape");
    };
    const auto honest = std::make_shared<CloudScript>(stage, LoopbackAddress(14, 1));
    honest->Ask(services::backend::Introduce{"honest"});
    honest->Ask(recording("honest").request);
    for (int i = 0; i < 20; ++i) {
        RunInCloud(LoopbackAddress(14, 0), 100ms, [this, recording](CloudScript& cloud, const std::string&) {
            cloud.Ask(recording("theirs" + std::to_string(lastNumber)).request,
                      [this](const auto& reply) { outcome.actions["recordings handed in"] += reply ? 1 : 0; });
        });
    }
    Every(1s, [this, honest, shelf] {
        honest->Ask(services::backend::Read{{{services::backend::Place::Kind::Node, shelf}}},
                    [this](const auto& reply) {
                        const auto shown = services::backend::json::Members(reply ? reply.found.at(0).value : "");
                        const bool isFair = !shown.empty() && shown.front().name == "honest" && shown.size() <= 2;
                        outcome.victimsLost += isFair ? 0 : 1;
                    });
    });
}

/// Stores as much as one address may, and then continues to try. Every other second, a new player from the same address
/// sends a friend request, which must succeed.
void Attackers::FillStorage() {
    using services::Database;
    const std::string from = LoopbackAddress(15, 0);
    for (int i = 0; i < 20; ++i) {
        const auto isFull = std::make_shared<bool>(false);
        RunInCloud(from, 500ms, [this, isFull](CloudScript& cloud, const std::string&) {
            const std::string file = "recordings/PvP/stored" + std::to_string(lastNumber);
            const int size = *isFull ? 10'000 : 1'000'000;
            cloud.Ask(Database::Changes().Upload(file, std::string(size, 'x')).request, [=, this](const auto& reply) {
                outcome.actions["kB stored"] += reply ? size / 1000 : 0;
                if (!reply) *isFull = true;
            });
        });
    }
    Every(2s, [this, from, newcomer = std::shared_ptr<CloudScript>(), isIn = std::make_shared<bool>(true)]() mutable {
        outcome.victimsLost += *isIn ? 0 : 1;
        *isIn = false;
        newcomer = std::make_shared<CloudScript>(stage, from);
        const std::string secret = "newcomer" + std::to_string(++lastNumber);
        newcomer->Ask(services::backend::Introduce{secret});
        newcomer->Ask(Database::Changes().Set("socials/1/friendRequests/" + UserIdOf(secret), "1").request,
                      [this, isIn](const auto& reply) {
                          *isIn = bool(reply);
                          outcome.actions["newcomers"] += reply ? 1 : 0;
                      });
    });
}
