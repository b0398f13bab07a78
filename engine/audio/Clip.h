#pragma once

#include "engine/audio/Sound.h"
#include "engine/core/Task.h"

#include <cstdint>
#include <vector>

namespace engine {

/// A decoded sound. Its data may be read once `loading` is done.
struct Sound::Clip {
    std::shared_ptr<Task> loading;
    Mix_Chunk* chunk = nullptr; ///< None when it couldn't be read, or nobody hears it.
    double seconds = 0;
    std::vector<std::uint8_t> samples; ///< Of a chunk that doesn't own them.

    ~Clip();
    void Decode(const std::string& name);
};

} // namespace engine
