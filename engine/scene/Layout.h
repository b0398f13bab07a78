#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// Layouts are XML files in "layouts/" that describe scenes and templates:
///
///     <object name="Play" layout="ui/PrimaryButton" anchor="center" size="400,120">
///         <Button on.click="AudioSource.Play"/>
///         <object name="Label"> <Label text="Play"/> </object>
///     </object>
///
/// - An `object` element is an object. Its attributes are name, tag, layer, active, position, angles and scale, and in
///   the UI those of `RectTransform`.
/// - Any other element is a component. Its attributes are the fields in `Describe`, with lists and records as JSON.
/// - `#Name` refers to an object in the same layout, or to that object's component if the field needs one.
/// - `on.event="Component.Method(argument)"` binds a method in `Describe`. The game looks for the component on
///   the object and its ancestors, then in the layout, then in the loaded scenes. `#Name.Method` names the object
///   instead.
/// - `layout="..."` includes another layout as this object. What you write inside the element then changes the included
///   objects and components instead of adding new ones: a child with the same name, and a component of the same class
///   or a derived one. If your component's class derives from the included one's, yours replaces it.
/// - The root element of a scene is `scene`, and that of a template is `object`.
class Layout {
public:
    /// Returns the template with that name, which is read only once. Throws if it doesn't exist or can't be used.
    static SceneObject& Template(const std::string& name);
    static bool Exists(const std::string& name);
    /// Creates a layout's objects in the active scene. Called by `SceneManager`.
    static void BuildScene(const std::string& name);

    /// Returns the mistakes that were found in a layout, for tests.
    static std::vector<std::string> Check(const std::string& name);

    using AttributeReader = std::function<void(SceneObject& object, std::string_view value)>;
    /// Adds an attribute of `object` elements that only one part of the engine understands, with the function that
    /// reads it. If an object has several such attributes, they are read in the order in which they were added here,
    /// whatever their order in the file.
    static void AddObjectAttribute(std::string name, AttributeReader reader);

    /// Destroys all templates, so that changed files are read again.
    static void ForgetTemplates();
};

/// The name of a layout, as a field of a component or record.
class TemplateName {
public:
    TemplateName() = default;
    TemplateName(std::string name) : name(std::move(name)) {}
    const SceneObject& operator*() const { return Layout::Template(name); }
    explicit operator bool() const { return !name.empty() && Layout::Exists(name); }
    const std::string& ToText() const { return name; }
    void FromText(std::string_view text) { name = text; }
    bool operator==(const TemplateName&) const = default;

private:
    std::string name;
};

} // namespace engine
