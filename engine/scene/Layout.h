#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// Layouts are XML files below "layouts/" that describe scenes and templates:
///
///     <object name="Play" layout="ui/PrimaryButton">
///         <Rect anchor="center" size="400, 120"/>
///         <Button on.click="Home.StartMatch"/>
///         <object name="Label"> <Label text="txtPlay"/> </object>
///     </object>
///
/// - An `object` element is an object: name, tag, layer, active, position, angles, scale. Any other element is a
///   component, its attributes are the described fields. Lists and records are written as JSON in the attribute.
/// - `#Name` points to an object of the same layout, or to the component of the wanted type on it.
/// - `on.event="Component.Method(argument)"` binds a described method: of the nearest such component on the object or
///   above, else anywhere in the layout, else in the loaded scenes. `#Name.Method` names the object.
/// - `layout="..."` puts another layout in this place, and what is written here changes what stands there: a child of
///   the same name, a component of this class or a derived one. One that this class refines gives way to it.
/// - A scene's root element is `scene`, a template's is `object`.
class Layout {
public:
    /// The template of that name, read once. Throws when there is none or it is wrong.
    static SceneObject& Template(const std::string& name);
    static bool Exists(const std::string& name);
    /// Fills the active scene. `SceneManager` calls it.
    static void BuildScene(const std::string& name);

    /// Everything that is wrong with a layout, for the test that checks them all.
    static std::vector<std::string> Check(const std::string& name);

    /// An attribute of objects that only one part of the engine understands is handed to it. Of several on an object
    /// the one that was added first is read first, whatever their order in the file.
    using AttributeReader = std::function<void(SceneObject& object, std::string_view value)>;
    static void AddObjectAttribute(std::string name, AttributeReader reader);

    /// Forgets all templates, so that changed files are read again.
    static void ForgetTemplates();
};

/// Names a layout in a field of a component or record.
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
