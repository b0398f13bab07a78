#pragma once

#include "engine/audio/Sound.h"

#include <cstdint>

namespace engine {

/// The audio device. Without a sound card, everything works silently.
class Speaker {
public:
    static constexpr int samplesPerSecond = 44100, outputs = 2;
    /// For decoded sounds, which have 16 bits per sample.
    static constexpr double bytesPerSecond = samplesPerSecond * outputs * 2;

    /// A sound that is playing, or 0 for none. If too many play at once, the least important one that doesn't loop is
    /// cut off. If the new sound is even less important, it isn't played.
    using Voice = std::uint32_t;
    struct Settings {
        float volume = 1;
        int priority = 128; ///< 0 is the most important.
        bool loop = false;
    };

private:
    friend class AudioSource;
    friend class Sound;
    /// Returns whether there is an audio device. This is only known once it is open.
    static bool IsHeard();
    /// Opens the device. This can take a tenth of a second, so don't do it on the main thread.
    static void Open();

    static Voice Play(const Sound& sound, const Settings& settings);
    static void SetVolume(Voice voice, float volume);
    static void SetPaused(Voice voice, bool paused);
    static void Stop(Voice voice);
};

} // namespace engine
