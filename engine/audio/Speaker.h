#pragma once

#include "engine/audio/Sound.h"

#include <cstdint>

namespace engine {

/// The device that makes sounds heard. Without a sound card all of it works silently.
class Speaker {
public:
    static constexpr int samplesPerSecond = 44100, outputs = 2;
    static constexpr double bytesPerSecond = samplesPerSecond * outputs * 2; ///< Of decoded sounds: 16 bits.

    /// A sound that is being heard; 0 is none. When too many play at once, the least important one-shot goes silent.
    using Voice = std::uint32_t;
    struct Settings {
        float volume = 1;
        int priority = 128; ///< 0 is the most important.
        bool loop = false;
    };

private:
    friend class AudioSource;
    friend class Sound;
    static bool IsHeard(); ///< There is a device; known once it is open.
    static void Open();    ///< On any thread, as it can take a tenth of a second. Before it no sound is ready to play.

    static Voice Play(const Sound& sound, const Settings& settings);
    static void SetVolume(Voice voice, float volume);
    static void SetPaused(Voice voice, bool paused);
    static void Stop(Voice voice);
};

} // namespace engine
