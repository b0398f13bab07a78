#pragma once

#include <memory>
#include <string>
#include <string_view>

struct Mix_Chunk;

namespace engine {

/// A sound resource, named by its path without extension ("Sounds/Card_Epic"). It is decoded in the background.
class Sound {
public:
    Sound() = default;
    explicit Sound(std::string name) : name(std::move(name)) {}

    bool IsEmpty() const { return name.empty(); }
    const std::string& Name() const { return name; }

    /// Starts to read the sound, so that it plays without delay later.
    void Load() const;
    /// Sounds stay in memory once they have been read. This frees the sound as soon as nothing else uses it.
    void Unload();
    /// Returns whether reading has ended. An unreadable sound becomes ready, too, but is silent and has no length.
    bool IsReady() const;
    double Seconds() const; ///< Returns 0 until the sound is ready.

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
