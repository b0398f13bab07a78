/*
 * Plays sound effects and music by name from a list that is read once. OnCreate sorts each entry
 * by `isLooping`: effects share one audio source, while each music track gets its own, so tracks
 * can fade and pause independently. The static methods look up the name and, without a manager, do
 * nothing or return false. A track moves on to its next piece whenever one ends. Mute switches
 * live in the preferences and are copied to the sources by ApplySwitches.
 */
#include "game/device/AudioManager.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/scene/Scene.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/transfer/SavedProgress.h"

using engine::AudioSource;

static const engine::Registered<AudioManager> registeredAudioManager;

namespace {

// Both keys store a number but serve as switches: ChangeAudioSettings writes 0 or 1, and anything
// below 1 counts as muted.
constexpr const char* sfxKey = "SfxVolume";
constexpr const char* musicKey = "MusicVolume";

struct AudioFile {
    std::string audioName;
    engine::Sound audioClip;
    float volume = 1;
    int priority = 128;
    bool isLooping = false; ///< Set for music, whose variants follow each other endlessly.
    bool playOnAwake = false;
    int variants = 1;   ///< The clips after the first end in "_2", "_3" and so on.
    float leastGap = 0; ///< Minimum number of seconds from one start to the next.

    // The first clip has no suffix, so numbering starts at 2: a clip "Click" with 3 variants gives
    // "Click", "Click_2" and "Click_3".
    std::vector<engine::Sound> Variants() const {
        std::vector<engine::Sound> all{audioClip};
        for (int i = 2; i <= variants; ++i) all.emplace_back(fmt::format("{}_{}", audioClip.Name(), i));
        return all;
    }
    void Describe(engine::Fields& f) {
        f("audioName", audioName)("audioClip", audioClip)("volume", volume)("priority", priority);
        f("isLooping", isLooping)("variants", variants)("leastGap", leastGap)("playOnAwake", playOnAwake);
    }
};

struct SoundList {
    std::vector<AudioFile> menuAudioFiles, menuMusic, inGameAudioFiles;
    void Describe(engine::Fields& f) {
        f("menuAudioFiles", menuAudioFiles)("menuMusic", menuMusic)("inGameAudioFiles", inGameAudioFiles);
    }
};

void NotFound(const std::string& name) { engine::Log::Error("Sound {} not found!", name); }

engine::Motion VolumeTo(AudioSource& source, float volume, float seconds) {
    return engine::Motion::Of(
        source, volume, seconds, [](const AudioSource& s) { return s.volume; },
        [](AudioSource& s, float value) { s.volume = value; });
}

} // namespace

void AudioManager::Create() {
    // Safe to call repeatedly, because a second manager is never made while one is available.
    if (!Available()) engine::SceneObject::Create("AudioManager")->AddComponent<AudioManager>();
}

void AudioManager::OnCreate() {
    SceneSingleton::OnCreate();
    // Keeps the object when scenes change, so music can go on from one scene to the next.
    engine::SceneManager::Keep(*object);
    effectSource = object->AddComponent<AudioSource>();
    const auto list = engine::FromJson<SoundList>(engine::Assets::Read("resources/Sounds/sounds.json"));
    for (const auto* files : {&list.menuAudioFiles, &list.menuMusic, &list.inGameAudioFiles})
        for (const AudioFile& file : *files) {
            // Only this flag decides between effect and track, whichever of the three lists the
            // entry is in.
            if (!file.isLooping) {
                effects.emplace(file.audioName, Effect{file.Variants(), file.volume, file.leastGap});
                continue;
            }
            auto* source = object->AddComponent<AudioSource>();
            source->priority = file.priority;
            // The handler below holds on to this reference, and so do fades and delayed calls.
            // `music` therefore has to be a container whose elements don't move when others are
            // added.
            Track& track = music[file.audioName] = {source, file.Variants(), file.volume};
            source->onEnded.Subscribe(this, [&track] { track.PlayNext(); });
        }
    ApplySwitches();
    SavedProgress::OnReplaced.Subscribe(this, &AudioManager::ApplySwitches); // the switches are part of the progress
    // A second pass, so that every sound is registered and the mute switches are set before the
    // first one starts.
    for (const auto* files : {&list.menuAudioFiles, &list.menuMusic, &list.inGameAudioFiles})
        for (const AudioFile& file : *files)
            if (file.playOnAwake) file.isLooping ? PlayMusic(file.audioName) : PlaySFX(file.audioName);
}

// ---------------------------------------------------------------- effects

void AudioManager::PlayPresetSFX(AudioTypeEnum type) { PlaySFX(fmt::format("ButtonSound_{}", engine::NameOf(type))); }

void AudioManager::PlaySFX(const std::string& name) {
    if (!Available()) return;
    const auto found = Instance()->effects.find(name);
    if (found == Instance()->effects.end()) return NotFound(name);
    Effect& effect = found->second;
    // Drops the call if effects are muted or the last start was too recent. With a `leastGap` of
    // 0.1 and a start at 5.0, calls before 5.1 are ignored. A muted call doesn't begin a new gap.
    if (Instance()->effectSource->mute || engine::Time::Real() < effect.silentUntil) return;
    effect.silentUntil = engine::Time::Real() + effect.leastGap;
    if (const int count = static_cast<int>(effect.variants.size()); count > 1)
        effect.lastVariant = (effect.lastVariant + engine::Random::Decoration().Range(1, count)) % count;
    Instance()->effectSource->PlayOneShot(effect.variants[effect.lastVariant], effect.volume);
    // Listeners only hear of effects that were really started, with the variant that was picked.
    onEffectPlayedE(effect.variants[effect.lastVariant], effect.volume);
}

// ---------------------------------------------------------------- music

void AudioManager::Track::Play() {
    // A negative `piece` means that none has been chosen yet, so the first one is random. After
    // that, the pieces follow in order.
    if (piece < 0) piece = engine::Random::Decoration().Range(0, static_cast<int>(pieces.size()));
    // Stop empties the source, so this loads the current piece again. A sound that is still there
    // is kept.
    if (source->sound.IsEmpty()) source->sound = pieces[piece];
    source->Play();
}

void AudioManager::Track::Stop() {
    constexpr double secondsToBeHeard = 10; // a piece that was only played for a few seconds is repeated
    // Left after 12 seconds, piece 2 of 3 (index 1) gives way to index 2 next time; left after 5
    // seconds, it starts again from the beginning. The remainder wraps the last piece round to the
    // first.
    if (source->Position() > secondsToBeHeard) ++piece %= static_cast<int>(pieces.size());
    source->Stop();
    // Emptying the source also makes the next Play take `pieces[piece]`, which may have changed
    // just above.
    std::exchange(source->sound, {}).Unload(); // a decoded minute takes ten megabytes
}

void AudioManager::Track::PlayNext() {
    // A piece without length would end as soon as it started, and the track would restart
    // endlessly.
    if (source->sound.Seconds() == 0) return; // it couldn't be read
    ++piece %= static_cast<int>(pieces.size());
    Stop();
    Play();
}

// Logs unknown names, but stays silent if there is no manager. Callers only have to check for
// nullptr.
AudioManager::Track* AudioManager::FindTrack(const std::string& name) {
    if (!Available()) return nullptr;
    const auto found = Instance()->music.find(name);
    if (found != Instance()->music.end()) return &found->second;
    NotFound(name);
    return nullptr;
}

void AudioManager::PlayMusic(const std::string& name) {
    Track* track = FindTrack(name);
    if (track == nullptr) return;
    // A fade-out that is still running would otherwise stop the track at its end. Music that
    // already plays goes on from where it is, at its listed volume.
    track->fade.Kill();
    track->source->volume = track->volume;
    if (!track->source->IsPlaying()) track->Play();
}

void AudioManager::StopMusic(const std::string& name) {
    Track* track = FindTrack(name);
    if (track == nullptr) return;
    track->fade.Kill();
    track->Stop();
}

void AudioManager::PauseMusic(const std::string& name) {
    if (Track* track = FindTrack(name)) track->source->Pause();
}
void AudioManager::UnPauseMusic(const std::string& name) {
    if (Track* track = FindTrack(name)) track->source->Resume();
}

void AudioManager::FadeIn(const std::string& name, float targetVolume, float seconds) {
    Track* track = FindTrack(name);
    if (track == nullptr) return;
    track->fade.Kill();
    // Only a track that isn't playing starts from silence. One that is playing, perhaps halfway
    // through a fade-out, moves from its present volume to the target without a jump.
    if (!track->source->IsPlaying()) {
        track->source->volume = 0;
        track->Play();
    }
    track->fade = engine::Tween::Start(Instance().Get(), VolumeTo(*track->source, targetVolume, seconds));
}

void AudioManager::FadeOut(const std::string& name, float seconds) {
    Track* track = FindTrack(name);
    if (track == nullptr) return;
    track->fade.Kill();
    // The track plays on until it's silent and only then stops. This relies on Kill not running
    // the completion, so that PlayMusic or FadeIn can call off the stop.
    track->fade = engine::Tween::Start(Instance().Get(), VolumeTo(*track->source, 0, seconds)).OnComplete([track] {
        track->Stop();
    });
}

void AudioManager::LowerVolume(const std::string& name, float seconds) {
    Track* track = FindTrack(name);
    // One flag serves all tracks: until the volume is restored, further calls are ignored, even
    // for another track. The name is checked first, so an unknown one doesn't set the flag, which
    // nothing would then reset.
    if (track == nullptr || std::exchange(Instance()->isLowered, true)) return;
    // A volume of 0.9 drops to 0.3 for the given time. Without the flag above, a second call would
    // divide it again, to 0.1.
    track->source->volume /= 3;
    Instance()->CallLater(seconds, [track] {
        track->source->volume = track->volume;
        Instance()->isLowered = false;
    });
}

bool AudioManager::IsMusicPlaying(const std::string& name) {
    const Track* track = FindTrack(name);
    return track != nullptr && track->source->IsPlaying();
}

// ---------------------------------------------------------------- switches

bool AudioManager::MuteSFX() { return NbPrefs::GetFloat(sfxKey, 1) < 1; }
// Without a stored value the default is 1, so sound is on for a new player.
bool AudioManager::MuteMusic() { return NbPrefs::GetFloat(musicKey, 1) < 1; }

void AudioManager::ChangeAudioSettings(bool sfxMuted, bool musicMuted) {
    // Both values are stored before ApplySwitches, which reads them back. They're also kept when
    // there is no manager, and its OnCreate then applies them.
    NbPrefs::SetFloat(sfxKey, sfxMuted ? 0 : 1);
    NbPrefs::SetFloat(musicKey, musicMuted ? 0 : 1);
    if (Available()) Instance()->ApplySwitches();
    OnAudioSettingsChanged();
}

// Mutes the sources without stopping any track, so switching music on again needs no restart.
void AudioManager::ApplySwitches() {
    effectSource->mute = MuteSFX();
    for (auto& [name, track] : music) track.source->mute = MuteMusic();
}
