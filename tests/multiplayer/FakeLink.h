#pragma once

#include "game/multiplayer/RemoteCalls.h"

/// Makes this process one of two devices and records what it sends, so that tests don't need the other one.
class FakeLink : public RemoteCalls::Link {
public:
    struct Sent {
        RemoteCalls::To to;
        std::uint32_t call;
        RemoteValueList values;
    };
    static constexpr Sender master{false, true}, guest{false, false}; ///< The other device, in either role.

    explicit FakeLink(bool isMaster) : isMaster(isMaster) { RemoteCalls::Use(this); }
    ~FakeLink() override { RemoteCalls::Use(nullptr); }

    bool IsMaster() const override { return isMaster; }
    double RoomTime() const override { return engine::Time::Real(); }
    void Send(RemoteCalls::To to, bool, std::uint32_t call, const RemoteValueList& values) override {
        sent.push_back({to, call, values});
    }

    bool isMaster;
    std::vector<Sent> sent;
};
