#pragma once

#include "engine/audio/Sound.h"
#include "engine/core/Task.h"

#include <cstdint>
#include <vector>

namespace engine {

/// A decoded sound. Its data may only be read once `loading` is done.
struct Sound::Clip {
    std::shared_ptr<Task> loading;
    Mix_Chunk* chunk = nullptr; ///< Null if the sound wasn't decoded.
    double seconds = 0;
    std::vector<std::uint8_t> samples; ///< The samples' memory, if `chunk` doesn't own it.

    ~Clip();
    void Decode(const std::string& name);
};

} // namespace engine
