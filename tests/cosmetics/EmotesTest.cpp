#include "engine/scene/Scene.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Seasons.h"
#include "game/goods/RewardKind.h"
#include "game/multiplayer/emotes/EmoteEventManager.h"
#include "game/opponents/EmoteAiManager.h"
#include "game/persistence/record/UserData.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

namespace {

bool Shows(const char* name) { return engine::SceneManager::FindObject(name) != nullptr; }

class Emotes : public testing::Test {
protected:
    MatchDriver match;
    GameDriver& game = match.game;

    /// Starts a duel against a bot of this type, and returns its emote logic.
    EmoteAI& Meet(EmoteAI::PlayerType temper) {
        game.StartGame();
        MatchDescription duel = MatchDriver::Duel();
        duel.opponent.driver = "RandomDriver";
        match.Start(duel, MatchDriver::Visible::Yes);
        match.PlayIntro();
        TDCore::GameControl::Instance()->life = 100; // without towers, the player would soon lose
        EmoteAI& bot = game.Get<TDCore::EmoteAiManager>("Emotes");
        bot.playerType = temper;
        return bot;
    }
};

} // namespace

TEST_F(Emotes, PlayerSendsOneAtATimeAndBotAnswers) {
    Meet(EmoteAI::PlayerType::Spammy);
    game.Tap("EmoteKey");
    game.Wait(5.1);
    EXPECT_FALSE(Shows("EmotePanel")) << "the panel must close by itself";

    game.Tap("EmoteKey");
    game.Wait(0.3);
    EXPECT_EQ(game.Find("EmoteKeys").Children().size(), 6u);
    EXPECT_FALSE(Shows("EmoteKey"));
    game.Tap("Emote3");
    EXPECT_TRUE(Shows("PlayerEmote") && !Shows("OpponentEmote"));
    game.Tap("EmoteKey");
    EXPECT_FALSE(Shows("EmotePanel"));

    game.WaitUntil([] { return Shows("OpponentEmote") && !Shows("PlayerEmote"); }, 11, "the bot's answer");
    game.Tap("EmoteKey");
    EXPECT_TRUE(Shows("EmotePanel")) << "the opponent's emote must not block the player's";
}

TEST_F(Emotes, BotSpreadsOutItsOwnEmotes) {
    EmoteAI& bot = Meet(EmoteAI::PlayerType::Quiet);
    EXPECT_EQ(bot.AIEmotes.size(), EmoteAI::emoteCount);
    bot.AIEmotes = {*CosmeticResources::GetEmote(3)};
    std::vector<double> times;
    EmoteEventManager::OnEmote.Subscribe(
        &bot, [&](const EmoteCosmetic&, bool) { times.push_back(TDCore::FightClock::Now()); });

    bot.QueueEmote(EmoteType::Happy);
    bot.StartRoutine(bot.GetMad(3));
    game.Wait(12);
    ASSERT_EQ(times.size(), 3u);
    EXPECT_NEAR(times[2] - times[0], 2 * EmoteAI::leastGap, 0.05);
}

TEST_F(Emotes, BotSendsLastWordOnce) {
    EmoteAI& bot = Meet(EmoteAI::PlayerType::Quiet);
    bot.AIEmotes = {*CosmeticResources::GetEmote(0), *CosmeticResources::GetEmote(3)};
    int sent = 0;
    EmoteEventManager::OnEmote.Subscribe(&bot, [&](const EmoteCosmetic&, bool) { ++sent; });
    for (int node = 0; node < 15; ++node) MatchDriver::Build(0, node, 4);
    TDCore::GameControl::Instance()->aiLife = 100;
    game.Wait(14);
    sent = 0; // the bot may have been angry about the boss or about falling behind
    game.Wait(6);
    EXPECT_EQ(sent, 0) << "the bot is far behind, but neither side is at its last life";

    TDCore::GameControl::Instance()->life = 1;
    game.Wait(12);
    EXPECT_EQ(sent, 1);
}

TEST_F(Emotes, EarnedCosmeticsAppearInMenu) {
    game.StartGame();
    UserData& player = *UserData::Instance();
    EXPECT_EQ(player.UnlockedAvatars(), std::vector({0, 1, 2}));
    const int gems = player.PremiumCurrency();

    constexpr int golem = 11;
    for (int kill = 0; kill < 5; ++kill) player.BossResult(golem, kill % 2, true, 0);
    player.CoopGameEnded({0, 1, 2, 3, 5}, 24);
    game.LoadScene("StandardMenu");
    EXPECT_EQ(player.UnlockedAvatars(), std::vector({0, 1, 2, 8})) << "the avatar for co-op needs one more wave";
    EXPECT_EQ(player.CurrentEmotes(), std::vector({0, 1, 2, 3, 4, 5, 6, -1}));
    EXPECT_EQ(player.PremiumCurrency(), gems) << "nothing may be given twice";

    const AvatarCosmetic& dragon = *CosmeticResources::GetAvatar(9);
    EXPECT_EQ(dragon.GetCosmeticName(), "Dragon");
    EXPECT_EQ(RewardLook::Of(RewardLine::Emote(9)).value().name.Get(), "Wink");
    EXPECT_EQ(dragon.unlockCondition.GetUnlockInfoString("txtAvatar").Get(), "Defeat the Dragon 5 times to unlock!");
    const int monthsToDecember = 12 - NbGameManager::GetUtcNow().Month();
    EXPECT_EQ(CosmeticResources::GetEmote(13)->unlockCondition.GetUnlockInfoString("txtEmote").Get(),
              fmt::format("Unlock in Season {}!", Seasons::Current() + monthsToDecember));
}

TEST(EmotesOfTwoPlayers, ShowOnSendersSide) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        for (const bool hostSends : {true, false}) {
            const bool sends = device.isHost == hostSends;
            device.WaitForOther();
            if (sends) EmoteEventManager::SendEmote(5000, true);
            if (sends) EmoteEventManager::SendEmote(1, true);
            device.game.Wait(1);
            EXPECT_EQ(Shows("PlayerEmote"), sends);
            EXPECT_EQ(Shows("OpponentEmote"), !sends);
            device.game.Wait(2);
        }
    });
}
