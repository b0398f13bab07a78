#pragma once

#include <memory>
#include <string>
#include <string_view>

struct Mix_Chunk;

namespace engine {

/// A sound resource, named by its path without ending ("Sounds/Click"). It is read and decoded in the background.
class Sound {
public:
    Sound() = default;
    explicit Sound(std::string name) : name(std::move(name)) {}

    bool IsEmpty() const { return name.empty(); }
    const std::string& Name() const { return name; }

    /// Begins to read it, so that it plays without delay later.
    void Load() const;
    /// A sound that was read is kept for the whole run. This lets it go, as soon as nobody else holds it.
    void Unload();
    /// Reading has ended. A sound that can't be read is ready, too: it is silent and lasts no time.
    bool IsReady() const;
    double Seconds() const; ///< 0 until it is ready.

    const std::string& ToText() const { return name; }
    void FromText(std::string_view text) { *this = Sound(std::string(text)); }
    bool operator==(const Sound& other) const { return name == other.name; }

private:
    friend class Speaker;
    struct Clip;
    static std::shared_ptr<Clip>& Kept(const std::string& name);
    static std::shared_ptr<Clip> Find(const std::string& name);

    std::string name;
    mutable std::shared_ptr<Clip> clip;
};

} // namespace engine
