/*
 * Tracks the shared objects by id. `Begin` enters an object with the values it was created from,
 * `AnnounceAgain` sends those values once more, and `OnDisable` removes the entry and ends the
 * other device's copy.
 */
#include "game/multiplayer/SharedObject.h"

#include "game/battle/units/ObjectPoolManager.h"
#include "game/multiplayer/RemoteCalls.h"

#include <utility>

namespace {

constexpr int highestPossibleId = 1 << 30;

void EndCopy(int id) { ObjectPoolManager::Unspawn(RemoteCalls::Find(id)); }
const RemoteCall<&EndCopy> endCopy{"EndSharedObject", From::Master};

} // namespace

SharedObject* SharedObject::Find(int id) {
    const auto found = all.find(id);
    return found != all.end() ? found->second.Get() : nullptr;
}

// The upper limit keeps `NewId` far from overflowing after `Begin` has adopted a received id as
// the highest.
bool SharedObject::IsFree(int id) { return id > 0 && id < highestPossibleId && Find(id) == nullptr; }

void SharedObject::Begin(engine::SceneObject* made, std::uint32_t kind, const RemoteValueList& values,
                         bool wasMadeHere) {
    const int id = std::get<int>(values.back());
    highestId = std::max(highestId, id); // so that ids stay unique if this guest becomes the master
    if (made == nullptr || made->IsDestroyed()) return endCopy.ToOthers(id);

    auto* shared = made->GetComponent<SharedObject>();
    if (shared == nullptr) shared = made->AddComponent<SharedObject>();
    shared->id = id;
    shared->kind = kind;
    shared->creationData = values;
    shared->creationData[values.size() - 2] = !wasMadeHere; // from the other device's point of view
    all[id] = shared;
    onBegan(*made);
}

void SharedObject::EndAllCopies() {
    // Loops over a copy of the map, because `OnDisable` erases entries from `all`.
    for (const auto& [id, shared] : std::map(all)) EndCopy(id);
}

void SharedObject::AnnounceAgain() const { RemoteCalls::Repeat(kind, creationData); }

void SharedObject::OnDisable() {
    // Nothing is sent for an object that isn't shared, or twice for the same id.
    if (all.erase(id) > 0) endCopy.ToOthers(std::exchange(id, 0));
}
