#include "engine/scene/SceneLoop.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

/// The components that have one of the three update callbacks. Removing one leaves a gap, which is closed after the
/// phase, so that the others keep their order.
struct PhaseList {
    std::vector<Component*> components;
    bool hasGaps = false;
};

struct LoopState {
    PhaseList phases[3];
    std::vector<Component*> waiting, starting, heldBack;
    std::vector<Component*> componentsToFree;
    std::vector<SceneObject*> objectsToFree;
};
LoopState& Lists() {
    static auto* lists = new LoopState;
    return *lists;
}

constexpr ComponentType::Callback callbackOf[3] = {ComponentType::Update, ComponentType::LateUpdate,
                                                   ComponentType::FixedUpdate};

// While one component is called, the first bytes of later ones and of their objects are being loaded into the cache.
constexpr std::size_t lookAhead = 8, firstBytes = 2 * ObjectMemory::lineBytes;

} // namespace

void SceneLoop::WaitForStart(Component* component) {
    if (component->waitsForStart) return;
    component->waitsForStart = true;
    Lists().waiting.push_back(component);
}

void SceneLoop::Join(Component* component) {
    for (int phase = 0; phase < 3; ++phase) {
        if (!(component->type->callbacks & callbackOf[phase]) || component->updateSlots[phase] >= 0) continue;
        auto& list = Lists().phases[phase].components;
        component->updateSlots[phase] = static_cast<int>(list.size());
        list.push_back(component);
    }
}

void SceneLoop::Leave(Component* component) {
    for (int phase = 0; phase < 3; ++phase) {
        int& slot = component->updateSlots[phase];
        if (slot < 0) continue;
        Lists().phases[phase].components[slot] = nullptr;
        Lists().phases[phase].hasGaps = true;
        slot = -1;
    }
}

void SceneLoop::Start() {
    LoopState& lists = Lists();
    lists.starting.swap(lists.waiting); // components created by these calls start next time
    for (Component* component : lists.starting) {
        component->waitsForStart = false;
        if (!component->active) continue; // activating it again puts it back on the list
        component->started = true;
        component->Call(&Component::OnStart, "OnStart");
        if (component->active) Join(component);
    }
    lists.starting.clear();
}

void SceneLoop::BeginSteps() { Lists().heldBack.swap(Lists().waiting); }
void SceneLoop::EndSteps() {
    LoopState& lists = Lists();
    lists.heldBack.insert(lists.heldBack.end(), lists.waiting.begin(), lists.waiting.end());
    lists.waiting.clear();
    lists.waiting.swap(lists.heldBack);
}

template <class Call> void SceneLoop::Run(int phase, Call call) {
    PhaseList& list = Lists().phases[phase];
    const std::size_t count = list.components.size(); // components that join during this loop wait for the next one
    std::size_t i = 0;
    while (i < count) {
        Component* current = nullptr;
        try {
            for (; i < count; ++i) {
                if (const Component* later = list.components[std::min(i + lookAhead, count - 1)])
                    ObjectMemory::Prefetch(later, firstBytes);
                if (const Component* soon = list.components[std::min(i + lookAhead / 2, count - 1)])
                    ObjectMemory::Prefetch(soon->object, firstBytes);
                current = list.components[i];
                if (current != nullptr) call(*current);
            }
        } catch (...) {
            Log::CurrentException(current->DebugName());
            ++i; // continue with the next component
        }
    }
    if (!list.hasGaps) return;
    std::size_t kept = 0;
    for (Component* component : list.components) {
        if (component == nullptr) continue;
        component->updateSlots[phase] = static_cast<int>(kept);
        list.components[kept++] = component;
    }
    list.components.resize(kept);
    list.hasGaps = false;
}

void SceneLoop::Update() {
    Run(0, [](Component& component) { component.OnUpdate(); });
}
void SceneLoop::LateUpdate() {
    Run(1, [](Component& component) { component.OnLateUpdate(); });
}
void SceneLoop::FixedUpdate() {
    Run(2, [](Component& component) { component.OnFixedUpdate(); });
}

void SceneLoop::ForEachActive(const std::function<void(Component&)>& tell) {
    for (Component* component : SceneManager::FindAll<Component>()) {
        if (!component->IsActive()) continue; // it may be disabled, or destroyed by an earlier call
        try {
            tell(*component);
        } catch (...) {
            Log::CurrentException(component->DebugName());
        }
    }
}

void SceneLoop::FreeLater(SceneObject* object) { Lists().objectsToFree.push_back(object); }
void SceneLoop::FreeLater(Component* component) { Lists().componentsToFree.push_back(component); }

void SceneLoop::FreeDestroyed() {
    LoopState& lists = Lists();
    if (!lists.componentsToFree.empty()) RoutineRunner::FreeStopped();
    // A destructor may destroy more objects.
    while (!lists.componentsToFree.empty() || !lists.objectsToFree.empty()) {
        std::erase_if(lists.waiting, [](Component* component) { return component->IsDestroyed(); });
        const auto components = std::exchange(lists.componentsToFree, {});
        const auto objects = std::exchange(lists.objectsToFree, {});
        for (Component* component : components) delete component;
        for (SceneObject* object : objects) delete object;
    }
}

} // namespace engine
