/*
 * Carries changed values from the master to the guest. The master lets each live object list its
 * values through `Observe` and packs, for each object with changes, its id, a set of bits and the
 * values. The guest first files the whole message into the objects' slots and then lets all live
 * objects observe, so both devices run the same listing code. When the master changes, the slots
 * are cleared and the new master's objects take over.
 */
#include "game/multiplayer/state/StateStream.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/SharedObject.h"
#include "game/multiplayer/state/PhotonTowerController.h"
#include "game/multiplayer/state/PhotonUnitController.h"
#include "services/realtime/protocol/Unpacker.h"

#include <bit>

using namespace services::realtime;
using TDCore::GameControl;

namespace {

const engine::Registered<StateStream> registeredStateStream;
const RemoteCall<&StateStream::Receive> observedState{"ObservedState", From::Master};

// Checked after each object, so a message can exceed this by the values of one object.
constexpr std::size_t largestMessage = 16 * 1024;
/// After this many rounds without changes, the last messages are repeated urgently, because their values stay visible.
constexpr int roundsUntilRest = 4;

bool IsMatchOn() { return GameControl::IsReady() && !GameControl::IsGameOver(); }

void AddController(engine::SceneObject& shared) {
    if (shared.GetComponent<TDCore::UnitTower>() != nullptr) shared.GetOrAddComponent<PhotonTowerController>();
    if (shared.GetComponent<TDCore::UnitCreep>() != nullptr) shared.GetOrAddComponent<PhotonUnitController>();
}

} // namespace

void StateStream::OnCreate() {
    SceneSingleton::OnCreate();
    SharedObject::onBegan.Subscribe(this, &AddController);
}

// The ids -1, -2 and so on follow the order of the components, which must therefore be the same on
// both devices.
StateStream::Observed StateStream::OfMatch() const {
    Observed observed;
    for (ObservedState* each : object->GetComponents<ObservedState>())
        observed.emplace_back(-1 - static_cast<int>(observed.size()), each);
    return observed;
}

StateStream::Observed StateStream::All() const {
    Observed observed = OfMatch();
    for (const auto& [id, shared] : SharedObject::All())
        if (auto* each = shared->GetComponent<ObservedState>()) observed.emplace_back(id, each);
    return observed;
}

void StateStream::OnLateUpdate() {
    if (engine::Time::Real() < nextSendTime) return;
    // After a long frame, this doesn't make up for the missed rounds: if a round was due at 10.0
    // and it is 12.0 now, the next is due at 12.0, not 10.1.
    nextSendTime = std::max(nextSendTime + secondsBetween, engine::Time::Real());
    Send();
}

void StateStream::Send() {
    if (RemoteCalls::IsOnline() && RemoteCalls::IsMaster() && IsMatchOn()) Send(All());
}

void StateStream::Send(const Observed& observed) {
    ++round;
    Packer message;
    RemoteValueList changes;
    int lastId = 0;
    for (const auto& [id, each] : observed) {
        changes.clear();
        // The id is added so that `IsSlowRound` isn't true for all objects at once.
        each->state.BeginWriting(round + std::abs(id), changes);
        // Leaving before `EndWriting` means that the first round is still to come, so the object
        // shares its full state once it is live.
        if (!each->IsLive()) continue;
        each->Observe();
        const int changed = each->state.EndWriting();
        if (changed == 0) continue;
        // Ids are sent as differences: -1, -2, 40, 41 become -1, -1, 42, 1. The receiver starts
        // from 0 with each message, so `lastId` is reset whenever one is sent.
        message.Write(id - std::exchange(lastId, id)); // usually one byte
        message.Write(changed);
        for (const RemoteValue& value : changes) message.Write(value);
        if (message.bytes.size() < largestMessage) continue;
        observedState.ToOthers(*this, std::exchange(message.bytes, {}));
        lastId = 0;
    }
    observedState.ToOthers(*this, message.bytes);
    quietRounds = message.bytes.empty() ? quietRounds + 1 : 0;
    // Tests for equality, so that this happens once in each quiet period and not in every round
    // after it.
    if (quietRounds == roundsUntilRest) RemoteCalls::SendUrgently();
}

void StateStream::SendEverything() {
    Forget();
    Send(OfMatch()); // first, so that the creeps find their waves
    for (const auto& [id, shared] : SharedObject::All())
        if (!shared->GetComponent<TDCore::Unit>()->IsDestroyed()) shared->AnnounceAgain();
    // The objects must be announced before this, because the guest drops values for ids that it
    // doesn't know. The match is included again, but adds only what has changed since the call
    // above.
    Send(All());
}

void StateStream::Receive(const std::string& bytes) {
    if (RemoteCalls::IsMaster() || !IsMatchOn()) return;
    const Observed observed = All();
    try {
        RemoteValueList values;
        // Wider than the differences, so that adding them up can't overflow.
        std::int64_t id = 0;
        for (Unpacker in(bytes); !in.AtEnd(); values.clear()) {
            id += in.Next<int>();
            const int changed = in.Next<int>();
            // Objects without changes aren't sent, and 31 values at most keep the sign bit free,
            // so a proper set is above 0. `SharedState::Take` relies on that.
            if (changed <= 0) return;
            for (int left = std::popcount(static_cast<unsigned>(changed)); left > 0; --left)
                in.Read(values.emplace_back());
            const auto found = std::ranges::find(observed, id, &Observed::value_type::first);
            // The values of an unknown id have been read anyway, so that the next object starts at
            // the right byte.
            if (found != observed.end()) found->second->state.Take(changed, values.data());
        }
    } catch (const BadMessage&) {
        return; // a genuine game never sends this
    }
    // Includes objects that the message didn't mention, so that the guest's guesses are replaced
    // by the last known values. Both conditions are tested for each object, as observing one could
    // end the match or destroy another.
    for (const auto& [id, each] : observed) {
        if (!each || !IsMatchOn()) continue;
        each->state.BeginReading();
        if (each->IsLive()) each->Observe();
        each->state.EndReading();
    }
}

void StateStream::Forget() {
    for (const auto& [id, each] : All()) each->state.Forget();
}

void StateStream::OnMasterSwitched() {
    // Comes first, so that a new master starts with empty slots and sends everything.
    Forget();
    for (const auto& [id, each] : All())
        if (each && RemoteCalls::IsMaster() && IsMatchOn()) each->TakeOver();
}
