#include "engine/audio/AudioSource.h"
#include "engine/scene/Scene.h"
#include "game/device/AudioManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>
#include <set>

namespace {

const engine::AudioSource& Track(const char* clip) {
    for (const auto* source : engine::SceneManager::FindAll<engine::AudioSource>())
        if (source->sound.Name().find(clip) != std::string::npos) return *source;
    throw std::runtime_error("No source plays this clip");
}

} // namespace

TEST(GameSounds, PiecesOfATrackTakeTurns) {
    GameDriver game({.frameSeconds = 0.25});
    AudioManager::Create();
    std::vector<std::string> heard;
    const auto listen = [&] {
        const engine::Sound piece = Track("Menu_Music").sound;
        game.WaitUntil([&] { return piece.IsReady(); }, 1e6);
        heard.push_back(piece.Name());
        EXPECT_GT(piece.Seconds(), 60) << piece.Name();
        return piece.Seconds();
    };
    AudioManager::PlayMusic("Menu_Music");
    game.Wait(listen() + 1); // until the piece has ended
    for (const double seconds : {30, 2, 0}) {
        listen();
        game.Wait(seconds);
        AudioManager::StopMusic("Menu_Music");
        AudioManager::PlayMusic("Menu_Music");
    }
    EXPECT_EQ(std::set(heard.begin(), heard.end()).size(), 3);
    EXPECT_EQ(heard[3], heard[2]); // the piece had hardly begun, so it plays again
}

TEST(GameSounds, NewestMusicFadeWins) {
    GameDriver game;
    AudioManager::FadeIn("Menu_Music", 1, 1); // there is no sound player yet
    AudioManager::Create();
    AudioManager::FadeIn("Menu_Music", 0.8f, 1);
    game.Wait(0.5);
    const engine::AudioSource& music = Track("Menu_Music");
    const float half = music.volume;
    EXPECT_TRUE(half > 0.1f && half < 0.8f);
    AudioManager::FadeOut("Menu_Music", 2);
    game.PlayFrames(2);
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

TEST(GameSounds, EachSwitchMutesItsOwnKind) {
    GameDriver game;
    NbPrefs::SetFloat("SfxVolume", 0.5f, true); // an old version had a slider
    AudioManager::Create();
    AudioManager::PlayMusic("Menu_Music");
    EXPECT_TRUE(AudioManager::MuteSFX());
    EXPECT_FALSE(Track("Menu_Music").mute);
    AudioManager::ChangeAudioSettings(false, true);
    EXPECT_FALSE(AudioManager::MuteSFX());
    EXPECT_TRUE(Track("Menu_Music").mute);
    EXPECT_TRUE(Track("Menu_Music").IsPlaying()); // so that it can be heard as soon as it is switched on again
}
