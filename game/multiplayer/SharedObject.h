#pragma once

#include "engine/scene/Component.h"
#include "game/multiplayer/RemoteValue.h"

#include <map>

/// Marks an object that exists on both devices of a match, from its creation by a `SharedKind` until it is destroyed or
/// deactivated. When this happens on the master, it also happens on the guest.
class SharedObject : public engine::Component {
public:
    /// Returns 0 while the object is in its pool.
    int Id() const { return id; }
    static SharedObject* Find(int id);

    static int NewId() { return ++highestId; }
    static bool IsFree(int id);
    /// Starts sharing an object that was created from `values`, the last of which is its id. If `made` is nullptr, no
    /// object was created, and the guest removes its copy.
    static void Begin(engine::SceneObject* made, std::uint32_t kind, const RemoteValueList& values, bool wasMadeHere);

    static const std::map<int, engine::Ref<SharedObject>>& All() { return all; }
    inline static engine::Event<engine::SceneObject&> onBegan;

    // For a guest that has been away: it removes its copies, and the master announces each object again.
    static void EndAllCopies();
    void AnnounceAgain() const;

    void OnDisable() override;

private:
    int id = 0;
    std::uint32_t kind = 0;
    RemoteValueList creationData;

    inline static std::map<int, engine::Ref<SharedObject>> all;
    inline static int highestId = 0;
};
