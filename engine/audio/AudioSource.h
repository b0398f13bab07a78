#pragma once

#include "engine/audio/Speaker.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {

/// Plays a sound: once, in a loop, or overlapping with itself. Its fields may change while it plays.
/// Sounds last as long in a test, or on a machine without a sound card, as they would be heard.
class AudioSource : public Component {
public:
    Sound sound;
    float volume = 1;
    int priority = 128; ///< 0 is the most important.
    bool loop = false;
    bool mute = false;
    bool playOnEnable = false;

    /// From the beginning; a paused source goes on where it was.
    void Play();
    /// Once and besides all that plays already.
    void PlayOneShot() { PlayOneShot(sound); }
    void PlayOneShot(const Sound& other, float volumeScale = 1);
    /// Ends everything that this source plays.
    void Stop();
    void Pause();
    void Resume();

    /// What `Play` started is still on its way and not paused.
    bool IsPlaying() const;
    /// Seconds into the sound that `Play` started.
    double Position() const;

    Event<> onEnded; ///< What `Play` started has played to its end.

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
