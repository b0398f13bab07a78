#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/ObjectList.h"
#include "engine/scene/ObjectMemory.h"
#include "engine/scene/Transform.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Component;
class ComponentType;
class Scene;

/// A named object with a transform, children and components. Create one with `Create`, `Instantiate` or a layout.
class SceneObject final : public Object {
    // The fields that are read for thousands of objects in every step come first, so that they share cache lines.
    bool activeSelf = true;
    bool activeInScene = false;

public:
    engine::Transform transform;
    std::string name;
    std::string tag;
    int layer = 0;

    /// Creates an empty object, in the active scene or below a parent.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);

    // An object is active in the scene if its own flag and those of all its ancestors are set.
    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return activeInScene; }
    void SetActive(bool active);

    // Parent and children.
    SceneObject* Parent() const { return parent; }
    /// Moves the object below `newParent`, or makes it a root if that is null. It keeps its place in the world unless
    /// `keepWorldPlace` is false.
    void SetParent(SceneObject* newParent, bool keepWorldPlace = true);
    std::span<SceneObject* const> Children() const { return children; }
    SceneObject* Child(std::size_t index) const;
    /// Returns a child by its name, or a deeper object by a path such as "Header/Coins/Amount". Returns nullptr if
    /// there is none.
    SceneObject* Find(std::string_view path) const;
    /// Returns the first object below this one with that name, searching depth first.
    SceneObject* FindDeep(std::string_view name) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsBelow(const SceneObject& ancestor) const; ///< Returns true for the object itself, too.
    Scene& GetScene() const { return *scene; }
    /// Increases when an object or component at or below this object is added, removed, reordered or switched on or
    /// off. Until the number changes, code can keep what it has collected from the tree.
    unsigned TreeVersion() const { return treeVersion; }

    // Components. On an active object, adding one runs its `OnCreate` and `OnEnable` inside the call.
    template <class T> T* AddComponent();
    template <class T> T* GetOrAddComponent();
    Component* AddComponent(const ComponentType& type);
    std::span<Component* const> Components() const { return components; }
    template <class T> T* GetComponent() const;
    template <class T> std::vector<T*> GetComponents() const;
    template <class T> T* GetComponentInChildren(bool includeInactive = false) const;
    template <class T> std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const;
    template <class T> T* GetComponentInParent() const; ///< Returns the nearest one, on this object or an ancestor.

    /// Returns the path from the root, such as "Home/Play/Label", for log messages and tests.
    std::string Path() const;
    std::string DebugName() const override { return Path(); }

private:
    friend class Component;
    friend class SceneLoop;
    friend class SceneManager;
    friend class ObjectFactory;
    friend void Destroy(SceneObject* object);
    friend void Destroy(Component* component);

    explicit SceneObject(Scene& scene);
    ~SceneObject() override;
    static void* operator new(std::size_t bytes) { return ObjectMemory::Allocate(bytes); }
    static void operator delete(void* memory, std::size_t bytes) { ObjectMemory::Free(memory, bytes); }
    Component* Attach(const ComponentType& type); ///< Adds a component without running callbacks.
    ObjectList& Siblings() const;
    void Move(SceneObject* newParent);
    void MoveBelow(SceneObject* newParent); ///< Puts this object after its new siblings.
    void TreeChanged();
    void MoveToScene(Scene& newScene);
    void ForgetTree();
    void DestroyTree();
    /// Activates or deactivates the object and everything below it, according to their flags.
    void RefreshActivity();
    template <class T> void CollectComponents(std::vector<T*>& found, bool includeInactive) const;

    Scene* scene;
    SceneObject* parent = nullptr;
    ObjectList children;
    std::vector<Component*> components;
    unsigned treeVersion = 0;
};

/// Destroys an object and everything below it: removes it from its parent, makes all references to it null, and runs
/// `OnDisable` and `OnDestroy` inside the call. The memory is freed at the end of the frame. Destroying an object twice
/// has no effect.
void Destroy(SceneObject* object);
void Destroy(Component* component);
inline void Destroy(const Ref<SceneObject>& object) { Destroy(object.Get()); }

/// Creates a deep copy of a live object or of a template. References inside the copied tree point into the copy. The
/// copy's name gets the suffix "(Clone)". Without a parent, it becomes a root of the active scene.
SceneObject* Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
/// Works like `Instantiate`, but leaves the copy inactive. Configure it, then activate it.
SceneObject* InstantiateInactive(const SceneObject& original, SceneObject* parent = nullptr);

} // namespace engine
