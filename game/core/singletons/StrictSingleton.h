#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

#include <mutex>
#include <stdexcept>

/// A manager that is placed in a scene. Accessing it before it exists is an error. A derived class that overrides
/// `OnCreate`, `OnEnable` or `OnStart` must call the base's first.
template <class T> class StrictSingleton : public engine::Component {
public:
    /// Whether the object is kept when the scene changes.
    bool autoFlagDDOL = true;

    static T* Instance() {
        std::lock_guard guard(lock);
        if (!instance) instance = engine::SceneManager::FindFirst<T>(true);
        if (!instance) throw std::logic_error("Tried to access StrictSingleton Instance before it was initialized!");
        return instance.Get();
    }

    /// Returns whether the manager exists. Never searches for it, never throws.
    static bool Available() { return static_cast<bool>(instance); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("autoFlagDDOL", autoFlagDDOL);
    }
    void OnCreate() override { Initialize(); }
    void OnEnable() override { Initialize(); }
    void OnStart() override { Initialize(); }

private:
    void Initialize() {
        if (initRan) return;
        initRan = true;
        if (!instance) instance = static_cast<T*>(this);
        else if (instance->object != object) SetEnabled(false);
        if (IsEnabled() && autoFlagDDOL) engine::SceneManager::Keep(*object);
    }

    bool initRan = false;
    inline static std::recursive_mutex lock;
    inline static engine::Ref<T> instance;
};
