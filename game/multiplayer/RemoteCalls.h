#pragma once

#include "engine/scene/Component.h"
#include "game/multiplayer/NetworkGameEvent.h"
#include "game/multiplayer/RemoteValue.h"
#include "game/multiplayer/Sender.h"

#include <optional>
#include <string_view>
#include <tuple>

/// Calls between the two devices of a match. Declare each with a line beside its method:
///
///     const RemoteCall<&UnitCreep::DestroyCreep> destroyCreep{"DestroyCreep", From::Master};
///     const RemoteCall<&GameControl::OnLostLife> lostLife{NetworkGameEvent::LostLife, From::Anyone};
///     ...
///     destroyCreep.ToAll(*this, true);
///
/// - The method is a static or free function, or belongs to a manager (a class with `Instance()`) or to any component
///   on a shared object. Its first parameter may be a `const Sender&`.
/// - The other parameters may be bool, int, enums, float, double, std::string, std::vector of int or float, glm::vec3,
///   and components of shared objects. If an object no longer exists on arrival, a parameter of type `UnitTower*` is
///   nullptr. With a `UnitTower&`, the method isn't called.
/// - On arrival, the sender and the number and types of the values are checked, and all numbers must be finite. The
///   method itself must check ranges, and whether the sender may act for a side.
/// - Without a second player, this device is the master, and nothing is sent.
///
/// To make towers and creeps shared objects, create them through a `SharedKind` (at the end of this file).
class RemoteCalls {
public:
    enum class To { Others, OthersBuffered, AllViaServer, Master };

    /// The connection to the other device.
    class Link {
    public:
        virtual ~Link() = default;
        virtual bool IsMaster() const = 0;
        virtual double RoomTime() const = 0;
        virtual void Send(To to, bool asMaster, std::uint32_t call, const RemoteValueList& values) = 0;
        virtual void SendUrgently() {}
    };
    static void Use(Link* newLink) { link = newLink; }

    /// Returns whether the match is between two devices, even if the other one has left.
    static bool IsOnline() { return link != nullptr; }
    /// Returns whether this device runs the match. The role can change during a match.
    static bool IsMaster() { return link == nullptr || link->IsMaster(); }
    static Sender Self() { return {true, IsMaster()}; }
    /// Returns the seconds on a clock that both devices share. Without a second device, this is game time.
    static double RoomTime();

    /// Sends this frame's calls the quickest way, at the cost of some bytes.
    static void SendUrgently() {
        if (link != nullptr) link->SendUrgently();
    }

    /// Returns the id that a shared object has on both devices, or 0 for any other object.
    static int IdOf(const engine::Component& component);
    static std::vector<int> IdsOf(const auto& components) {
        std::vector<int> ids;
        for (const engine::Component* component : components) ids.push_back(IdOf(*component));
        return ids;
    }
    static engine::SceneObject* Find(int id);

    /// Sends one of the master's calls to the other device again.
    static void Repeat(std::uint32_t call, const RemoteValueList& values) {
        link->Send(To::Others, true, call, values);
    }
    /// Runs a call that has arrived. Returns false if it was refused or failed.
    static bool Receive(const Sender& sender, std::uint32_t call, const RemoteValueList& values);

private:
    friend class AnyRemoteCall;
    inline static Link* link = nullptr;
};

/// Who may send a call. If a guest tries to send one of the master's calls, nothing happens on either device.
enum class From { Master, Anyone };

/// The part that all remote calls have in common, whatever their parameters.
class AnyRemoteCall {
public:
    AnyRemoteCall(std::string_view name, From from);
    AnyRemoteCall(NetworkGameEvent code, From from);
    AnyRemoteCall(const AnyRemoteCall&) = delete;
    virtual ~AnyRemoteCall() = default;

    /// Returns false if the method can't be called with these values.
    virtual bool Run(const Sender& sender, const RemoteValueList& values) const = 0;
    /// Returns values of the types that `Run` expects.
    virtual RemoteValueList Sample() const = 0;
    static const std::vector<const AnyRemoteCall*>& All();

    const std::string name;
    const std::uint32_t code;
    const From from;

protected:
    bool MaySend() const { return from == From::Anyone || RemoteCalls::IsMaster(); }
    void Send(RemoteCalls::To to, const RemoteValueList& values) const;

    /// The values of a shared object end with two extra ones: whether the receiver created the object itself, as an
    /// earlier master, and the object's id. `Announce` adds both and sends them to the guest before the object is
    /// created, so that the guest's copy exists before any calls from its creation arrive.
    void Announce(RemoteValueList& values) const;
    void Share(engine::Component* made, const Sender& creator, const RemoteValueList& values) const;
    /// Returns from whose point of view the values were written. Returns nothing if the object can't be created, for
    /// example because its id is already in use.
    static std::optional<Sender> CreatorOf(const RemoteValueList& values);
};

namespace remote {

template <class T> T* FindComponent(int id) {
    if constexpr (requires { T::Available(); }) {
        return T::Available() ? &*T::Instance() : nullptr;
    } else {
        engine::SceneObject* object = RemoteCalls::Find(id);
        return object != nullptr ? object->GetComponent<std::remove_const_t<T>>() : nullptr;
    }
}

/// How a parameter of a method is sent. `Read` returns nothing if the value is invalid.
template <class P> struct Parameter {
    using Plain = std::remove_cvref_t<P>;
    static constexpr bool isObject = std::is_base_of_v<engine::Component, Plain>;
    static constexpr bool isPointer = std::is_pointer_v<Plain>;
    using Sent = std::conditional_t<isObject || isPointer || std::is_enum_v<Plain>, int, Plain>;
    using Held = std::conditional_t<isObject, std::reference_wrapper<Plain>, Plain>;

    static RemoteValue Write(const Plain& value) {
        if constexpr (isObject) return RemoteCalls::IdOf(value);
        else if constexpr (isPointer) return value != nullptr ? RemoteCalls::IdOf(*value) : 0;
        else return static_cast<Sent>(value);
    }
    static std::optional<Held> Read(const RemoteValue& value) {
        const Sent* sent = std::get_if<Sent>(&value);
        if (sent == nullptr) return std::nullopt;
        if constexpr (isObject) {
            Plain* found = FindComponent<Plain>(*sent);
            return found != nullptr ? std::optional<Held>(*found) : std::nullopt;
        } else if constexpr (isPointer) {
            return FindComponent<std::remove_pointer_t<Plain>>(*sent);
        } else {
            return static_cast<Plain>(*sent);
        }
    }
};

/// Describes a method as a function of the sender and the values that are sent, starting with the method's own object.
template <auto Method, class R, bool takesSender, class... P> struct Signature {
    using Result = R;
    using Parameters = std::tuple<P...>;
    static constexpr std::size_t count = sizeof...(P);

    static R Call(const Sender& sender, P... values) {
        if constexpr (!takesSender) return std::invoke(Method, values...);
        else if constexpr (std::is_member_pointer_v<decltype(Method)>) return CallMember(sender, values...);
        else return Method(sender, values...);
    }
    static RemoteValueList Write(P... values) { return {Parameter<P>::Write(values)...}; }
    static RemoteValueList Sample() { return {typename Parameter<P>::Sent{}...}; }
    /// Passes the first `count` values to `use` and returns true, if all of them are valid.
    template <class Use> static bool Read(const RemoteValueList& values, Use use) {
        return [&]<std::size_t... I>(std::index_sequence<I...>) {
            [[maybe_unused]] const std::tuple read{Parameter<P>::Read(values[I])...};
            if (!(std::get<I>(read) && ...)) return false;
            use(*std::get<I>(read)...);
            return true;
        }
        (std::index_sequence_for<P...>{});
    }

private:
    static R CallMember(const Sender& sender, auto& self, auto&... values) { return (self.*Method)(sender, values...); }
};

template <auto M, class R, class... P> Signature<M, R, false, P...> Deduce(R (*)(P...));
template <auto M, class R, class... P> Signature<M, R, true, P...> Deduce(R (*)(const Sender&, P...));
template <auto M, class R, class C, class... P> Signature<M, R, false, C&, P...> Deduce(R (C::*)(P...));
template <auto M, class R, class C, class... P> Signature<M, R, true, C&, P...> Deduce(R (C::*)(const Sender&, P...));
template <auto Method> using SignatureOf = decltype(Deduce<Method>(Method));

} // namespace remote

template <auto Method, class = typename remote::SignatureOf<Method>::Parameters> class RemoteCall;

template <auto Method, class... P> class RemoteCall<Method, std::tuple<P...>> final : public AnyRemoteCall {
    using Signature = remote::SignatureOf<Method>;

public:
    using AnyRemoteCall::AnyRemoteCall;

    /// Runs the call immediately on this device, and on the other one when it arrives.
    void ToAll(P... values) const {
        ToOthers(values...);
        if (MaySend()) Signature::Call(RemoteCalls::Self(), values...);
    }
    /// Runs the call here only when it comes back from the server, so both devices run such calls in the same order.
    void ToAllViaServer(P... values) const {
        if (!RemoteCalls::IsOnline()) Signature::Call({}, values...);
        else if (MaySend()) Send(RemoteCalls::To::AllViaServer, Signature::Write(values...));
    }
    void ToOthers(P... values) const {
        if (RemoteCalls::IsOnline() && MaySend()) Send(RemoteCalls::To::Others, Signature::Write(values...));
    }
    /// Runs the call on the other device, and stores it for players who enter the room later. A room stores few calls.
    void ToOthersBuffered(P... values) const {
        if (RemoteCalls::IsOnline() && MaySend()) Send(RemoteCalls::To::OthersBuffered, Signature::Write(values...));
    }
    /// Runs the call on the master only: immediately on this device, or when it arrives on the other one.
    void ToMaster(P... values) const {
        if (RemoteCalls::IsMaster()) Signature::Call({}, values...);
        else if (MaySend()) Send(RemoteCalls::To::Master, Signature::Write(values...));
    }

    bool Run(const Sender& sender, const RemoteValueList& values) const override {
        return values.size() == Signature::count &&
               Signature::Read(values, [&](P... read) { Signature::Call(sender, read...); });
    }
    RemoteValueList Sample() const override { return Signature::Sample(); }
};

/// A kind of object that exists on both devices. The method creates an object from plain values, and returns one of its
/// components or nullptr. It runs immediately on the master, and on the guest when the values arrive, even after the
/// guest has been away.
///
///     const SharedKind<&TowerManager::OnTowerSpawned> sharedTower{"Tower"};
///     UnitTower* tower = sharedTower.Create(prefabId, isPlayer, node, level, ...);
///
/// From then on, the object has an id and can receive remote calls, and its `ObservedState` follows the master's. When
/// the master's object is destroyed or returns to its pool, so does the guest's. So the object must remove itself from
/// all lists in `OnDisable`.
template <auto Method, class = typename remote::SignatureOf<Method>::Parameters> class SharedKind;

template <auto Method, class... P> class SharedKind<Method, std::tuple<P...>> final : public AnyRemoteCall {
    using Signature = remote::SignatureOf<Method>;

public:
    explicit SharedKind(std::string_view name) : AnyRemoteCall(name, From::Master) {}

    /// Returns nullptr on a guest.
    typename Signature::Result Create(P... values) const {
        if (!RemoteCalls::IsOnline()) return Signature::Call({}, values...);
        if (!MaySend()) return nullptr;
        RemoteValueList sent = Signature::Write(values...);
        Announce(sent);
        const auto made = Signature::Call({}, values...);
        Share(made, {}, sent);
        return made;
    }

    bool Run(const Sender&, const RemoteValueList& values) const override {
        const std::optional<Sender> creator = values.size() == Signature::count + 2 ? CreatorOf(values) : std::nullopt;
        return creator &&
               Signature::Read(values, [&](P... read) { Share(Signature::Call(*creator, read...), *creator, values); });
    }
    RemoteValueList Sample() const override {
        RemoteValueList values = Signature::Sample();
        values.insert(values.end(), {false, 0});
        return values;
    }
};
