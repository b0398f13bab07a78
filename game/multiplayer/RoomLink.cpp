/*
 * Carries remote calls through the room. `Send` packs the code and values into bytes and relays
 * them, and `OnRelayed` unpacks arriving bytes and passes the call to `deliver`.
 */
#include "game/multiplayer/RoomLink.h"

#include "services/realtime/RoomClient.h"
#include "services/realtime/protocol/Messages.h"

using namespace services::realtime;

RoomLink::RoomLink(std::function<void(Call)> deliver) : deliver(std::move(deliver)) {
    RoomClient::Instance().onRelayed.Subscribe(this, &RoomLink::OnRelayed);
    RemoteCalls::Use(current = this);
}

RoomLink::~RoomLink() {
    // A newer link may already have taken over, and must then stay in use.
    if (current == this) RemoteCalls::Use(current = nullptr);
}

bool RoomLink::IsMaster() const { return RoomClient::Instance().IsMaster(); }
double RoomLink::RoomTime() const { return RoomClient::Instance().ServerTime(); }

std::string RoomLink::Pack(std::uint32_t call, const RemoteValueList& values) {
    Packer packer;
    // A code from 2^31 up becomes negative here, for example 0x80000100 becomes -2147483392. The
    // cast in `OnRelayed` restores it.
    packer.Write(static_cast<int>(call));
    packer.Write(values);
    return std::move(packer.bytes);
}

void RoomLink::Send(RemoteCalls::To to, bool asMaster, std::uint32_t call, const RemoteValueList& values) {
    using To = RemoteCalls::To;
    // `OthersBuffered` has the same receivers as `Others`. Only the flag passed to `Relay`
    // differs.
    const Receivers receivers = to == To::AllViaServer ? Receivers::All
                                : to == To::Master     ? Receivers::Master
                                                       : Receivers::Others;
    RoomClient::Instance().Relay(receivers, asMaster, to == To::OthersBuffered, Pack(call, values));
}

void RoomLink::SendUrgently() { RoomClient::Instance().SendUrgently(); }

void RoomLink::OnRelayed(int sender, bool asMaster, std::string_view bytes) {
    Call call{{sender == RoomClient::Instance().OwnActor(), asMaster}};
    try {
        Unpacker in(bytes);
        call.code = static_cast<std::uint32_t>(in.Next<int>());
        in.Read(call.values);
    } catch (const BadMessage&) {
        return; // a genuine game never sends this
    }
    deliver(std::move(call));
}
