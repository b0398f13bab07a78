#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// A loaded scene: a name and the roots of its objects.
class Scene {
public:
    /// The objects of a scene that isn't live are never active: templates wait in such a one.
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

/// A scene that loads in the background.
class SceneLoad {
public:
    /// 0 to 1. Stops at 0.9 until activation is allowed.
    float Progress() const { return progress; }
    bool IsDone() const { return done; }
    /// Held back, a scene is read but takes the place of the current one only once this is set.
    bool allowActivation = true;

private:
    friend class SceneManager;
    std::string name;
    float progress = 0;
    bool done = false;
};

/// The loaded scenes. One is active: new objects go there. Kept objects live in a scene of their own.
class SceneManager {
public:
    /// Replaces the active scene at the end of this frame: whoever calls it can finish first.
    static void Load(const std::string& name);
    static void Load(int index);
    static std::shared_ptr<SceneLoad> LoadInBackground(const std::string& name);

    /// The names of the game's scenes, in the order of their indices.
    static void SetSceneNames(std::vector<std::string> names);
    static bool Exists(const std::string& name);

    static Scene& Active();
    static const std::string& ActiveName() { return Active().Name(); }
    static const std::vector<std::unique_ptr<Scene>>& Loaded();

    /// After all objects of a scene were created and enabled, before their OnStart.
    static Event<Scene&> onSceneLoaded;
    static Event<const std::string& /*from*/, const std::string& /*to*/> onActiveSceneChanged;

    /// Keeps a root object when scenes change, and gives one back to the active scene.
    static void Keep(SceneObject& object);
    static void GiveBack(SceneObject& object);

    // Look-ups over all loaded scenes, in the order of scenes and objects.
    static SceneObject* FindObject(std::string_view name); ///< Active ones only, by name or "Root/Child" path.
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

    /// How the objects of a scene are made. Layouts do it, unless a test does it by hand.
    using Builder = std::function<void(const std::string& name)>;
    static void SetBuilder(Builder builder, std::function<bool(const std::string& name)> exists);

    /// Carries out what was asked for. The frame loop calls it between frames.
    static void ChangeScenes();
    /// Ends all objects of all scenes.
    static void UnloadAll();

private:
    static void Replace(const std::string& name);
    static void Move(SceneObject& object, Scene& to);
};

} // namespace engine
