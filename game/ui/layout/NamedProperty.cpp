/*
 * Finds a field by running the component's own Describe with a PropertyFinder, which follows the
 * path name by name and acts on the field where the path ends. Get makes one pass that only looks.
 * Set makes such a pass first, then a second one that writes, and finally tells the component that
 * its fields have changed.
 */
#include "game/ui/layout/NamedProperty.h"

#include "engine/core/Text.h"

#include <cmath>

namespace {

/// Follows a path through a component's fields. Reads the field at its end, or writes to it if there is a new value.
class PropertyFinder : public engine::Fields {
public:
    PropertyFinder(std::string_view path, bool isPair, std::optional<glm::vec2> newValue)
        : names(engine::text::Split(path, '.')), isPair(isPair), newValue(newValue) {}

    bool exists = false;
    std::optional<glm::vec2> value; ///< Unset if the field has another type.

    // This is meant from the component's side: it reads its fields from the finder when there is a
    // new value to write.
    bool Reading() const override { return newValue.has_value(); }

private:
    // The depth counts the names matched so far. For "at.x", entering "at" makes it 1 and entering
    // "x" makes it 2, which is the whole path, so the field exists. At full depth, no further name
    // is accepted.
    bool Enter(const char* name, void*, AssignFunction) override {
        if (depth == names.size() || names[depth] != name) return false;
        exists |= ++depth == names.size();
        return true;
    }
    void Leave() override { --depth; }
    std::size_t List(std::size_t) override {
        isInList = true;
        return 0;
    }
    void EnterElement(std::size_t) override { depth += names.size() + 1; }

    template <class T> void Number(T& number) {
        if (depth != names.size() || isPair || isInList) return;
        // Writing 2.5 to an integer field stores 2, and 3.5 stores 4. The value reported
        // afterwards is the stored one.
        if (newValue) number = static_cast<T>(std::is_integral_v<T> ? std::nearbyint(newValue->x) : newValue->x);
        value = glm::vec2(static_cast<float>(number), 0);
    }
    void Value(std::int64_t& number) override { Number(number); }
    void Value(float& number) override { Number(number); }
    void Value(double& number) override { Number(number); }
    // Booleans, strings and references leave the value unset, so Get reports them as a wrong type.
    void Value(bool&) override {}
    void Value(std::string&) override {}
    void Reference(engine::AnyRef) override {}

    void Numbers(float* numbers, int count) override {
        if (isInList) return;
        if (depth == names.size() && isPair && count == 2) {
            if (newValue) numbers[0] = newValue->x, numbers[1] = newValue->y;
            value = glm::vec2(numbers[0], numbers[1]);
            return;
        }
        static constexpr const char* axes[] = {"x", "y", "z", "w"};
        // Offers each axis as a field of its own, so that "at.x" ends in Number. If the path
        // already ends at the vector, Enter refuses the axes and the value stays unset.
        for (int axis = 0; axis < count; ++axis) (*this)(axes[axis], numbers[axis]);
    }

    // These are views into the path, which must outlive the finder.
    std::vector<std::string_view> names;
    std::size_t depth = 0;
    bool isPair, isInList = false;
    std::optional<glm::vec2> newValue;
};

} // namespace

std::optional<glm::vec2> NamedProperty::Get(engine::Component& component, const std::string& path, bool isPair) {
    PropertyFinder finder(path, isPair, {});
    component.Describe(finder);
    if (!finder.exists)
        engine::Log::Error(
            "Error with additional key data in OrientationUpdater: No such property or field {} exists on "
            "component {} on gameObject {}",
            path, component.Type().name, component.object->name);
    else if (!finder.value)
        engine::Log::Error("Error with OrientationUpdater! Invalid type provided for property: {}. Required type is {}",
                           path, component.Type().name);
    return finder.value;
}

void NamedProperty::Set(engine::Component& component, const std::string& path, bool isPair, glm::vec2 value) {
    if (!Get(component, path, isPair)) return; // writing would empty a list at the end of the path
    PropertyFinder finder(path, isPair, value);
    component.Describe(finder);
    component.FieldsChanged();
}
