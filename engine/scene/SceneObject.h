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

/// A named thing in a scene, with a place, children and components. Made by `Create`, `Instantiate` or a layout.
class SceneObject final : public Object {
    // First what thousands of objects are asked for in every step: side by side, they come in one read of the memory.
    bool activeSelf = true;
    bool activeInScene = false;

public:
    engine::Transform transform;
    std::string name;
    std::string tag;
    int layer = 0;

    /// A new empty object in the active scene, or below a parent. It is active.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);

    // Activity. The own flag and "active in the scene" are two questions.
    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return activeInScene; }
    void SetActive(bool active);

    // The tree.
    SceneObject* Parent() const { return parent; }
    /// A null parent makes it a root of its scene. The place in the world stays, unless told otherwise.
    void SetParent(SceneObject* newParent, bool keepWorldPlace = true);
    std::span<SceneObject* const> Children() const { return children; }
    SceneObject* Child(std::size_t index) const;
    /// A child by name, or deeper by a path such as "Header/Coins/Amount". None when there is none.
    SceneObject* Find(std::string_view path) const;
    /// The first below this object with that name, depth first.
    SceneObject* FindDeep(std::string_view name) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsBelow(const SceneObject& ancestor) const; ///< An object counts as below itself.
    Scene& GetScene() const { return *scene; }
    /// Grows when anything here or below comes, goes, changes its place among its siblings or is switched on or off:
    /// lets others keep what they gathered from the tree.
    unsigned TreeVersion() const { return treeVersion; }

    // Components. What is added is created and enabled inside the call.
    template <class T> T* AddComponent();
    template <class T> T* GetOrAddComponent();
    Component* AddComponent(const ComponentType& type);
    std::span<Component* const> Components() const { return components; }
    template <class T> T* GetComponent() const;
    template <class T> std::vector<T*> GetComponents() const;
    template <class T> T* GetComponentInChildren(bool includeInactive = false) const;
    template <class T> std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const;
    template <class T> T* GetComponentInParent() const; ///< The nearest, on this object or above.

    /// "Home/Play/Label", for log lines and tests.
    std::string Path() const;
    std::string DebugName() const override { return Path(); }

private:
    friend class Component;
    friend class SceneLoop;
    friend class SceneManager;
    friend class ObjectMaker;
    friend void Destroy(SceneObject* object);
    friend void Destroy(Component* component);

    explicit SceneObject(Scene& scene);
    ~SceneObject() override;
    static void* operator new(std::size_t bytes) { return ObjectMemory::Allocate(bytes); }
    static void operator delete(void* memory, std::size_t bytes) { ObjectMemory::Free(memory, bytes); }
    Component* Attach(const ComponentType& type); ///< Adds without callbacks.
    ObjectList& Siblings() const;
    void Move(SceneObject* newParent);
    void MoveBelow(SceneObject* newParent); ///< As the last of its children.
    void TreeChanged();
    void MoveToScene(Scene& newScene);
    void ForgetTree();
    void DestroyTree();
    /// Brings the object and all below it in line with the flags.
    void RefreshActivity();
    template <class T> void CollectComponents(std::vector<T*>& found, bool includeInactive) const;

    Scene* scene;
    SceneObject* parent = nullptr;
    ObjectList children;
    std::vector<Component*> components;
    unsigned treeVersion = 0;
};

/// Ends an object and all below it: it leaves its parent, all references to it read as none, and `OnDisable` and
/// `OnDestroy` run, inside the call. Its memory stays until the frame ends. Destroying twice is nothing.
void Destroy(SceneObject* object);
void Destroy(Component* component);
inline void Destroy(const Ref<SceneObject>& object) { Destroy(object.Get()); }

/// A deep copy of a live object or of a template. References inside the copied tree point into the copy.
/// Its name has the suffix "(Clone)". Without a parent it becomes a root of the active scene.
SceneObject* Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
/// The same, switched off: configure it, then activate it.
SceneObject* InstantiateInactive(const SceneObject& original, SceneObject* parent = nullptr);

} // namespace engine
