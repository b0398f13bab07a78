#pragma once

#include <string>
#include <vector>

namespace testers {

/// A text that testers read above the running game. It enrols itself like an option, takes no touches, and is asked
/// twice a second. Without `--testers` nobody asks.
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
    std::string (*const text)(); ///< May have the tags of a label.
};

} // namespace testers
