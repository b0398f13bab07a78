#pragma once

#include <functional>

namespace engine {

class Component;
class SceneObject;

/// Calls the components' callbacks, phase by phase, and frees what was destroyed.
class SceneLoop {
public:
    static void Start(); ///< OnStart of what is new, and its first place in the updates.
    /// Between these two only what the fixed steps themselves make begins; what input has made waits for the next
    /// frame.
    static void BeginSteps();
    static void EndSteps();
    static void FixedUpdate();
    static void Update();
    static void LateUpdate();
    static void FreeDestroyed();

    /// For what every active component hears: focus, pause, quit.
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
