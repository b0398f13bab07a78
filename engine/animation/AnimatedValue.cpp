#include "engine/animation/AnimatedValue.h"

#include "engine/core/Log.h"
#include "engine/core/PassingFields.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "engine/values/Color.h"

#include <algorithm>

namespace engine {
namespace {

/// Visits a single field of a component, given by its name.
class OneField : public PassingFields {
public:
    explicit OneField(const char* name) : name(name) {}

protected:
    bool Enter(const char* entered, void* address, AssignFunction assign) override {
        if (name != std::string_view(entered)) return false;
        Found(address, assign);
        return true;
    }
    virtual void Found(void*, AssignFunction) {}

    std::string_view name;
};

/// Finds the field's address and type.
class FieldFinder : public OneField {
public:
    using OneField::OneField;
    void* address = nullptr;
    float* floats = nullptr;
    int count = 0;
    bool* flag = nullptr;
    std::string text;

protected:
    void Found(void* field, AssignFunction assign) override {
        address = field;
        if (assign != ColorAssign()) return;
        floats = &static_cast<Color*>(field)->r;
        count = 4;
    }
    void Value(bool& value) override { flag = &value; }
    void Value(float& value) override { floats = &value, count = 1; }
    void Value(std::int64_t& value) override { text = std::to_string(value); }
    void Value(std::string& value) override { text = value; }
    void Numbers(float* values, int size) override { floats = values, count = size; }

private:
    /// Returns the assign function that all colour fields have, to recognise them. Colours are visited as strings, but
    /// an animation has to change them gradually.
    static AssignFunction ColorAssign() {
        struct Probe : OneField {
            Probe() : OneField("color") {}
            void Found(void*, AssignFunction assign) override { found = assign; }
            AssignFunction found = nullptr;
        };
        static const AssignFunction assign = [] {
            Probe probe;
            Color color;
            probe("color", color);
            return probe.found;
        }();
        return assign;
    }
};

class TextWriter : public OneField {
public:
    TextWriter(const char* name, const std::string& text) : OneField(name), text(text) {}
    bool Reading() const override { return true; }

protected:
    void Value(std::int64_t& value) override { ReadText(text, value); }
    void Value(std::string& value) override { value = text; }
    void Choice(std::int64_t& value, const Enumeration& names) override { value = names.Parse(text); }

private:
    const std::string& text;
};

} // namespace

AnimatedValue::AnimatedValue(SceneObject& root, const std::string& path, const std::string& property)
    : object(path.empty() ? &root : root.Find(path)), path(path), property(property) {
    static constexpr std::pair<std::string_view, Kind> ofObjects[] = {
        {"move", Kind::Move}, {"turn", Kind::Turn}, {"scale", Kind::Scale}, {"active", Kind::Active}};
    const auto known =
        std::find_if(std::begin(ofObjects), std::end(ofObjects), [&](auto& each) { return each.first == property; });
    if (object && known != std::end(ofObjects)) kind = known->second;
    else if (object) FindField();
    if (kind == Kind::Move && object->GetComponent<RectTransform>() != nullptr) kind = Kind::MoveRect;
    if (kind == Kind::Nothing) Log::Warning("{}: there is no {} to animate at '{}'", root.Path(), property, path);
}

void AnimatedValue::FindField() {
    const std::size_t dot = property.find('.');
    fieldName = dot == std::string::npos ? property : property.substr(dot + 1);
    const auto look = [&](const char* name) {
        for (Component* each : object->Components()) {
            if (dot != std::string::npos && !each->Is(property.substr(0, dot))) continue;
            FieldFinder finder(name);
            each->Describe(finder);
            if (finder.address == nullptr) continue;
            component = each;
            kind = finder.flag != nullptr ? Kind::Flag : finder.floats != nullptr ? Kind::Floats : Kind::Text;
            field = finder.flag != nullptr ? static_cast<void*>(finder.flag) : finder.floats;
            count = finder.count;
            return true;
        }
        return false;
    };
    if (look(fieldName.c_str()) || fieldName != "alpha" || !look("color")) return;
    field = &static_cast<float*>(field)[3];
    count = 1;
}

void AnimatedValue::Remember() {
    if (!object || (field != nullptr && !component)) return;
    const Transform& place = object->transform;
    if (kind == Kind::MoveRect) rest = glm::vec4(lastPlace = RectTransform::Of(*object).AnchoredPosition(), 0, 0);
    else if (kind == Kind::Move) rest = glm::vec4(place.LocalPosition(), 0);
    else if (kind == Kind::Turn) rest = glm::vec4(place.LocalAngles(), 0);
    else if (kind == Kind::Scale) rest = glm::vec4(place.LocalScale(), 0);
    else if (kind == Kind::Active) rest.x = object->IsActiveSelf();
    else if (kind == Kind::Flag) rest.x = *static_cast<bool*>(field);
    else if (kind == Kind::Floats) std::copy_n(static_cast<float*>(field), count, &rest.x);
    else if (kind == Kind::Text && component) {
        FieldFinder finder(fieldName.c_str());
        component->Describe(finder);
        restText = lastText = finder.text;
    }
}

void AnimatedValue::Write(const glm::vec4& value, const std::string& text) {
    if (!object || (field != nullptr && !component)) return;
    Transform& place = object->transform;
    if (kind == Kind::Move) place.SetLocalPosition(glm::vec3(rest + value));
    else if (kind == Kind::MoveRect) MoveRect(value);
    else if (kind == Kind::Turn) place.SetLocalAngles(glm::vec3(rest + value));
    else if (kind == Kind::Scale) place.SetLocalScale(glm::vec3(rest * value));
    else if (kind == Kind::Active) object->SetActive(value.x >= 0.5f);
    else if (kind == Kind::Floats) WriteFloats(value);
    else if (kind == Kind::Text) WriteText(text);
    else if (kind == Kind::Flag && *static_cast<bool*>(field) != (value.x >= 0.5f)) {
        *static_cast<bool*>(field) = value.x >= 0.5f;
        component->FieldsChanged();
    }
}

void AnimatedValue::MoveRect(const glm::vec3& offset) {
    RectTransform& rect = RectTransform::Of(*object);
    // If a layout group or other code has moved the rectangle meanwhile, `offset` is relative to its new position.
    const glm::vec2 now = rect.AnchoredPosition();
    for (int axis = 0; axis < 2; ++axis)
        if (now[axis] != lastPlace[axis]) rest[axis] = now[axis];
    lastPlace = glm::vec2(rest) + glm::vec2(offset);
    rect.SetAnchoredPosition(lastPlace);
}

void AnimatedValue::WriteFloats(const glm::vec4& value) {
    auto* floats = static_cast<float*>(field);
    if (std::equal(floats, floats + count, &value.x)) return;
    std::copy_n(&value.x, count, floats);
    component->FieldsChanged();
}

void AnimatedValue::WriteText(const std::string& text) {
    if (!component || text == lastText) return;
    TextWriter writer(fieldName.c_str(), text);
    component->Describe(writer);
    lastText = text;
    component->FieldsChanged();
}

void AnimatedValue::Restore() {
    if (kind == Kind::Active && path.empty()) return; // an object that has hidden itself stays hidden
    if (kind == Kind::Move || kind == Kind::MoveRect || kind == Kind::Turn) Write(glm::vec4(0), {});
    else if (kind == Kind::Scale) Write(glm::vec4(1), {});
    else Write(rest, restText);
}

} // namespace engine
