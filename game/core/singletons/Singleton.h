#pragma once

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"

#include <mutex>
#include <stdexcept>

/// A manager that is found or created on first access, and then lives for the rest of the run.
///
///     class Inventory : public Singleton<Inventory> { ... };
///     Inventory::Instance()->...
///
/// A derived class that overrides `OnCreate` must call the base's first.
template <class T> class Singleton : public engine::Component {
public:
    /// Returns nullptr after `Retire`, or if the game is quitting and the manager doesn't exist yet.
    static T* Instance() {
        if (shuttingDown) {
            engine::Log::Warning("[Singleton] Instance '{}' already destroyed. Returning null.", TypeName());
            return nullptr;
        }
        std::lock_guard guard(lock);
        if (T* present = instance.Get()) return present;
        T* found = engine::SceneManager::FindFirst<T>(true);
        if (found == nullptr) {
            if (engine::Loop::IsQuitting()) return nullptr;
            engine::SceneObject* object = engine::SceneObject::Create(TypeName() + " (Singleton)");
            found = object->AddComponent<T>();
        }
        instance = found;
        engine::SceneManager::Keep(*found->object);
        return found;
    }

    /// Returns whether the manager exists. Never searches for it or creates it.
    static bool Available() { return static_cast<bool>(instance); }

    /// Destroys the manager for the rest of the run.
    static void Retire() {
        shuttingDown = true;
        if (T* present = instance.Get()) engine::Destroy(present->object);
    }

    void OnCreate() override {
        std::lock_guard guard(lock);
        if (!instance) {
            instance = engine::SceneManager::FindFirst<T>();
            if (!instance) instance = static_cast<T*>(this);
        } else if (instance != static_cast<T*>(this)) {
            SetEnabled(false);
        }
    }

private:
    static std::string TypeName() { return engine::TypeName(typeid(T)); }

    inline static bool shuttingDown = false;
    inline static std::recursive_mutex lock; // recursive, because creating the instance calls its OnCreate
    inline static engine::Ref<T> instance;
};
