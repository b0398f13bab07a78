#pragma once

#include "engine/scene/Component.h"

/// A manager that comes and goes with its scene, such as the menu or the rules of a match. Like every manager it is
/// found with `Instance()` and asked for with `Available()`; the bases only differ in who makes it and how long it
/// stays.
///
///     class Ticker : public SceneSingleton<Ticker> { ... };
///     if (Ticker::Available()) Ticker::Instance()->...
///
/// The one that was created last counts. A derived class that overrides `OnCreate` calls the base's. `Base` is for a
/// manager that is a special kind of component, such as one that takes part in the fight's steps.
template <class T, class Base = engine::Component> class SceneSingleton : public Base {
public:
    using Base::Base;

    /// None while no scene has one; `->` throws then.
    static const engine::Ref<T>& Instance() { return instance; }
    static bool Available() { return static_cast<bool>(instance); }

    void OnCreate() override { instance = static_cast<T*>(this); }

private:
    inline static engine::Ref<T> instance;
};
