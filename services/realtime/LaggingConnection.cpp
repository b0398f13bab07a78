/*
 * Delays another connection's messages in one queue per direction. `Hold` gives each a due time,
 * but nothing moves until `Flush` or `Receive` is called.
 */
#include "services/realtime/LaggingConnection.h"

#include "engine/core/Time.h"

namespace services::realtime {

LaggingConnection::~LaggingConnection() {
    // Send the delayed messages now: one of them may be the one that leaves the room.
    for (Held& held : leaving) inner->Send(std::move(held.message));
    if (!leaving.empty()) inner->Flush();
}

void LaggingConnection::Hold(std::deque<Held>& queue, std::string message) {
    const double late = lag->delay + lag->jitter * std::uniform_real_distribution()(chance);
    queue.push_back({engine::Clock::SteadySeconds() + late, std::move(message)});
}

std::optional<std::string> LaggingConnection::TakeDue(std::deque<Held>& queue) {
    // Only the front is checked, which keeps the order: if messages are due at 1.3 and 1.1, both
    // wait until 1.3.
    if (queue.empty() || queue.front().due > engine::Clock::SteadySeconds()) return std::nullopt;
    std::string message = std::move(queue.front().message);
    queue.pop_front();
    return message;
}

void LaggingConnection::Flush() {
    while (auto message = TakeDue(leaving)) inner->Send(std::move(*message));
    inner->Flush();
}

std::optional<std::string> LaggingConnection::Receive() {
    while (auto message = inner->Receive()) Hold(coming, std::move(*message));
    return TakeDue(coming);
}

int LaggingConnection::RoundTripMs() const {
    // Jitter averages half its value per direction, so once in total: delay 0.25 and jitter 0.5
    // add 1000 ms.
    return inner->RoundTripMs() + static_cast<int>((2 * lag->delay + lag->jitter) * 1000);
}

} // namespace services::realtime
