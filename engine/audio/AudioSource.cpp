/*
 * Keeps a list of the sounds that a component is playing and advances them once per frame. `Play`
 * and `PlayOneShot` only add an entry. `OnLateUpdate` hands it to the speaker once it is decoded,
 * then counts its position and removes it at the end. The end depends on this count and not on the
 * device, so sounds also end on time if they have no voice. At most one entry isn't a one-shot:
 * the main sound, to which `loop`, `IsPlaying`, `Position` and `onEnded` refer.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

namespace engine {

static const Registered<AudioSource> registeredAudioSource;

void AudioSource::Describe(Fields& f) {
    Component::Describe(f);
    f("sound", sound)("volume", volume)("priority", priority)("loop", loop)("mute", mute)("playOnEnable", playOnEnable);
    f.Method("Play", this, &AudioSource::Play);
    f.Method("PlayOneShot", this, static_cast<void (AudioSource::*)()>(&AudioSource::PlayOneShot));
    f.Method("Stop", this, &AudioSource::Stop);
}

void AudioSource::OnEnable() {
    if (playOnEnable) Play();
}

// The pointer leads into `playing`, so it is only valid until an entry is added or removed.
AudioSource::Playing* AudioSource::Main() {
    const auto found = std::find_if(playing.begin(), playing.end(), [](const Playing& each) { return !each.oneShot; });
    return found != playing.end() ? &*found : nullptr;
}

void AudioSource::Play() {
    if (!IsActive()) return;
    if (Playing* main = Main()) {
        // This continues everything that is paused, including one-shots.
        if (main->paused) return Resume();
        Speaker::Stop(main->voice);
        playing.erase(playing.begin() + (main - playing.data()));
    }
    sound.Load();
    playing.push_back({sound});
}

void AudioSource::PlayOneShot(const Sound& other, float volumeScale) {
    if (!IsActive() || other.IsEmpty()) return;
    // While the sound is loading, keep only one instance. Several would all begin at once, and be far too loud.
    if (!other.IsReady() && std::ranges::count(playing, other, &Playing::sound) > 0) return;
    playing.push_back({other, volumeScale, true});
}

void AudioSource::Stop() {
    // `onEnded` isn't raised here, since `OnLateUpdate` only compares the state before and after
    // its own removals.
    for (const Playing& each : playing) Speaker::Stop(each.voice);
    playing.clear();
}

void AudioSource::Pause() {
    for (Playing& each : playing) {
        // An entry that has no voice yet is marked, too, and `OnLateUpdate` then doesn't start it
        // until `Resume`.
        each.paused = true;
        Speaker::SetPaused(each.voice, true);
    }
}
void AudioSource::Resume() {
    for (Playing& each : playing) {
        each.paused = false;
        Speaker::SetPaused(each.voice, false);
    }
}

void AudioSource::OnAppPause(bool paused) {
    // Hardly any frames run while the app is paused, so positions barely advance. Only the device has to pause.
    for (const Playing& each : playing) Speaker::SetPaused(each.voice, paused || each.paused);
}

bool AudioSource::IsPlaying() const {
    const Playing* main = Main();
    return main != nullptr && !main->paused;
}

double AudioSource::Position() const {
    const Playing* main = Main();
    return main != nullptr ? main->position : 0;
}

void AudioSource::OnLateUpdate() {
    const bool wasPlaying = IsPlaying();
    std::erase_if(playing, [this](Playing& each) {
        if (each.paused || !each.sound.IsReady()) return false;
        const bool loops = loop && !each.oneShot;
        if (!each.heard) {
            // This is set even if the speaker returns no voice, so that the position advances from
            // the next frame on.
            each.heard = true;
            each.voice = Speaker::Play(each.sound, {VolumeOf(each), priority, loops});
            return false;
        }
        Speaker::SetVolume(each.voice, VolumeOf(each));
        each.position += Time::UnscaledDelta();
        const double length = each.sound.Seconds();
        if (each.position < length) return false;
        if (!loops || length <= 0) return true; // the device is slightly behind, and plays the rest by itself
        // The remainder is kept so that loops don't drift: with a length of 2 seconds, 2.01
        // becomes 0.01.
        each.position = std::fmod(each.position, length);
        return false;
    });
    // The handler runs after the removal is complete, so it may call `Play` and change the list.
    if (wasPlaying && !IsPlaying()) onEnded();
}

} // namespace engine
