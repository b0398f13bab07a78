#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/tween/Tween.h"
#include "game/core/SceneSingleton.h"

#include <map>
#include <string>

/// The game's sound player. It knows every sound by its name in "Sounds/sounds.json" and lives as long as the game:
///
///     AudioManager::PlaySFX("UI_Coins");
///     AudioManager::FadeIn("Menu_Music", 0.8f, 2);
///
/// Where there is none, in the boot or in a test of something else, every call is nothing.
class AudioManager : public SceneSingleton<AudioManager> {
public:
    /// The sounds of keys.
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
    static void PlaySFX(const std::string& name);

    // Music. It plays on silently while the player has switched it off.
    static void PlayMusic(const std::string& name); ///< A track that plays already goes on.
    static void StopMusic(const std::string& name);
    static void PauseMusic(const std::string& name);
    static void UnPauseMusic(const std::string& name);
    /// The newest fade of a track wins, and starts from the volume that it finds.
    static void FadeIn(const std::string& name, float targetVolume, float seconds);
    static void FadeOut(const std::string& name, float seconds);

    // The player's two switches, kept for the next start.
    static bool MuteSFX();
    static bool MuteMusic();
    static void ChangeAudioSettings(bool sfxMuted, bool musicMuted);

    /// Makes the player unless there is one.
    static void Create();
    void OnCreate() override;

private:
    struct Effect {
        engine::Sound sound;
        float volume = 1;
    };
    struct Track {
        engine::Ref<engine::AudioSource> source;
        float volume = 1;
        engine::Tween fade;
    };
    static Track* FindTrack(const std::string& name);
    void ApplySwitches();

    engine::Ref<engine::AudioSource> effectSource;
    std::map<std::string, Effect> effects;
    std::map<std::string, Track> music;
};
