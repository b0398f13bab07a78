#include "bench/server/Crowd.h"

#include <cstring>
#include <sys/resource.h>

using namespace services::realtime;
using namespace std::chrono_literals;
using SteadyClock = std::chrono::steady_clock;

Crowd::Crowd(const std::string& serversAddress) : stage(serversAddress) {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

void Crowd::Add(const std::string& from, const auto& request) {
    const auto player = ScriptedPlayer::Connect(stage, from, "honest" + std::to_string(seats.size()));
    player->onMessage = [this](std::string_view message) {
        Unpack<Passed>(message, [&](const Passed& passed) {
            SteadyClock::time_point sent;
            std::memcpy(&sent, passed.bytes.data.data(), sizeof sent);
            delaysMs.push_back(std::chrono::duration<double, std::milli>(SteadyClock::now() - sent).count());
        });
        if (Is<Refused>(message)) throw std::runtime_error("An honest player was refused");
    };
    player->Say(request);
    while (!player->isInRoom && !player->isClosed) stage.io.run_one();
    Seat& seat = seats.emplace_back(player, request.kind == Kind::Create, asio::steady_timer(stage.io));
    seat.timer.expires_after(100us * (seats.size() * 37 % 1000)); // not all at once
    Tick(seat);
}

void Crowd::AddMatch(const std::string& from) {
    const std::string room = std::to_string(seats.size());
    Add(from, Create{.name = room});
    Add(from, Join{.name = room});
}

void Crowd::Tick(Seat& seat) {
    seat.timer.async_wait([this, &seat](asio::error_code error) {
        if (error) return;
        const bool isInAHurry = ++seat.ticks % 20 == 0;
        if (seat.isMaster || isInAHurry) {
            std::string bytes(seat.isMaster ? 300 : 16, 'x');
            const auto now = SteadyClock::now();
            std::memcpy(bytes.data(), &now, sizeof now);
            seat.player->Say(Pass{Receivers::Others, seat.isMaster, false, {bytes}});
        }
        if (isInAHurry) seat.player->Say(Hurry{});
        seat.timer.expires_at(seat.timer.expiry() + 100ms);
        Tick(seat);
    });
}

double Crowd::Delay(double share) {
    std::ranges::sort(delaysMs);
    return delaysMs.at(static_cast<std::size_t>(share * static_cast<double>(delaysMs.size() - 1)));
}

int Crowd::Lost() const {
    return static_cast<int>(std::ranges::count_if(seats, [](const Seat& seat) { return !seat.player->isInRoom; }));
}
