#include "bench/server/Crowd.h"

#include <cstring>
#include <sys/resource.h>

using namespace services::realtime;
using namespace std::chrono_literals;
using SteadyClock = std::chrono::steady_clock;

static double MillisecondsSince(SteadyClock::time_point then) {
    return std::chrono::duration<double, std::milli>(SteadyClock::now() - then).count();
}

static double Quantile(std::vector<double> values, double share) {
    std::ranges::sort(values);
    return values.at(static_cast<std::size_t>(share * static_cast<double>(values.size() - 1)));
}

void AllowManyConnections() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

Crowd::Crowd(const std::string& serversAddress) : stage(serversAddress) { AllowManyConnections(); }

void Crowd::Add(const std::string& from, const auto& request) {
    const auto player = ScriptedPlayer::Connect(stage, from, "honest" + std::to_string(seats.size()));
    player->onMessage = [this, from](std::string_view message) {
        Unpack<Relayed>(message, [&](const Relayed& passed) {
            SteadyClock::time_point sent;
            std::memcpy(&sent, passed.bytes.data.data(), sizeof sent);
            delaysMs[from].push_back(MillisecondsSince(sent));
        });
        if (Is<Refused>(message)) throw std::runtime_error("An honest player was refused");
    };
    player->Send(request);
    while (!player->isInRoom && !player->isClosed) stage.io.run_one();
    Seat& seat = seats.emplace_back(player, request.kind == Kind::Create, asio::steady_timer(stage.io));
    seat.timer.expires_after(100us * (seats.size() * 37 % 1000)); // so that they don't all send at once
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
        latenessMs.push_back(MillisecondsSince(seat.timer.expiry()));
        const bool isUrgent = ++seat.ticks % 20 == 0;
        if (seat.isMaster || isUrgent) {
            std::string bytes(seat.isMaster ? 300 : 16, 'x');
            const auto now = SteadyClock::now();
            std::memcpy(bytes.data(), &now, sizeof now);
            seat.player->Send(Relay{Receivers::Others, seat.isMaster, false, {bytes}});
        }
        if (isUrgent) seat.player->Send(Urgent{});
        seat.timer.expires_at(seat.timer.expiry() + 100ms);
        Tick(seat);
    });
}

double Crowd::Delay(double share, const std::string& from) const {
    std::vector<double> chosen;
    for (const auto& [address, delays] : delaysMs)
        if (from.empty() || address == from) chosen.insert(chosen.end(), delays.begin(), delays.end());
    return Quantile(std::move(chosen), share);
}

double Crowd::Lateness(double share) const { return Quantile(latenessMs, share); }

void Crowd::ForgetDelays() {
    delaysMs.clear();
    latenessMs.clear();
}

int Crowd::Lost() const {
    return static_cast<int>(std::ranges::count_if(seats, [](const Seat& seat) { return !seat.player->isInRoom; }));
}
