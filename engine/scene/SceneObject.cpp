/*
 * Maintains the tree of scene objects: who is below whom, what is active, which components are
 * attached, and how a branch is destroyed. An object is listed either in its parent's children or
 * in its scene's roots, and `Siblings` picks the list, so most operations treat roots and children
 * alike. Changes to the tree raise the version numbers up to the root through `TreeChanged`, and
 * changes to activity spread downwards through `RefreshActivity`. Callbacks may alter the tree in
 * the middle of these walks, so the loops that run them use indices instead of iterators.
 */
#include "engine/scene/SceneObject.h"

#include "engine/scene/Component.h"
#include "engine/scene/ObjectFactory.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoop.h"

#include <algorithm>

namespace engine {
namespace {

/// Visits the elements of a list that callbacks may change in the meantime. May visit an element more than once.
template <class List, class Visit> void WalkChanging(const List& list, Visit visit) {
    // If visiting B in A, B, C removes B, index 1 now contains C, and the walk starts again at A.
    // The visit must therefore do no harm when repeated, and must stop changing the list at some
    // point.
    for (std::size_t i = 0; i < list.size();) {
        auto* current = list[i];
        visit(*current);
        i = i < list.size() && list[i] == current ? i + 1 : 0;
    }
}

} // namespace

SceneObject::SceneObject(Scene& scene) : scene(&scene) {}
SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
    if (parent != nullptr && parent->IsDestroyed()) throw MissingObject(typeid(SceneObject));
    SceneObject* object = ObjectFactory::New(std::move(name), SceneManager::Active(), parent);
    object->RefreshActivity();
    return object;
}

// The result depends on `parent` and `scene`, so an object must be removed from its old list
// before either of them changes.
ObjectList& SceneObject::Siblings() const { return parent != nullptr ? parent->children : scene->roots; }

void SceneObject::SetActive(bool active) {
    if (activeSelf == active || IsDestroyed()) return;
    activeSelf = active;
    TreeChanged();
    RefreshActivity();
}

// Only this object and its ancestors get a new number. Code that watches a sibling or a child sees
// no change.
void SceneObject::TreeChanged() {
    for (SceneObject* at = this; at != nullptr; at = at->parent) ++at->treeVersion;
}

void SceneObject::RefreshActivity() {
    const bool wanted = activeSelf && !IsDestroyed() && (parent != nullptr ? parent->activeInScene : scene->live);
    // When the result is the same, the objects below can't be affected, so the walk ends here.
    // Otherwise the flag is set before the walks, because the children read it from their parent.
    if (wanted == activeInScene) return;
    activeInScene = wanted;
    WalkChanging(components, [wanted](Component& component) {
        component.Refresh();
        if (!wanted) component.StopRoutines();
    });
    WalkChanging(children, [](SceneObject& child) { child.RefreshActivity(); });
}

void SceneObject::MoveToScene(Scene& newScene) {
    scene = &newScene;
    for (SceneObject* child : children) child->MoveToScene(newScene);
}

void SceneObject::SetParent(SceneObject* newParent, bool keepWorldPlace) {
    if (newParent == parent || IsDestroyed()) return;
    // `IsBelow` is also true for the object itself, so this rules out every move that would close
    // a loop in the tree.
    if (newParent != nullptr && (newParent->IsDestroyed() || newParent->IsBelow(*this)))
        throw std::invalid_argument(Path() + " can't be moved below " + newParent->Path());

    if (keepWorldPlace) {
        // The world values must be read before `Move`, because they depend on the old parent.
        const glm::vec3 position = transform.Position();
        const glm::quat rotation = transform.Rotation();
        const glm::vec3 scale = transform.WorldScale();
        Move(newParent);
        transform.SetRotation(rotation);
        const glm::vec3 outer = parent != nullptr ? parent->transform.WorldScale() : glm::vec3(1);
        glm::vec3 own = transform.LocalScale();
        // A world scale of 2 below a parent with world scale 4 needs a local scale of 0.5. On an
        // axis where the parent's scale is 0, no local value could restore the old one, so the
        // current one stays.
        for (int i = 0; i < 3; ++i)
            if (outer[i] != 0) own[i] = scale[i] / outer[i];
        transform.SetLocalScale(own);
        transform.SetPosition(position);
    } else {
        Move(newParent);
    }
    RefreshActivity();
}

void SceneObject::Move(SceneObject* newParent) {
    // This call reaches the old ancestors. `MoveBelow` repeats it for the new ones, once `parent`
    // has changed.
    TreeChanged();
    Siblings().Remove(this);
    if (newParent != nullptr && newParent->scene != scene) MoveToScene(*newParent->scene);
    MoveBelow(newParent);
    for (std::size_t i = 0; i < components.size(); ++i)
        components[i]->Call(&Component::OnParentChanged, "OnParentChanged");
}

void SceneObject::MoveBelow(SceneObject* newParent) {
    parent = newParent;
    Siblings().Add(this);
    TreeChanged();
    transform.parent = parent != nullptr ? &parent->transform : nullptr;
    transform.Changed();
}

// "Header/Coins/Amount" is split into "Header" and "Coins/Amount", and the rest is looked up below
// the child. If several children are called "Header", the next one is tried when the rest isn't
// found. Inactive objects are found too.
SceneObject* SceneObject::Find(std::string_view path) const {
    const std::size_t slash = path.find('/');
    for (SceneObject* child : children) {
        if (child->name != path.substr(0, slash)) continue;
        if (slash == std::string_view::npos) return child;
        if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// A match deep below the first child is found before a second child that has the name itself.
SceneObject* SceneObject::FindDeep(std::string_view wanted) const {
    for (SceneObject* child : children) {
        if (child->name == wanted) return child;
        if (SceneObject* found = child->FindDeep(wanted)) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::Child(std::size_t index) const {
    if (index >= children.size()) throw std::out_of_range(Path() + " has no child " + std::to_string(index));
    return children[index];
}

int SceneObject::SiblingIndex() const { return static_cast<int>(Siblings().IndexOf(this)); }

void SceneObject::SetSiblingIndex(int index) {
    ObjectList& siblings = Siblings();
    siblings.Remove(this);
    // The object is already out of the list here, so the limit is the last place. Among four
    // siblings, index 10 becomes 3, and a negative index becomes 0.
    siblings.Insert(static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(siblings.size()))), this);
    TreeChanged();
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
    for (const SceneObject* at = this; at != nullptr; at = at->parent)
        if (at == &ancestor) return true;
    return false;
}

// Compares exact types, so a component of a derived type doesn't fulfil the need.
static bool Lacks(const SceneObject& object, const ComponentType* needed) {
    const auto isNeeded = [needed](const Component* component) { return &component->Type() == needed; };
    const auto components = object.Components();
    return needed != nullptr && std::none_of(components.begin(), components.end(), isNeeded);
}

Component* SceneObject::Attach(const ComponentType& type) {
    if (Lacks(*this, type.needs)) Attach(*type.needs);
    std::unique_ptr<Component> made = type.create();
    if (!made) throw std::invalid_argument("A component of the abstract type " + type.name + " can't be created");
    // The component keeps a pointer to its type, so `type` must outlive it. Until `release`, the
    // local pointer still owns the component and deletes it if adding it to the list throws.
    made->object = this;
    made->type = &type;
    components.push_back(made.get());
    TreeChanged();
    return made.release();
}

Component* SceneObject::AddComponent(const ComponentType& type) {
    if (Lacks(*this, type.needs)) AddComponent(*type.needs); // the needed component must be created and enabled first
    Component* component = Attach(type);
    component->Refresh();
    return component;
}

std::string SceneObject::Path() const { return parent != nullptr ? parent->Path() + "/" + name : name; }

// ---------------------------------------------------------------- destroying

void SceneObject::ForgetTree() {
    ForgetRefs();
    for (Component* component : components) component->ForgetRefs();
    for (SceneObject* child : children) child->ForgetTree();
}

// An object's components end before those of its children. The memory remains until
// `SceneLoop::FreeDestroyed`, so loops further up the stack can still compare and skip these
// pointers.
void SceneObject::DestroyTree() {
    activeInScene = false;
    for (std::size_t i = 0; i < components.size(); ++i) components[i]->End();
    for (std::size_t i = 0; i < children.size(); ++i) children[i]->DestroyTree();
    SceneLoop::FreeLater(this);
}

void Destroy(SceneObject* object) {
    if (object == nullptr || object->IsDestroyed()) return;
    object->TreeChanged();
    object->Siblings().Remove(object);
    // References to the whole branch become null before the first callback runs, so no `OnDestroy`
    // can reach a half-destroyed neighbor through one.
    object->ForgetTree();
    object->DestroyTree();
}

void Destroy(Component* component) {
    if (component == nullptr || component->IsDestroyed()) return;
    component->object->TreeChanged();
    std::erase(component->object->components, component);
    component->ForgetRefs();
    component->End();
}

} // namespace engine
