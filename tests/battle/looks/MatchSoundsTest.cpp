#include "game/battle/looks/AudioBridge.h"
#include "game/battle/perks/RscManager.h"
#include "game/device/AudioManager.h"
#include "game/ui/framework/NbButton.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;

namespace {

class MatchSounds : public testing::Test, public engine::Subscriber {
protected:
    MatchSounds() {
        AudioManager::Create();
        AudioManager::onEffectPlayedE.Subscribe(this, [this](const engine::Sound& sound, float) {
            heard.push_back(sound.Name().substr(std::string_view("Sounds/").size()));
            times.push_back(engine::Time::Real());
        });
        match.Start(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    }
    int Count(const std::string& clip) const { return static_cast<int>(std::ranges::count(heard, clip)); }
    static std::string Playing() {
        std::string all;
        for (const char* track : {"Duel_March", "Duel_Lanterns", "Duel_Gallop", "Match_Music", "Boss_Music"})
            if (AudioManager::IsMusicPlaying(track)) all += track;
        return all;
    }

    MatchDriver match;
    std::vector<std::string> heard;
    std::vector<double> times;
};

TEST_F(MatchSounds, MergesRiseWithLevel) {
    for (const auto& [level, clip] : {std::pair(0, 1), {4, 5}, {5, 6}, {9, 6}, {-1, 6}}) {
        AudioBridge::OnTowerMerged(level);
        EXPECT_EQ(heard.back(), fmt::format("Match_TowerMergedLevel{}", clip));
    }
}

TEST_F(MatchSounds, HitsVaryAndNeverPileUp) {
    for (int node = 0; node < 30; ++node) MatchDriver::Build(node % 6, node % 15, node % 5, node < 15);
    match.PlayIntro();
    heard.clear();
    times.clear();
    for (int step = 0; step < 500; ++step) {
        for (UnitCreep* creep : Waves::Creeps(true)) creep->hp = 1e6;
        for (UnitCreep* creep : Waves::Creeps(false)) creep->hp = 1e6;
        match.game.PlayFrames();
    }
    for (const char* variant : {"", "_2", "_3"}) EXPECT_GT(Count(std::string("Match_TowerFiredLevel3") + variant), 5);
    constexpr std::size_t tooMany = 10;
    for (std::size_t first = 0; first + tooMany < times.size(); ++first)
        ASSERT_GT(times[first + tooMany] - times[first], 0.1);
}

TEST_F(MatchSounds, OneMusicTrackPlaysAtATime) {
    EXPECT_EQ(Count("Match_Found"), 1);
    match.game.Wait(1.1);
    EXPECT_EQ(Playing(), "Match_Music");
    match.PlayIntro();
    match.game.Wait(1.1);
    EXPECT_NE(Playing(), "");
    EXPECT_EQ(Count("Match_BossRollEnd"), 1);
    for (const auto& [index, track] : {std::pair(-3, "Duel_March"), {99, "Boss_Music"}, {99, "Boss_Music"}}) {
        AudioBridge::PlayGameMusic(index);
        AudioBridge::StopMusic("Match_Music"); // has no effect, since other music is playing
        match.game.Wait(1.1);
        EXPECT_EQ(Playing(), track);
    }

    GameControl::LostLife(1, true);
    GameControl::LostLife(1, false);
    GameControl::LostLife(2, false);
    match.game.Wait(1.1);
    for (const char* clip : {"Match_LostLife", "Match_OpponentLostLife", "Match_GameOver"})
        EXPECT_EQ(Count(clip), 1) << clip;
    EXPECT_EQ(Playing(), "");
}

TEST_F(MatchSounds, OnlyRefusedTapsSoundLikeErrors) {
    match.PlayIntro();
    MatchDriver::Build(0, 0);
    for (const char* key : {"BuildKey", "Deck/Card1"}) {
        RscManager::SetRsc({100, 0}, true, true);
        while (match.game.Get<NbButton>(key).IsInteractable()) match.game.Tap(key); // until there are too few hammers
        EXPECT_EQ(Count("UI_Error"), 0) << key;
        match.game.Tap(key);
        EXPECT_EQ(Count("UI_Error"), 1) << key;
        heard.clear();
    }
}

TEST_F(MatchSounds, LeftAndUnseenMatchesAreSilent) {
    match.PlayIntro();
    match.Start(MatchDriver::Duel());
    heard.clear();
    MatchDriver::Build(0, 0);
    match.PlayIntro();
    EXPECT_EQ(Playing(), "");
    EXPECT_TRUE(heard.empty());
}

} // namespace
