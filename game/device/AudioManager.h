#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "engine/tween/Tween.h"
#include "game/core/singletons/SceneSingleton.h"

#include <map>
#include <string>
#include <vector>

/// Plays the sounds of the game by their names in "Sounds/sounds.json":
///
///     AudioManager::PlaySFX("UI_Coins");
///     AudioManager::FadeIn("Menu_Music", 0.8f, 2);
///
/// If there is no `AudioManager`, during start-up or in a test of something else, nothing is played.
class AudioManager : public SceneSingleton<AudioManager> {
public:
    /// Sounds of buttons and rewards.
    enum class AudioTypeEnum {
        Basic,
        Buy,
        Cancel,
        Forward,
        Backward,
        ReceiveCurrency,
        ReceiveChest,
        PickUp,
        SelectCar,
        SelectSkin,
        SelectMission
    };
    static void PlayPresetSFX(AudioTypeEnum type);
    /// Plays an effect. An effect with variants never plays the same one twice in a row. An effect with a minimum gap
    /// is skipped if it is requested again too soon, so that many towers aren't too loud.
    static void PlaySFX(const std::string& name);
    inline static engine::Event<const engine::Sound&, float /*volume*/> onEffectPlayedE;

    // Music. If the player has switched it off, it continues silently. A track can have several pieces, which follow
    // each other. Each start of the track plays the next piece, unless the last one was stopped within 10 seconds.
    static void PlayMusic(const std::string& name); ///< If the track is already playing, it continues.
    static void StopMusic(const std::string& name);
    static void PauseMusic(const std::string& name);
    static void UnPauseMusic(const std::string& name);
    /// The latest fade of a track replaces earlier ones.
    static void FadeIn(const std::string& name, float targetVolume, float seconds);
    static void FadeOut(const std::string& name, float seconds);
    /// Lowers a track to a third of its volume for `seconds` of game time, unless a track is already lowered.
    static void LowerVolume(const std::string& name, float seconds);
    /// Returns whether the track is playing and not paused.
    static bool IsMusicPlaying(const std::string& name);

    // The player's two switches, which are stored.
    static bool MuteSFX();
    static bool MuteMusic();
    static void ChangeAudioSettings(bool sfxMuted, bool musicMuted);
    inline static engine::Event<> OnAudioSettingsChanged;

    /// Creates the object that plays the sounds, unless it exists.
    static void Create();
    void OnCreate() override;

private:
    struct Effect {
        std::vector<engine::Sound> variants;
        float volume = 1, leastGap = 0;
        int lastVariant = 0;
        double silentUntil = 0; ///< In real time.
    };
    struct Track {
        engine::Ref<engine::AudioSource> source;
        std::vector<engine::Sound> pieces;
        float volume = 1;
        int piece = -1; ///< The piece that is playing, or will play next. -1 for a random one.
        engine::Tween fade;

        void Play();
        void Stop();
        void PlayNext();
    };
    static Track* FindTrack(const std::string& name);
    void ApplySwitches();

    engine::Ref<engine::AudioSource> effectSource;
    std::map<std::string, Effect> effects;
    std::map<std::string, Track> music;
    bool isLowered = false;
};
