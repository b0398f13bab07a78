/*
 * Turns XML layouts into trees of objects, either as templates that are kept and copied into other
 * layouts, or directly in a scene. Parse loads the document, and a Builder walks its elements in
 * file order, creating or changing objects and filling component fields through Describe. For an
 * include, BuildObject asks Layout::Template, which runs another Builder or returns a root that
 * the shared Templates already hold. Attribute readers must be registered before a layout that
 * uses them is built, or their attributes count as unknown.
 */
#include "engine/scene/Layout.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/ObjectFactory.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <set>

namespace engine {
namespace {

using json = nlohmann::ordered_json;

struct Templates {
    Scene scene{"Templates", false};
    std::map<std::string, SceneObject*> byName;
    // Names of the layouts that Template or Check is building at this moment. A nested Template
    // call that would read one of them again throws.
    std::set<std::string> beingRead;
    std::vector<std::pair<std::string, Layout::AttributeReader>> attributeReaders;
};
Templates& SharedTemplates() {
    static auto* templates = new Templates;
    return *templates;
}

std::string FileOf(const std::string& name) { return "layouts/" + name + ".xml"; }

/// Creates the objects of one file. Continues after most mistakes, so that a check can report several at once.
class Builder {
public:
    Builder(std::string name, Scene& scene) : name(std::move(name)), scene(scene) {}

    std::vector<std::string> mistakes;
    std::vector<SceneObject*> roots;

    // Creates the whole tree first and only then runs the queue, so that a reference may name an
    // object further down in the file. The callers pass a node of a temporary document that lives
    // just until this call ends, so nothing may keep the node for later.
    void Build(const pugi::xml_node& root) {
        if (std::string_view(root.name()) == "scene")
            for (const pugi::xml_node& child : root.children()) BuildObject(child, nullptr);
        else BuildObject(root, nullptr);
        for (const auto& resolve : later) resolve();
    }

private:
    void Mistake(std::string text) { mistakes.push_back(name + ": " + std::move(text)); }

    void BuildObject(const pugi::xml_node& element, SceneObject* parent) {
        if (std::string_view(element.name()) != "object") {
            Mistake(fmt::format("expected an <object> element, not <{}>", element.name()));
            return;
        }
        const std::string objectName = element.attribute("name").value();
        SceneObject* object = parent != nullptr && !objectName.empty() ? parent->Find(objectName) : nullptr;
        // An object that this file created isn't changed by a second element of the same name: two
        // `Star` elements below a plain object give two objects.
        if (object == nullptr || inThisFile.contains(object)) {
            object = nullptr;
            if (const auto other = element.attribute("layout")) {
                try {
                    object = ObjectFactory::Copy(Layout::Template(other.value()), scene, parent);
                } catch (const std::exception& error) {
                    // After a failed include, a plain object takes its place, so that the elements
                    // inside are still built and their mistakes are found too.
                    Mistake(error.what());
                }
            }
            if (object == nullptr) object = ObjectFactory::New("Object", scene, parent);
            // Only the root of an included copy is marked. Its descendants stay unmarked, so that
            // nested elements can find and change them.
            inThisFile.insert(object);
            if (parent == nullptr) roots.push_back(object);
        }
        SetAttributes(*object, element);
        for (const pugi::xml_node& child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            if (std::string_view(child.name()) == "object") BuildObject(child, object);
            else BuildComponent(child, *object);
        }
    }

    // Works in two passes: first the built-in attributes in file order, then the registered ones
    // in the order of registration. The first pass skips registered names, so that SetAttribute
    // doesn't report them as unknown.
    void SetAttributes(SceneObject& object, const pugi::xml_node& element) {
        const auto& readers = SharedTemplates().attributeReaders;
        for (const pugi::xml_attribute& attribute : element.attributes()) {
            const std::string_view key = attribute.name();
            if (std::any_of(readers.begin(), readers.end(), [&](const auto& reader) { return reader.first == key; }))
                continue;
            Try(object, attribute, [&] { SetAttribute(object, key, attribute.value()); });
        }
        for (const auto& [name, read] : readers)
            if (const auto attribute = element.attribute(name.c_str()))
                Try(object, attribute, [&] { read(object, attribute.value()); });
    }

    template <class Set> void Try(SceneObject& object, const pugi::xml_attribute& attribute, Set set) {
        try {
            set();
        } catch (const std::exception& error) {
            Mistake(fmt::format("{}, {}: {}", object.Path(), attribute.name(), error.what()));
        }
    }

    void SetAttribute(SceneObject& object, std::string_view key, std::string_view value) {
        if (key == "name") object.name = value;
        else if (key == "tag") object.tag = value;
        else if (key == "layer") object.layer = LayerMask::ReadLayer(value);
        else if (key == "active") ObjectFactory::SetActiveFlag(object, text::ParseBool(value));
        else if (key == "position") object.transform.SetLocalPosition(Vector(value));
        else if (key == "angles") object.transform.SetLocalAngles(Vector(value));
        else if (key == "scale") object.transform.SetLocalScale(Vector(value));
        else if (key != "layout") Mistake(fmt::format("{} has no attribute {}", object.Path(), key));
    }

    static glm::vec3 Vector(std::string_view value) {
        glm::vec3 vector{0};
        Fields::ReadText(value, vector);
        return vector;
    }

    /// Adds a component. If an included layout has already added a component of a base class, the new one replaces it.
    Component* AddComponent(SceneObject& object, const ComponentType& type) {
        // Attached first, because Replace needs both components on the object. The replaced one
        // has no functions waiting in `later`, as those belong to components in
        // `componentsOfThisFile`.
        Component* made = ObjectFactory::Add(object, type);
        for (Component* existing : object.Components())
            if (existing != made && !componentsOfThisFile.contains(existing) && existing->Type().matches(*made)) {
                ObjectFactory::Replace(*existing, *made);
                break;
            }
        return made;
    }

    void BuildComponent(const pugi::xml_node& element, SceneObject& object) {
        const ComponentType* type = ComponentType::Find(element.name());
        if (type == nullptr) {
            Mistake(fmt::format("unknown component: {}", element.name()));
            return;
        }
        // Change a component that comes from an included layout, but not one that this file has already added.
        Component* component = nullptr;
        for (Component* existing : object.Components())
            if (type->matches(*existing) && !componentsOfThisFile.contains(existing)) {
                component = existing;
                break;
            }
        if (component == nullptr) component = AddComponent(object, *type);
        // Marks changed components as well as new ones, so a second `AudioSource` element adds
        // another component instead of changing the first one again.
        componentsOfThisFile.insert(component);

        // Collects the attributes for the reader: `volume="0.5"` becomes the string `0.5` under
        // `volume`, and `on.click` becomes a record of bindings under `click`.
        json fields = json::object();
        for (const pugi::xml_attribute& attribute : element.attributes()) {
            const std::string key = attribute.name();
            if (key.starts_with("on.")) fields[key.substr(3)] = Bindings(attribute.value(), *component);
            else fields[key] = attribute.value();
        }
        std::set<std::string> known;
        JsonReader reader(fields);
        reader.OnEnter([&](const char* field) { known.insert(field); });
        reader.ResolveReferences([this, component](AnyRef ref, const std::string& target) {
            later.push_back([this, component, ref, target] { Resolve(ref, target, *component); });
        });
        try {
            component->Describe(reader.Root());
        } catch (const std::exception& error) {
            Mistake(fmt::format("{}: {}", component->DebugName(), error.what()));
            // Skips the search for unknown fields, because Describe may have stopped halfway, and
            // `known` would then lack valid names. FieldsChanged isn't queued either.
            return;
        }
        // Queued after the references that Describe has just added, so FieldsChanged runs once
        // this component's own references have been resolved. Those of components further down in
        // the file may still be unset at that time.
        later.push_back([component] { component->FieldsChanged(); });
        for (const auto& field : fields.items())
            if (!known.contains(field.key()))
                Mistake(fmt::format("{} has no field {}", component->DebugName(), field.key()));
    }

    /// Converts "AudioSource.Play; #Door.SetTrigger(Open)" into the JSON record of a `BoundEvent`.
    json Bindings(std::string_view written, Component& component) {
        json bindings = json::array();
        for (std::string_view call : text::Split(written, ';')) {
            call = text::Trim(call);
            if (call.empty()) continue;
            std::string_view argument;
            // For `#Door.SetTrigger(Open)`, the parenthesis is at index 16 of 22 characters, so
            // the argument has 22 - 16 - 2 = 4 characters, `Open`, and `#Door.SetTrigger` remains
            // as the call.
            if (const std::size_t open = call.find('('); open != std::string_view::npos && call.ends_with(')')) {
                argument = call.substr(open + 1, call.size() - open - 2);
                call = call.substr(0, open);
            }
            // Searches from the end, after the argument has been cut off, so that a dot in an
            // argument such as `0.5` doesn't split the call. Without a dot, the whole call is the
            // method.
            const std::size_t dot = call.rfind('.');
            const std::string_view target = dot == std::string_view::npos ? std::string_view() : call.substr(0, dot);
            json binding{{"method", call.substr(dot == std::string_view::npos ? 0 : dot + 1)}, {"argument", argument}};
            if (target.starts_with('#')) {
                binding["target"] = target;
            } else {
                binding["component"] = target;
                // The `@` tells Resolve to look for a component by its class. A bare `Play` gives
                // just `@`, which leads to the component's own object, because Has accepts any
                // component for an empty name.
                binding["target"] = "@" + std::string(target);
                if (!target.empty() && ComponentType::Find(target) == nullptr)
                    Mistake(fmt::format("{} calls {}, but that component is unknown", component.DebugName(), call));
            }
            bindings.push_back(std::move(binding));
        }
        return {{"bindings", std::move(bindings)}};
    }

    void Resolve(AnyRef ref, const std::string& target, Component& from) {
        // Bindings without `#` have the class of the component as their target. If this layout has no such component,
        // the reference stays unset, and the event looks for one in the loaded scenes.
        if (target.starts_with('@')) {
            if (SceneObject* found = Nearest(target.substr(1), from)) ref.set(ref.ref, found);
            return;
        }
        SceneObject* object = target == "#" ? from.object : FindInFile(target.substr(target.starts_with('#') ? 1 : 0));
        if (object == nullptr)
            Mistake(fmt::format("{} refers to {}, which isn't in this layout", from.DebugName(), target));
        else if (!ref.set(ref.ref, object))
            Mistake(fmt::format("{} refers to {}, which doesn't have the component that the field needs",
                                from.DebugName(), target));
    }

    static bool Has(const SceneObject& object, std::string_view component) {
        for (Component* each : object.Components())
            if (component.empty() || each->Is(component)) return true;
        return false;
    }
    // Looks at the component's own object and its ancestors first, then through the tree of each
    // root, depth first. A matching ancestor therefore wins over a match elsewhere in the layout.
    SceneObject* Nearest(std::string_view component, Component& from) const {
        for (SceneObject* at = from.object; at != nullptr; at = at->Parent())
            if (Has(*at, component)) return at;
        for (SceneObject* root : roots)
            if (SceneObject* found = Below(*root, component)) return found;
        return nullptr;
    }
    static SceneObject* Below(SceneObject& object, std::string_view component) {
        if (Has(object, component)) return &object;
        for (SceneObject* child : object.Children())
            if (SceneObject* found = Below(*child, component)) return found;
        return nullptr;
    }
    // Finds the first part of a path at a root or below it, and the rest from there: for
    // `Door/Handle`, it finds `Door` and then looks up `Handle` in it. If the rest is missing, the
    // next root is tried.
    SceneObject* FindInFile(std::string_view path) const {
        const std::size_t slash = path.find('/');
        const std::string_view first = path.substr(0, slash);
        for (SceneObject* root : roots) {
            SceneObject* found = root->name == first ? root : root->FindDeep(first);
            if (found != nullptr && slash != std::string_view::npos) found = found->Find(path.substr(slash + 1));
            if (found != nullptr) return found;
        }
        return nullptr;
    }

    std::string name;
    Scene& scene;
    std::set<const SceneObject*> inThisFile;
    std::set<const Component*> componentsOfThisFile;
    // Functions that need the finished tree, run in this order at the end of Build. They capture
    // pointers to this builder and its components, so both must still exist then.
    std::vector<std::function<void()>> later;
};

pugi::xml_document Parse(const std::string& name) {
    pugi::xml_document document;
    const std::string content = Assets::Read(FileOf(name));
    // load_buffer parses a copy of the text, so the document stays valid after `content` is gone.
    const auto result = document.load_buffer(content.data(), content.size());
    if (!result) throw std::runtime_error(fmt::format("{}, byte {}: {}", name, result.offset, result.description()));
    return document;
}

} // namespace

bool Layout::Exists(const std::string& name) {
    return SharedTemplates().byName.contains(name) || Assets::Has(FileOf(name));
}

void Layout::AddObjectAttribute(std::string name, AttributeReader reader) {
    SharedTemplates().attributeReaders.emplace_back(std::move(name), std::move(reader));
}

SceneObject& Layout::Template(const std::string& name) {
    Templates& templates = SharedTemplates();
    if (const auto found = templates.byName.find(name); found != templates.byName.end()) return *found->second;
    // If A includes B and B includes A, the inner call for A finds the name in the set and throws.
    // The Builder of B records that as a mistake and goes on with a plain object.
    if (!templates.beingRead.insert(name).second) throw std::runtime_error("The layout " + name + " contains itself");
    Builder builder(name, templates.scene);
    try {
        builder.Build(Parse(name).document_element());
    } catch (...) {
        // Without this, the next attempt after a failed read would be taken for a cycle.
        templates.beingRead.erase(name);
        throw;
    }
    templates.beingRead.erase(name);
    // Mistakes are logged, but the template can still be used if it has exactly one root.
    for (const std::string& mistake : builder.mistakes) Log::Error("{}", mistake);
    if (builder.roots.size() != 1)
        throw std::runtime_error("The layout " + name + " isn't a template: it needs exactly one root object");
    return *(templates.byName[name] = builder.roots.front());
}

// Leaves the new objects unreleased. If the file can't be parsed, the exception goes to the
// caller.
void Layout::BuildScene(const std::string& name) {
    Builder builder(name, SceneManager::Active());
    builder.Build(Parse(name).document_element());
    for (const std::string& mistake : builder.mistakes) Log::Error("{}", mistake);
}

std::vector<std::string> Layout::Check(const std::string& name) {
    Scene scene("Check", false);
    // Marks the name as Template does, so that an element that includes this same layout fails at
    // once and its mistake lands in the result, as long as no template of that name is kept.
    SharedTemplates().beingRead.insert(name);
    Builder builder(name, scene);
    try {
        builder.Build(Parse(name).document_element());
    } catch (const std::exception& error) {
        builder.mistakes.push_back(error.what());
    }
    for (SceneObject* root : builder.roots) Destroy(root);
    SharedTemplates().beingRead.erase(name);
    return builder.mistakes;
}

// The next use of a template reads its file again. References that Template returned earlier must
// not be kept past this call. The attribute readers stay registered.
void Layout::ForgetTemplates() {
    for (const auto& [name, root] : SharedTemplates().byName) Destroy(root);
    SharedTemplates().byName.clear();
}

} // namespace engine
