#pragma once

#include "engine/scene/Component.h"
#include "game/multiplayer/RemoteValue.h"

#include <map>

/// Marks an object that exists on both devices of a match, from its making by a `SharedKind` until it is destroyed or
/// switched off. The master's end is the end of both.
class SharedObject : public engine::Component {
public:
    /// 0 while the object waits in its pool.
    int Id() const { return id; }
    static SharedObject* Find(int id);

    static int NewId() { return ++highestId; }
    static bool IsFree(int id);
    /// Shares what was made from these values, the last of which is its id. None was made: the guest drops his.
    static void Begin(engine::SceneObject* made, std::uint32_t kind, const RemoteValueList& values, bool wasMadeHere);

    static const std::map<int, engine::Ref<SharedObject>>& All() { return all; }
    inline static engine::Event<engine::SceneObject&> onBegan;

    // For a guest who has been away: he drops what he has, and the master tells him what there is.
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
