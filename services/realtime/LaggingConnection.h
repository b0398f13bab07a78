#pragma once

#include "services/realtime/Connection.h"

#include <deque>
#include <random>

namespace services::realtime {

/// Each message is delayed by `delay` seconds in each direction, plus up to `jitter` seconds at random.
struct Lag {
    double delay = 0, jitter = 0;
};

/// Makes another connection behave like one over a bad network, for testers. Messages keep their order.
class LaggingConnection final : public Connection {
public:
    /// The lag may change while the connection is open.
    LaggingConnection(std::unique_ptr<Connection> inner, std::shared_ptr<const Lag> lag)
        : inner(std::move(inner)), lag(std::move(lag)) {}
    ~LaggingConnection() override;

    void Send(std::string message) override { Hold(leaving, std::move(message)); }
    void Flush() override;
    std::optional<std::string> Receive() override;
    std::optional<std::string> Failure() const override { return coming.empty() ? inner->Failure() : std::nullopt; }
    int RoundTripMs() const override;
    double ServerTime() const override { return inner->ServerTime(); }

private:
    struct Held {
        double due;
        std::string message;
    };
    void Hold(std::deque<Held>& queue, std::string message);
    static std::optional<std::string> TakeDue(std::deque<Held>& queue);

    std::unique_ptr<Connection> inner;
    std::shared_ptr<const Lag> lag;
    std::deque<Held> leaving, coming;
    std::minstd_rand chance;
};

} // namespace services::realtime
