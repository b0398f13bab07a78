/*
 * Keeps a registry of the remote calls, which their constructors fill, and connects it to the
 * link. An outgoing call passes from its call object through `Send` to the link. An arriving one
 * enters at `Receive`, which finds it by its code, checks the sender and the values, and lets
 * `Run` call the method. For shared objects, `Announce` adds the last two values, `CreatorOf`
 * reads them on arrival, and `Share` hands the created object to `SharedObject`.
 */
#include "game/multiplayer/RemoteCalls.h"

#include "game/multiplayer/SharedObject.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace {

constexpr float farthestPlace = 50; // far outside the boards
/// The most towers and creeps that two devices may share: far more than any match has. Each one makes frames slower.
constexpr std::size_t maxSharedObjects = 2000;

struct Registry {
    std::vector<const AnyRemoteCall*> inOrder;
    std::unordered_map<std::uint32_t, const AnyRemoteCall*> byCode;
};

// Built on first use, because call objects at namespace scope in different source files register
// in no fixed order before `main`.
Registry& Calls() {
    static Registry calls;
    return calls;
}

// Keeps the address and never removes it, so a call object must live as long as calls can arrive.
void Register(const AnyRemoteCall& call) {
    if (!Calls().byCode.emplace(call.code, &call).second)
        throw std::logic_error("Two remote calls share the name or number of " + call.name);
    Calls().inOrder.push_back(&call);
}

/// A name is sent as its FNV-1a hash, in a range above the numbers of the game events.
std::uint32_t CodeOf(std::string_view name) {
    std::uint32_t hash = 2166136261u;
    for (const unsigned char letter : name) hash = (hash ^ letter) * 16777619u;
    // The set bit makes the code at least 256, while a game event's number fits into one byte. Two
    // names whose hashes differ only in this bit would clash, which `Register` detects.
    return hash | 0x100;
}

bool IsSane(const RemoteValue& value) {
    const auto finite = [](double number) { return std::isfinite(number); };
    if (const auto* number = std::get_if<float>(&value)) return finite(*number);
    if (const auto* number = std::get_if<double>(&value)) return finite(*number);
    if (const auto* list = std::get_if<std::vector<float>>(&value)) return std::ranges::all_of(*list, finite);
    // A NaN or infinite coordinate fails this comparison too.
    if (const auto* place = std::get_if<glm::vec3>(&value)) return glm::length(*place) <= farthestPlace;
    return true;
}

} // namespace

double RemoteCalls::RoomTime() { return link != nullptr ? link->RoomTime() : engine::Time::Now(); }

int RemoteCalls::IdOf(const engine::Component& component) {
    const auto* shared = component.GetComponent<SharedObject>();
    return shared != nullptr ? shared->Id() : 0;
}

engine::SceneObject* RemoteCalls::Find(int id) {
    const SharedObject* shared = SharedObject::Find(id);
    return shared != nullptr ? shared->object : nullptr;
}

bool RemoteCalls::Receive(const Sender& sender, std::uint32_t code, const RemoteValueList& values) {
    const auto found = Calls().byCode.find(code);
    if (found == Calls().byCode.end()) return false;
    const AnyRemoteCall& call = *found->second;
    if (call.from == From::Master && !sender.isMaster) return false;
    if (!std::ranges::all_of(values, IsSane)) return false;
    try {
        return call.Run(sender, values);
    } catch (...) {
        engine::Log::CurrentException("Remote call " + call.name);
        return false;
    }
}

AnyRemoteCall::AnyRemoteCall(std::string_view name, From from) : name(name), code(CodeOf(name)), from(from) {
    Register(*this);
}

AnyRemoteCall::AnyRemoteCall(NetworkGameEvent code, From from)
    : name(fmt::format("event {}", static_cast<int>(code))), code(static_cast<std::uint32_t>(code)), from(from) {
    Register(*this);
}

const std::vector<const AnyRemoteCall*>& AnyRemoteCall::All() { return Calls().inOrder; }

// Needs a link. Callers check `IsOnline`, or know that a device which isn't the master has one.
void AnyRemoteCall::Send(RemoteCalls::To to, const RemoteValueList& values) const {
    RemoteCalls::link->Send(to, RemoteCalls::IsMaster(), code, values);
}

void AnyRemoteCall::Announce(RemoteValueList& values) const {
    values.insert(values.end(), {false, SharedObject::NewId()});
    Send(RemoteCalls::To::Others, values);
}

void AnyRemoteCall::Share(engine::Component* made, const Sender& creator, const RemoteValueList& values) const {
    SharedObject::Begin(made != nullptr ? made->object : nullptr, code, values, creator.isLocal);
}

std::optional<Sender> AnyRemoteCall::CreatorOf(const RemoteValueList& values) {
    const bool* wasMadeHere = std::get_if<bool>(&values[values.size() - 2]);
    const int* id = std::get_if<int>(&values.back());
    if (wasMadeHere == nullptr || id == nullptr || !SharedObject::IsFree(*id)) return std::nullopt;
    if (SharedObject::All().size() >= maxSharedObjects) return std::nullopt;
    // A former master that gets its own object back counts as local, so `Sender::Side` doesn't
    // flip the side flags.
    return Sender{.isLocal = *wasMadeHere, .isMaster = true};
}
