#pragma once

#include "engine/core/Event.h"
#include "game/multiplayer/RemoteCalls.h"

/// Sends and receives remote calls through the current room, for as long as this object exists.
class RoomLink : public RemoteCalls::Link, public engine::Subscriber {
public:
    struct Call {
        Sender sender;
        std::uint32_t code = 0;
        RemoteValueList values;

        bool Run() const { return RemoteCalls::Receive(sender, code, values); }
    };

    /// `deliver` decides which calls run, and when.
    explicit RoomLink(std::function<void(Call)> deliver);
    ~RoomLink() override;

    bool IsMaster() const override;
    double RoomTime() const override;
    void Send(RemoteCalls::To to, bool asMaster, std::uint32_t call, const RemoteValueList& values) override;
    void SendUrgently() override;

    static std::string Pack(std::uint32_t call, const RemoteValueList& values);

private:
    void OnRelayed(int sender, bool asMaster, std::string_view bytes);

    std::function<void(Call)> deliver;
    inline static RoomLink* current = nullptr;
};
