#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// A loaded scene: its name and its root objects.
class Scene {
public:
    /// Objects in a scene that isn't live are never active. Templates are stored in such a scene.
    explicit Scene(std::string name, bool live = true) : name(std::move(name)), live(live) {}
    const std::string& Name() const { return name; }
    std::span<SceneObject* const> Roots() const { return roots; }

private:
    friend class SceneObject;
    friend class SceneManager;
    std::string name;
    bool live;
    ObjectList roots;
};

/// A scene that was requested, and its progress.
class SceneLoad {
public:
    /// Returns the progress, from 0 to 1. It stops at 0.9 until activation is allowed.
    float Progress() const { return progress; }
    bool IsDone() const { return done; }
    /// While this is false, the current scene stays. Set it to true to replace the current scene.
    bool allowActivation = true;

private:
    friend class SceneManager;
    std::string name;
    float progress = 0;
    bool done = false;
};

/// The loaded scenes. One of them is active, and gets new root objects. Kept objects have a scene of their own.
class SceneManager {
public:
    /// Replaces the active scene at the end of a frame, so that the calling code can finish first.
    static void Load(const std::string& name);
    static void Load(int index);
    static std::shared_ptr<SceneLoad> LoadInBackground(const std::string& name);

    /// Sets the names of the scenes that have an index, in that order.
    static void SetSceneNames(std::vector<std::string> names);
    static bool Exists(const std::string& name);

    static Scene& Active();
    static const std::string& ActiveName() { return Active().Name(); }
    static const std::vector<std::unique_ptr<Scene>>& Loaded();

    /// Raised when all objects of a scene have been created and enabled, before their `OnStart`.
    static Event<Scene&> onSceneLoaded;
    static Event<const std::string& /*from*/, const std::string& /*to*/> onActiveSceneChanged;

    /// `Keep` makes an object survive scene changes, and `GiveBack` returns it to the active scene. Both make the
    /// object a root, unless it is in the right scene already.
    static void Keep(SceneObject& object);
    static void GiveBack(SceneObject& object);

    // These search all loaded scenes, in the order of scenes and objects.
    /// Returns an active object by its name, or by a path such as "Root/Child".
    static SceneObject* FindObject(std::string_view name);
    static std::vector<SceneObject*> FindAllWithTag(std::string_view tag);
    template <class T> static T* FindFirst(bool includeInactive = false) {
        for (const auto& scene : Loaded())
            for (SceneObject* root : scene->Roots())
                if (T* found = root->GetComponentInChildren<T>(includeInactive)) return found;
        return nullptr;
    }
    template <class T> static std::vector<T*> FindAll(bool includeInactive = false) {
        std::vector<T*> all;
        for (const auto& scene : Loaded())
            for (SceneObject* root : scene->Roots()) {
                const auto found = root->GetComponentsInChildren<T>(includeInactive);
                all.insert(all.end(), found.begin(), found.end());
            }
        return all;
    }

    /// Creates the objects of a scene. Layouts do this unless a test sets its own builder.
    using Builder = std::function<void(const std::string& name)>;
    static void SetBuilder(Builder builder, std::function<bool(const std::string& name)> exists);

    /// Carries out the requested scene changes. The frame loop calls this at the end of each frame.
    static void ChangeScenes();
    /// Destroys every object in every scene.
    static void UnloadAll();

private:
    static void Replace(const std::string& name);
    static void Move(SceneObject& object, Scene& to);
};

} // namespace engine
