#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/core/singletons/SceneSingleton.h"

#include <memory>
#include <unordered_map>
#include <vector>

/// Keeps shots, effects, traps and other short-lived objects for their next use, so that a battle makes few new ones.
/// Each use ends and begins like an object's life does: with `OnDisable` and `OnEnable`.
class ObjectPoolManager : public SceneSingleton<ObjectPoolManager, TDCore::Stepped> {
public:
    ObjectPoolManager();
    ~ObjectPoolManager() override;

    /// Everything is made anew and destroyed after use.
    inline static bool disablePooling = false;
    /// Says in the log which templates were not prepared with `New`.
    bool showUninitiatedPoolWarning = false;

    /// Makes sure that there is a manager. A match calls it before anything is spawned.
    static void Init();

    /// An object like the template, at this place in the world. With an active duration above 0 it returns by itself
    /// after so many game seconds.
    static engine::SceneObject* Spawn(const engine::SceneObject& obj, const glm::vec3& position = glm::vec3(0),
                                      const glm::quat& rotation = {1, 0, 0, 0}, float activeDuration = -1);

    /// Takes the object out of the game. One that belongs to no pool is destroyed; one that waits already is left
    /// alone.
    static void Unspawn(engine::SceneObject* object);
    /// The same after some game seconds, unless its use has ended by then. Particles that a layout lets end their
    /// object themselves (`on.stopped`) are left to do so.
    static void Unspawn(engine::SceneObject* object, float delay);

    /// Makes objects ahead, so that the template's pool has at least this many.
    static void New(const engine::SceneObject& obj, int count);
    /// Destroys all objects of all pools.
    static void ClearAll();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStep() override; ///< What ends can decide something, so it ends at the same time at every frame rate.

private:
    class Pool;
    class Ticket;
    struct TimedReturn {
        int stepsLeft;
        engine::Ref<engine::SceneObject> object;
        unsigned use; ///< A later use of the same object doesn't end with it.
        bool hidden;  ///< It is out of sight, and back in its pool in a moment.
    };

    Pool& PoolOf(const engine::SceneObject& obj, bool isPreparing);
    void Return(engine::SceneObject& object);
    static bool IsStillInUse(const TimedReturn& timed);

    std::vector<std::unique_ptr<Pool>> poolList;
    std::unordered_map<const void*, Pool*> poolByTemplate;
    std::vector<TimedReturn> returns;
};
