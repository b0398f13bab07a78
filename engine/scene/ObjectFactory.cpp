/*
 * Builds, copies and rewires trees of objects before they become active. The work on fields goes
 * through Describe, which shows a component's fields to a visitor: FieldCopier and FieldHeir use
 * it twice, once to note where the values are and once to assign them, and ReferenceMover uses it
 * to exchange references. Callers assemble a tree with New, Add, Copy and Replace, and call
 * Release at the end if it should become active.
 */
#include "engine/scene/ObjectFactory.h"

#include "engine/core/PassingFields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <map>
#include <unordered_map>

namespace engine {
namespace {

/// Copies fields between two components of the same type: the first pass collects their addresses, the second assigns.
class FieldCopier : public PassingFields {
public:
    // Needs Describe to visit the fields of both components in the same order, because the n-th
    // field of `to` gets the n-th address from `from`. The state is reset first, since
    // ObjectFactory::Copy uses one copier for its whole tree.
    void Copy(Component& from, Component& to) {
        places.clear();
        next = 0;
        assigning = false;
        from.Describe(*this);
        assigning = true;
        to.Describe(*this);
    }

protected:
    bool Enter(const char*, void* field, AssignFunction assign) override {
        if (!assigning) places.push_back(field);
        else if (next < places.size()) assign(field, places[next++]);
        return false; // assigning a field copies everything inside it
    }

private:
    std::vector<void*> places;
    std::size_t next = 0;
    bool assigning = false;
};

/// Copies the fields of a component to one of a derived class, which may list its fields in any order.
class FieldHeir : public PassingFields {
public:
    // Matches fields by name, and only if their assign functions are the same too. Other fields of
    // `to` keep their values. `assigning` isn't reset, so each copy needs a new FieldHeir.
    void Copy(Component& from, Component& to) {
        from.Describe(*this);
        assigning = true;
        to.Describe(*this);
    }

protected:
    bool Enter(const char* name, void* field, AssignFunction assign) override {
        if (!assigning) inherited[name] = {field, assign};
        else if (const auto found = inherited.find(name); found != inherited.end() && found->second.second == assign)
            assign(field, found->second.first);
        return false;
    }

private:
    std::map<std::string, std::pair<void*, AssignFunction>> inherited;
    bool assigning = false;
};

/// Redirects references from originals to their copies or replacements.
class ReferenceMover : public PassingFields {
public:
    std::unordered_map<const Object*, Object*> copyOf;

protected:
    bool Enter(const char*, void*, AssignFunction) override { return true; }
    void Reference(AnyRef ref) override {
        Object* target = ref.get(ref.ref);
        if (target == nullptr) return;
        if (const auto found = copyOf.find(target); found != copyOf.end()) ref.set(ref.ref, found->second);
    }
};

} // namespace

SceneObject* ObjectFactory::New(std::string name, Scene& scene, SceneObject* parent) {
    // A parent's scene takes precedence over `scene`, so that a child starts in the same scene as
    // its parent.
    auto* object = new SceneObject(parent != nullptr ? *parent->scene : scene);
    object->name = std::move(name);
    object->MoveBelow(parent);
    return object;
}

Component* ObjectFactory::Add(SceneObject& object, const ComponentType& type) { return object.Attach(type); }

void ObjectFactory::SetActiveFlag(SceneObject& object, bool active) {
    object.activeSelf = active;
    object.TreeChanged();
}

void ObjectFactory::Release(SceneObject& object) { object.RefreshActivity(); }

void ObjectFactory::Replace(Component& general, Component& special) {
    // Fields come before references: if `general` refers to itself, `special` first inherits that
    // reference, and the walk below then redirects it to `special`.
    FieldHeir().Copy(general, special);
    ReferenceMover references;
    references.copyOf[&general] = &special;
    const auto moveIn = [&](const auto& self, SceneObject& tree) -> void {
        for (Component* component : tree.components) component->Describe(references);
        for (SceneObject* child : tree.children) self(self, *child);
    };
    // Starts at the topmost ancestor, because a component anywhere in the tree may refer to
    // `general`.
    SceneObject* root = general.object;
    while (root->parent != nullptr) root = root->parent;
    moveIn(moveIn, *root);

    std::vector<Component*>& components = general.object->components;
    // Turns `[general, other, special]` into `[special, other, general]`, so the rest keep their
    // order when `general` goes. Both must be in this list, or the swap would access its end.
    std::iter_swap(std::ranges::find(components, &general), std::ranges::find(components, &special));
    Destroy(&general);
}

SceneObject* ObjectFactory::Copy(const SceneObject& original, Scene& scene, SceneObject* parent) {
    ReferenceMover references;
    FieldCopier fields;
    std::vector<std::pair<Component*, const Component*>> made; // each copy with its original

    const auto copyTree = [&](const auto& self, const SceneObject& from, SceneObject* below) -> SceneObject* {
        SceneObject* to = New(from.name, scene, below);
        to->tag = from.tag;
        to->layer = from.layer;
        to->activeSelf = from.activeSelf;
        to->transform.SetLocalPosition(from.transform.LocalPosition());
        to->transform.SetLocalRotation(from.transform.LocalRotation());
        to->transform.SetLocalScale(from.transform.LocalScale());
        references.copyOf[&from] = to;
        for (Component* component : from.components) {
            Component* copy = to->Attach(*component->type);
            fields.Copy(*component, *copy);
            references.copyOf[component] = copy;
            made.emplace_back(copy, component);
        }
        for (const SceneObject* child : from.children) self(self, *child, to);
        return to;
    };
    SceneObject* copy = copyTree(copyTree, original, parent);
    // Needs the complete map, so it waits for the whole tree: a component on the root may refer to
    // a child that is copied later.
    for (const auto& [component, from] : made) component->Describe(references);
    // Runs last, so that OnCopied sees finished fields and references in the whole copy.
    for (const auto& [component, from] : made) component->OnCopied(*from);
    return copy;
}

static SceneObject* CopyWithSuffix(const SceneObject& original, SceneObject* parent) {
    if (original.IsDestroyed() || (parent != nullptr && parent->IsDestroyed()))
        throw MissingObject(typeid(SceneObject));
    SceneObject* copy = ObjectFactory::Copy(original, SceneManager::Active(), parent);
    copy->name += "(Clone)";
    return copy;
}

SceneObject* Instantiate(const SceneObject& original, SceneObject* parent) {
    SceneObject* copy = CopyWithSuffix(original, parent);
    ObjectFactory::Release(*copy);
    return copy;
}

SceneObject* InstantiateInactive(const SceneObject& original, SceneObject* parent) {
    SceneObject* copy = CopyWithSuffix(original, parent);
    // Switches off only the root and doesn't call Release. The children keep the flags that they
    // had in the original.
    ObjectFactory::SetActiveFlag(*copy, false);
    return copy;
}

} // namespace engine
