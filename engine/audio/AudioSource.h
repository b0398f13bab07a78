#pragma once

#include "engine/audio/Speaker.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {

/// Plays a sound: once, in a loop, or overlapping with itself. Changes of `volume` and `mute` also affect sounds that
/// are already playing. In tests and on machines without a sound card, sounds take as long as if they were audible.
class AudioSource : public Component {
public:
    Sound sound;
    float volume = 1;
    int priority = 128; ///< 0 is the most important.
    bool loop = false;
    bool mute = false;
    bool playOnEnable = false;

    /// Plays the sound from the beginning. If the source is paused, continues where it was.
    void Play();
    /// Plays the sound once, in addition to everything that is already playing.
    void PlayOneShot() { PlayOneShot(sound); }
    void PlayOneShot(const Sound& other, float volumeScale = 1);
    /// Stops everything that this source plays.
    void Stop();
    void Pause();
    void Resume();

    /// Returns whether the sound that `Play` started is playing, and not paused.
    bool IsPlaying() const;
    /// Returns how many seconds of the sound that `Play` started have passed.
    double Position() const;

    Event<> onEnded; ///< Raised when the sound that `Play` started has ended.

    void Describe(Fields& f) override;
    void OnCreate() override { sound.Load(); }
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override { Stop(); }
    void OnAppPause(bool paused) override;

private:
    struct Playing {
        Sound sound;
        float volumeScale = 1;
        bool oneShot = false;
        bool paused = false;
        double position = 0;
        Speaker::Voice voice = 0;
        bool heard = false;
    };
    Playing* Main();
    const Playing* Main() const { return const_cast<AudioSource*>(this)->Main(); }
    float VolumeOf(const Playing& playing) const { return mute ? 0 : volume * playing.volumeScale; }

    std::vector<Playing> playing;
};

} // namespace engine
