/*
 * Queues scene changes and carries them out one at a time, moves objects between the active scene
 * and the scene of kept objects, and searches both. Requesting a load only adds an entry to the
 * queue in the shared state. `ChangeScenes` works from the front of that queue and hands each
 * permitted load to `Replace`, which empties the active scene, builds the new one while it isn't
 * live, activates its roots and then raises the events. `Replace` also frees destroyed objects, so
 * it must not run while one of their callbacks is still on the stack.
 */
#include "engine/scene/Scene.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/scene/SceneLoop.h"

#include <algorithm>

namespace engine {

Event<Scene&> SceneManager::onSceneLoaded;
Event<const std::string&, const std::string&> SceneManager::onActiveSceneChanged;

namespace {

struct State {
    // The first scene is the active one, and the last one contains the kept objects.
    std::vector<std::unique_ptr<Scene>> scenes;
    std::vector<std::string> names;
    std::vector<std::shared_ptr<SceneLoad>> loads;
    SceneManager::Builder build = &Layout::BuildScene;
    std::function<bool(const std::string&)> exists = &Layout::Exists;

    // Both scenes stay for the whole run. `Replace` renames and refills the first one, so a
    // reference from `Active` remains valid across scene changes.
    State() {
        scenes.push_back(std::make_unique<Scene>(""));
        scenes.push_back(std::make_unique<Scene>("Kept"));
    }
};
State& Shared() {
    static auto* state = new State;
    return *state;
}

} // namespace

Scene& SceneManager::Active() { return *Shared().scenes.front(); }
const std::vector<std::unique_ptr<Scene>>& SceneManager::Loaded() { return Shared().scenes; }
void SceneManager::SetSceneNames(std::vector<std::string> names) { Shared().names = std::move(names); }
void SceneManager::SetBuilder(Builder builder, std::function<bool(const std::string&)> exists) {
    Shared().build = std::move(builder);
    Shared().exists = std::move(exists);
}
bool SceneManager::Exists(const std::string& name) { return Shared().exists(name); }

void SceneManager::Load(const std::string& name) { LoadInBackground(name); }
// `at` throws for an index outside the list. A negative index becomes a huge unsigned number, so
// it throws as well.
void SceneManager::Load(int index) { Load(Shared().names.at(index)); }

std::shared_ptr<SceneLoad> SceneManager::LoadInBackground(const std::string& name) {
    if (!Exists(name)) throw std::invalid_argument("There is no scene '" + name + "'");
    auto load = std::make_shared<SceneLoad>();
    load->name = name;
    Shared().loads.push_back(load);
    return load;
}

void SceneManager::ChangeScenes() {
    auto& loads = Shared().loads;
    while (!loads.empty()) {
        const std::shared_ptr<SceneLoad> load = loads.front();
        load->progress = 0.9f;
        // Later loads wait for this one, so that the scene requested last is the one that stays.
        if (!load->allowActivation) return;
        // The entry leaves the queue before `Replace` runs, because callbacks in there may append
        // further loads. This loop then carries those out too.
        loads.erase(loads.begin());
        Replace(load->name);
        load->progress = 1;
        load->done = true;
    }
}

void SceneManager::Replace(const std::string& name) {
    State& state = Shared();
    // This must be a copy, since the string that `Name` refers to is overwritten below.
    const std::string before = Active().Name();
    while (!Active().roots.empty()) Destroy(Active().roots.front());
    SceneLoop::FreeDestroyed();

    Active().name = name;
    Active().live = false; // all objects must exist before the first one is activated
    try {
        state.build(name);
    } catch (...) {
        // Objects that were built before the exception stay in the scene and are activated below.
        Log::CurrentException("Scene " + name);
    }
    Active().live = true;
    // If A in the roots A, B, C moves itself away, B takes index 0, so the walk starts again
    // there. Roots that are already active return from `RefreshActivity` at once.
    for (std::size_t i = 0; i < Active().roots.size();) {
        SceneObject* root = Active().roots[i];
        root->RefreshActivity();
        // A root may have moved itself to the kept objects, or destroyed others.
        i = i < Active().roots.size() && Active().roots[i] == root ? i + 1 : 0;
    }
    if (before != name) onActiveSceneChanged(before, name);
    onSceneLoaded(Active());
    SceneLoop::Start();
}

void SceneManager::UnloadAll() {
    for (const auto& scene : Shared().scenes)
        while (!scene->roots.empty()) Destroy(scene->roots.front());
    // Clearing the queue after the objects have ended also drops loads that their last callbacks
    // requested.
    Shared().loads.clear();
    SceneLoop::FreeDestroyed();
}

void SceneManager::Keep(SceneObject& object) { Move(object, *Shared().scenes.back()); }
void SceneManager::GiveBack(SceneObject& object) { Move(object, Active()); }

void SceneManager::Move(SceneObject& object, Scene& to) {
    if (object.IsDestroyed() || object.scene == &to) return;
    object.SetParent(nullptr); // only a root can move to another scene
    // This has to come before `MoveToScene`, while `object.scene` still names the scene whose list
    // contains the object.
    object.scene->roots.Remove(&object);
    object.MoveToScene(to);
    to.roots.Add(&object);
}

static void Collect(std::span<SceneObject* const> objects, const std::function<bool(SceneObject&)>& test,
                    std::vector<SceneObject*>& found, bool firstOnly) {
    for (SceneObject* object : objects) {
        // Everything below an inactive object is inactive too, so the whole branch is skipped.
        if (!object->IsActive()) continue;
        if (test(*object)) found.push_back(object);
        if (firstOnly && !found.empty()) return;
        Collect(object->Children(), test, found, firstOnly);
        if (firstOnly && !found.empty()) return;
    }
}

static std::vector<SceneObject*> CollectAll(const std::function<bool(SceneObject&)>& test, bool firstOnly) {
    std::vector<SceneObject*> found;
    for (const auto& scene : Shared().scenes) {
        Collect(scene->Roots(), test, found, firstOnly);
        if (firstOnly && !found.empty()) break;
    }
    return found;
}

SceneObject* SceneManager::FindObject(std::string_view name) {
    const std::size_t slash = name.find('/');
    SceneObject* found = nullptr;
    // For "Root/Child", this tests each active object for the name "Root", at any depth, and looks
    // for "Child" below it. An inactive end doesn't count, and the search goes on. `CollectAll`
    // would return the object where the path starts, so the end is kept in `found`.
    const auto leadsThere = [&](SceneObject& object) {
        if (object.name != name.substr(0, slash)) return false;
        SceneObject* end = slash == std::string_view::npos ? &object : object.Find(name.substr(slash + 1));
        if (end != nullptr && end->IsActive()) found = end;
        return found != nullptr;
    };
    CollectAll(leadsThere, true);
    return found;
}

std::vector<SceneObject*> SceneManager::FindAllWithTag(std::string_view tag) {
    return CollectAll([&](SceneObject& object) { return object.tag == tag; }, false);
}

} // namespace engine
