#pragma once

#include <string>
#include <vector>

namespace testers {

/// A text that testers see above the running game. It registers itself like an option, ignores touches, and is updated
/// twice a second. Without `--testers`, it does nothing.
///
///     const testers::Overlay adEvents{"AdEvents", [] { return showsAdEvents; }, &ListAdEvents};
class Overlay {
public:
    Overlay(const char* name, bool (*isShown)(), std::string (*text)()) : name(name), isShown(isShown), text(text) {
        All().push_back(this);
    }
    Overlay(const Overlay&) = delete;
    ~Overlay() { std::erase(All(), this); }

    static std::vector<const Overlay*>& All() {
        static std::vector<const Overlay*> all;
        return all;
    }

    const char* const name;
    bool (*const isShown)();
    std::string (*const text)(); ///< May contain markup.
};

} // namespace testers
