/*
 * Tests playback by the driver's clock, with a hum of one second written to a temporary folder and
 * loaded before each test. PlaysAfter lets time pass and tells whether the source still plays,
 * which places the end of a sound between two moments. The last tests decode an Ogg file and play
 * a missing sound.
 */
#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Vorbis.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>
#include <set>

using namespace engine;

namespace {

/// Returns a WAV file with a hum of this length: 8 bits, 8000 samples per second.
std::string Hum(double seconds) {
    const auto size = static_cast<std::uint32_t>(seconds * 8000);
    // Writes the lowest byte first, as WAV needs it: 8000 in 2 bytes is 40 1f.
    const auto number = [](std::uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i));
        return text;
    };
    // The first size counts what follows it: 4 bytes for WAVE, 24 for the format chunk and 8 for
    // the head of the data chunk make 36, plus the samples.
    std::string wav = "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
                      number(8000, 4) + number(8000, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4);
    // Samples are unsigned around 0x80, and 20 of each value make a period of 40, thus 200 Hz.
    for (std::uint32_t i = 0; i < size; ++i) wav += i / 20 % 2 ? '\x60' : '\xa0';
    return wav;
}

struct Sounds : testing::Test {
    GameDriver game;
    AudioSource* source = nullptr;

    void SetUp() override {
        const auto folder = Folders::Temporary() / "content";
        WriteFile(folder / "resources/Sounds/Hum.wav", Hum(1));
        Assets::AddFolder(folder);
        source = SceneObject::Create("Speaker")->AddComponent<AudioSource>();
        source->sound = Sound("Sounds/Hum");
        source->sound.Load();
        game.WaitUntil([&] { return source->sound.IsReady(); });
    }
    bool PlaysAfter(double seconds) {
        game.Wait(seconds);
        return source->IsPlaying();
    }
};

TEST_F(Sounds, PlayForTheirLength) {
    EXPECT_NEAR(source->sound.Seconds(), 1, 0.01);
    source->Play();
    EXPECT_TRUE(PlaysAfter(0.9));
    source->PlayOneShot(); // overlaps the first sound, and doesn't prolong it
    // At 1.1 seconds the first sound is over, while the one-shot would last until 1.9.
    EXPECT_FALSE(PlaysAfter(0.2));

    source->loop = true;
    source->Play();
    EXPECT_TRUE(PlaysAfter(2.5));
    EXPECT_NEAR(source->Position(), 0.5, 0.05);
    source->Stop();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(Sounds, PauseKeepsPosition) {
    source->Play();
    game.Wait(0.5);
    source->Pause();
    EXPECT_FALSE(PlaysAfter(5));
    // Goes on from 0.5: 0.4 later it is at 0.9, and 0.2 more pass the end.
    source->Play();
    EXPECT_TRUE(PlaysAfter(0.4));
    EXPECT_FALSE(PlaysAfter(0.2));
}

TEST_F(Sounds, EndWithTheirObjectButNotInPause) {
    Time::SetScale(0);
    source->Play();
    // Sounds run on while scaled time stands still.
    EXPECT_FALSE(PlaysAfter(1.1));
    source->Play();
    source->object->SetActive(false);
    source->object->SetActive(true);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(Sounds, OggFilesAreDecodedAndBrokenOnesRefused) {
    const std::string file = Assets::Read("resources/Sounds/UI_Coins.ogg");
    const auto asItIs = Vorbis::Decode(file, 44100, 1);
    EXPECT_GT(std::set(asItIs.begin(), asItIs.end()).size(), 100);
    // The decoded values come in pairs, 44100 of them per second.
    EXPECT_NEAR(Vorbis::Seconds(file), static_cast<double>(asItIs.size()) / 2 / 44100, 0.01);
    EXPECT_EQ(Vorbis::Decode(file, 44100, 2).size(), 2 * asItIs.size());
    EXPECT_NEAR(Vorbis::Decode(file, 22050, 1).size(), asItIs.size() / 2.0, 4);
    EXPECT_THROW(Vorbis::Decode(file.substr(0, 200), 44100, 2), std::runtime_error);
}

TEST_F(Sounds, MissingSoundIsLoggedAndEnds) {
    game.ExpectError("Sounds/None");
    source->sound = Sound("Sounds/None");
    source->Play();
    game.WaitUntil([&] { return !source->IsPlaying(); });
}

} // namespace
