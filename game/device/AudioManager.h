#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "engine/tween/Tween.h"
#include "game/core/singletons/SceneSingleton.h"

#include <map>
#include <string>
#include <vector>

/// The game's sound player. It knows every sound by its name in "Sounds/sounds.json" and lives as long as the game:
///
///     AudioManager::PlaySFX("UI_Coins");
///     AudioManager::FadeIn("Menu_Music", 0.8f, 2);
///
/// Where there is none, in the boot or in a test of something else, every call is nothing.
class AudioManager : public SceneSingleton<AudioManager> {
public:
    /// The sounds of buttons.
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
    /// An effect with variants never sounds the same twice running. One with a least gap is dropped when it is asked
    /// for again too soon, so that thirty towers are no louder than five.
    static void PlaySFX(const std::string& name);
    inline static engine::Event<const engine::Sound&, float /*volume*/> onEffectPlayedE;

    // Music. It plays on silently while the player has switched it off. A track has several pieces, which follow
    // each other, and each time that it begins, it does so with the next one.
    static void PlayMusic(const std::string& name); ///< A track that plays already goes on.
    static void StopMusic(const std::string& name);
    static void PauseMusic(const std::string& name);
    static void UnPauseMusic(const std::string& name);
    /// The newest fade of a track wins, and starts from the volume that it finds.
    static void FadeIn(const std::string& name, float targetVolume, float seconds);
    static void FadeOut(const std::string& name, float seconds);
    /// Turns a track down to a third for so many game seconds, unless one is turned down already.
    static void LowerVolume(const std::string& name, float seconds);
    /// Plays, and isn't paused.
    static bool IsMusicPlaying(const std::string& name);

    // The player's two switches, kept for the next start.
    static bool MuteSFX();
    static bool MuteMusic();
    static void ChangeAudioSettings(bool sfxMuted, bool musicMuted);
    inline static engine::Event<> OnAudioSettingsChanged;

    /// Makes the player unless there is one.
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
        int piece = -1; ///< The one that plays, or will.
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
