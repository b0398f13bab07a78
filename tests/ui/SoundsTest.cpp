#include "engine/audio/AudioSource.h"
#include "engine/scene/Scene.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/device/AudioManager.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace {

const engine::AudioSource& Track(const char* clip) {
    for (const auto* source : engine::SceneManager::FindAll<engine::AudioSource>())
        if (source->sound.Name().ends_with(clip)) return *source;
    throw std::runtime_error("Nobody plays that");
}

} // namespace

TEST(GameSounds, MusicFadesAndTheNewestFadeWins) {
    GameDriver game;
    AudioManager::FadeIn("Menu_Music", 1, 1); // nobody is there to play it
    AudioManager::Create();
    AudioManager::FadeIn("Menu_Music", 0.8f, 1);
    game.Wait(0.5);
    const engine::AudioSource& music = Track("Menu_Music");
    const float half = music.volume;
    EXPECT_TRUE(half > 0.1f && half < 0.8f);
    AudioManager::FadeOut("Menu_Music", 2);
    game.Frames(2);
    EXPECT_NEAR(music.volume, half, 0.1f);
    AudioManager::FadeIn("Menu_Music", 0.8f, 0.5);
    game.Wait(3);
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_FLOAT_EQ(music.volume, 0.8f);
    AudioManager::FadeOut("Menu_Music", 0.5);
    game.Wait(1);
    EXPECT_FALSE(music.IsPlaying());
    AudioManager::PlayMusic("Menu_Music");
    EXPECT_GT(music.volume, 0);
    game.ExpectError("Sound Menu_Musik not found!");
    AudioManager::PlaySFX("Menu_Musik");
}

TEST(GameSounds, EachSwitchSilencesItsOwnKind) {
    GameDriver game;
    NbPrefs::SetFloat("SfxVolume", 0.5f, true); // an old version had a slider
    AudioManager::Create();
    AudioManager::PlayMusic("Menu_Music");
    EXPECT_TRUE(AudioManager::MuteSFX());
    EXPECT_FALSE(Track("Menu_Music").mute);
    AudioManager::ChangeAudioSettings(false, true);
    EXPECT_FALSE(AudioManager::MuteSFX());
    EXPECT_TRUE(Track("Menu_Music").mute);
    EXPECT_TRUE(Track("Menu_Music").IsPlaying()); // to be heard at once when it is switched on again
}
