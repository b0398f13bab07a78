#pragma once

#include <string>
#include <string_view>

namespace TDCore {

/// Refers to a template in a database, such as a shot, by its name. The template is looked up on first use, with T's
/// static function `const T* FindTemplate(const std::string& name)`.
template <class T> class TemplateOf {
public:
    TemplateOf() = default;
    explicit TemplateOf(std::string name) : name(std::move(name)) {}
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
