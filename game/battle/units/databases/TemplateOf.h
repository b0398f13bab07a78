#pragma once

#include <string>
#include <string_view>

namespace TDCore {

/// Names a template of a database, such as a shot. It is looked up when it is first asked for:
/// T says where, with a static `const T* FindTemplate(const std::string& name)`.
template <class T> class TemplateOf {
public:
    TemplateOf() = default;
    explicit TemplateOf(std::string name) : name(std::move(name)) {}
    /// A template that is in no database.
    explicit TemplateOf(const T* found) : found(found) {}

    const T* Get() const {
        if (found == nullptr && !name.empty()) found = T::FindTemplate(name);
        return found;
    }
    explicit operator bool() const { return Get() != nullptr; }
    const T* operator->() const { return Get(); }

    const std::string& ToText() const { return name; }
    void FromText(std::string_view text) { *this = TemplateOf(std::string(text)); }

private:
    std::string name;
    mutable const T* found = nullptr;
};

} // namespace TDCore
