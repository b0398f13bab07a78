#pragma once

#include "engine/scene/Component.h"

/// A manager that lives as long as its object, such as the menu or the rules of a match. `Instance()` returns it, and
/// `Available()` checks whether it exists. The base classes of managers differ mainly in who creates the manager and
/// how long it lives.
///
///     class Ticker : public SceneSingleton<Ticker> { ... };
///     if (Ticker::Available()) Ticker::Instance()->...
///
/// `OnCreate` makes this manager the one that `Instance()` returns, so classes that override it must call the base's.
/// `Base` is for managers that must be a special kind of component, such as one that takes part in the fight's steps.
template <class T, class Base = engine::Component> class SceneSingleton : public Base {
public:
    using Base::Base;

    /// Returns an empty reference if the manager doesn't exist; `->` throws then.
    static const engine::Ref<T>& Instance() { return instance; }
    static bool Available() { return static_cast<bool>(instance); }

    void OnCreate() override { instance = static_cast<T*>(this); }

private:
    inline static engine::Ref<T> instance;
};
