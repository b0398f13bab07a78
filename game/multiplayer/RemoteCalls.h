#pragma once

#include "engine/scene/Component.h"
#include "game/multiplayer/NetworkGameEvent.h"
#include "game/multiplayer/RemoteValue.h"
#include "game/multiplayer/Sender.h"

#include <optional>
#include <string_view>
#include <tuple>

/// Calls that reach both devices of a match. One line beside the method declares one:
///
///     const RemoteCall<&UnitCreep::DestroyCreep> destroyCreep{"DestroyCreep", From::Master};
///     const RemoteCall<&GameControl::OnLostLife> lostLife{NetworkGameEvent::LostLife, From::Anyone};
///     ...
///     destroyCreep.ToAll(*this, true);
///
/// - The method is static, or of a manager (a class with `Instance()`), or of any component on a shared object.
///   It may take a `const Sender&` first.
/// - It takes bool, int, enums, float, double, std::string, std::vector of int or float, glm::vec3, and components of
///   shared objects: where a `UnitTower&` is gone on arrival the call is dropped, a `UnitTower*` becomes none.
/// - Who sent it, the number and types of the values and that numbers and places are finite is checked on arrival.
///   Their ranges and whether the sender may act for a side are the method's to check.
/// - Without a second player this device is the master, and nothing is packed: the call is a plain one.
///
/// Towers and creeps become shared objects by being made through a `SharedKind`, at the end of this file.
class RemoteCalls {
public:
    enum class To { Others, OthersBuffered, AllViaServer, Master };

    /// The connection to the other device, for as long as a match has one.
    class Link {
    public:
        virtual ~Link() = default;
        virtual bool IsMaster() const = 0;
        virtual double RoomTime() const = 0;
        virtual void Send(To to, bool asMaster, std::uint32_t call, const RemoteValueList& values) = 0;
        virtual void Hurry() {}
    };
    static void Use(Link* newLink) { link = newLink; }

    /// Whether a second device takes part, even while it is away.
    static bool IsOnline() { return link != nullptr; }
    /// The master runs the match. The role can change hands in the middle of one.
    static bool IsMaster() { return link == nullptr || link->IsMaster(); }
    static Sender Self() { return {true, IsMaster()}; }
    /// Seconds on a clock that both devices share; alone, game time.
    static double RoomTime();

    /// A player waits for what this frame sends: it takes the quickest way, at the cost of some bytes.
    static void Hurry() {
        if (link != nullptr) link->Hurry();
    }

    /// What a shared object is called on both devices; 0 for any other.
    static int IdOf(const engine::Component& component);
    static std::vector<int> IdsOf(const auto& components) {
        std::vector<int> ids;
        for (const engine::Component* component : components) ids.push_back(IdOf(*component));
        return ids;
    }
    static engine::SceneObject* Find(int id);

    /// The master sends the other device again what he has sent before.
    static void Repeat(std::uint32_t call, const RemoteValueList& values) {
        link->Send(To::Others, true, call, values);
    }
    /// Carries out a call that has arrived. False when it was refused.
    static bool Receive(const Sender& sender, std::uint32_t call, const RemoteValueList& values);

private:
    friend class AnyRemoteCall;
    inline static Link* link = nullptr;
};

/// Who may send a call. A guest's attempt at one of the master's does nothing, here or there.
enum class From { Master, Anyone };

/// What all calls have in common, whatever they take.
class AnyRemoteCall {
public:
    AnyRemoteCall(std::string_view name, From from);
    AnyRemoteCall(NetworkGameEvent code, From from);
    AnyRemoteCall(const AnyRemoteCall&) = delete;
    virtual ~AnyRemoteCall() = default;

    /// False when the values aren't what the method takes, or name something that is gone.
    virtual bool Run(const Sender& sender, const RemoteValueList& values) const = 0;
    /// Values of the types that the method takes.
    virtual RemoteValueList Sample() const = 0;
    static const std::vector<const AnyRemoteCall*>& All();

    const std::string name;
    const std::uint32_t code;
    const From from;

protected:
    bool MaySend() const { return from == From::Anyone || RemoteCalls::IsMaster(); }
    void Send(RemoteCalls::To to, const RemoteValueList& values) const;

    /// A shared object's values end with whether the receiver made it himself, as an earlier master, and with its id.
    /// `Announce` adds both and tells the guest before the object is made, so that what its making sends finds it.
    void Announce(RemoteValueList& values) const;
    void Share(engine::Component* made, const Sender& creator, const RemoteValueList& values) const;
    /// From whose side the values are seen. None unless they end as they should, with an id that is free.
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

/// How a parameter of a method travels. `Read` gives none where the value won't do.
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

/// A method as a function of the sender and of what travels, the method's own object first.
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
    /// Hands the first `count` values to `use`, if each of them will do.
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

    /// Runs here at once, and on the other device when it arrives.
    void ToAll(P... values) const {
        ToOthers(values...);
        if (MaySend()) Signature::Call(RemoteCalls::Self(), values...);
    }
    /// Runs here only when it comes back: both devices run such calls in the same order.
    void ToAllViaServer(P... values) const {
        if (!RemoteCalls::IsOnline()) Signature::Call({}, values...);
        else if (MaySend()) Send(RemoteCalls::To::AllViaServer, Signature::Write(values...));
    }
    void ToOthers(P... values) const {
        if (RemoteCalls::IsOnline() && MaySend()) Send(RemoteCalls::To::Others, Signature::Write(values...));
    }
    /// The room keeps it for a player who enters later. It keeps only a few.
    void ToOthersBuffered(P... values) const {
        if (RemoteCalls::IsOnline() && MaySend()) Send(RemoteCalls::To::OthersBuffered, Signature::Write(values...));
    }
    /// Runs at once on the master; a guest asks.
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

/// A kind of object that exists on both devices. The method makes one from plain values and returns a component of
/// it, or none; it runs on the master at once and on the guest when the values arrive, also after he was away.
///
///     const SharedKind<&TowerManager::OnTowerCreated> sharedTower{"Tower"};
///     UnitTower* tower = sharedTower.Create(*this, cardId, isPlayer, node, level);
///
/// From then on the object has an id, takes remote calls, and its `ObservedState` components follow the master's.
/// When the master's is destroyed or goes back to its pool, so does the guest's: it leaves its lists in `OnDisable`.
template <auto Method, class = typename remote::SignatureOf<Method>::Parameters> class SharedKind;

template <auto Method, class... P> class SharedKind<Method, std::tuple<P...>> final : public AnyRemoteCall {
    using Signature = remote::SignatureOf<Method>;

public:
    explicit SharedKind(std::string_view name) : AnyRemoteCall(name, From::Master) {}

    /// None on a guest.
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
