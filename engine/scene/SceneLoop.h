#pragma once

#include <functional>

namespace engine {

class Component;
class SceneObject;

/// Calls the components' callbacks, phase by phase, and frees destroyed objects and components.
class SceneLoop {
public:
    static void Start(); ///< Calls `OnStart` on new components and adds them to the updates.
    /// Between `BeginSteps` and `EndSteps`, `Start` only starts components that the fixed steps themselves have
    /// created. Components created by input wait for the next frame.
    static void BeginSteps();
    static void EndSteps();
    static void FixedUpdate();
    static void Update();
    static void LateUpdate();
    static void FreeDestroyed();

    /// Calls `tell` for each active component. Used for events that concern all of them: focus, pause and quit.
    static void ForEachActive(const std::function<void(Component&)>& tell);

private:
    friend class Component;
    friend class SceneObject;
    friend void Destroy(SceneObject* object);
    friend void Destroy(Component* component);
    static void WaitForStart(Component* component);
    static void Join(Component* component);
    static void Leave(Component* component);
    template <class Call> static void Run(int phase, Call call);
    static void FreeLater(SceneObject* object);
    static void FreeLater(Component* component);
};

} // namespace engine
