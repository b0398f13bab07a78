#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/core/singletons/SceneSingleton.h"

#include <memory>
#include <unordered_map>
#include <vector>

/// Keeps shots, effects, traps and other short-lived objects for reuse, so that a fight creates few new ones. Each use
/// begins with `OnEnable` and ends with `OnDisable`.
class ObjectPoolManager : public SceneSingleton<ObjectPoolManager, TDCore::Stepped> {
public:
    ObjectPoolManager();
    ~ObjectPoolManager() override;

    /// If set, nothing is reused: each object is created when it is needed, and destroyed after use.
    inline static bool disablePooling = false;
    /// Whether to log a warning when a template that wasn't prepared with `New` is first spawned.
    bool showUninitiatedPoolWarning = false;

    /// Creates the manager if there is none.
    static void Init();

    /// Returns an active copy of the template at this position in the world. If `activeDuration` is above 0, also
    /// calls `Unspawn` with this delay.
    static engine::SceneObject* Spawn(const engine::SceneObject& obj, const glm::vec3& position = glm::vec3(0),
                                      const glm::quat& rotation = {1, 0, 0, 0}, float activeDuration = -1);

    /// Returns the object to its pool, unless it is there already. An object without a pool is destroyed.
    static void Unspawn(engine::SceneObject* object);
    /// Hides the object after some game seconds and then returns it to its pool, unless its use has ended by then.
    /// Ignores particles whose layout says what happens at their end (`on.stopped`).
    static void Unspawn(engine::SceneObject* object, float delay);

    /// Creates objects for the template's pool in advance. `count` is the total that the pool should have.
    static void New(const engine::SceneObject& obj, int count);
    /// Destroys all objects of all pools.
    static void ClearAll();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    /// Returns objects to their pools when their time is over. This happens in steps, because it can affect the fight.
    void OnStep() override;

private:
    class Pool;
    class Ticket;
    struct TimedReturn {
        int stepsLeft;
        engine::Ref<engine::SceneObject> object;
        unsigned use; ///< The use that ends. Later uses of the same object aren't affected.
        bool hidden;  ///< If false, the object is first hidden, and returned a second later.
    };

    Pool& PoolOf(const engine::SceneObject& obj, bool isPreparing);
    void Return(engine::SceneObject& object);
    static bool IsStillInUse(const TimedReturn& timed);

    std::vector<std::unique_ptr<Pool>> poolList;
    std::unordered_map<const void*, Pool*> poolByTemplate;
    std::vector<TimedReturn> returns;
};
