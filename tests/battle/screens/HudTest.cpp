#include "engine/scene/Layout.h"
#include "engine/window/Window.h"
#include "engine/world/Camera.h"
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/screens/intro/RandomBossRollIcon.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/multiplayer/match/MatchInterruptions.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/popups/NativeDialog.h"
#include "tests/battle/screens/VisibleMatch.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using namespace TDCore;

static std::size_t Towers() { return TowerManager::GetActiveTowerList(true).size(); }
/// Converts a position of the pointing hand, measured from the bottom of the screen, to one measured from the top.
static glm::vec2 FromAbove(glm::vec2 place) {
    return {place.x, static_cast<float>(engine::Window::Size().y) - place.y};
}

TEST(Hud, BuildButtonBuysWhenPressed) {
    VisibleMatch match;
    GameDriver& game = match.game;
    EXPECT_EQ(game.TextOf("BuildCost"), "0");
    game.Press(game.PositionOf("BuildKey"));
    EXPECT_EQ(Towers(), 1u);
    game.Release(game.PositionOf("BuildKey"));
    EXPECT_EQ(Towers(), 1u);
    EXPECT_EQ(game.TextOf("BuildCost"), "10");

    match.SetHammers(9);
    EXPECT_EQ(game.TextOf("Hammers"), "9");
    EXPECT_FALSE(game.Get<NbButton>("BuildKey").IsInteractable());
    game.Tap("BuildKey");
    EXPECT_EQ(Towers(), 1u);
    EXPECT_TRUE(match.ShowsText("Not enough Hammers"));
    game.Wait(2);

    match.SetHammers(5000);
    for (int press = 0; press < 16; ++press) game.Tap("BuildKey");
    EXPECT_EQ(Towers(), 15u);
    EXPECT_FALSE(game.Get<NbButton>("BuildKey").IsInteractable());
    EXPECT_EQ(match.Count("Messages", "TextMessage"), 0) << "a full board should need no message";
    TowerManager::RemoveTowerImmediate(match.TowerOn(3));
    EXPECT_TRUE(game.Get<NbButton>("BuildKey").IsInteractable());
}

TEST(Hud, ExperimentsAddShineAndHintForNewcomers) {
    for (VisibleMatch match; const int trophies : {299, 300}) {
        Experiments::Apply({{.experiment = "A", .stringname = "showBuildShine"},
                            {.experiment = "B", .stringname = "showBuildOverMergeHint"}},
                           [](const std::string& key) { return key == "showBuildShine" ? "2" : "1"; });
        GameController::match.player.trophies = trophies;
        GameControl::StartGame();
        match.SetHammers(50);
        match.SetHammers(100);
        EXPECT_EQ(match.Shows("BuildShine"), trophies == 299);
        EXPECT_EQ(match.Count("Messages", "TextMessage"), trophies == 299 ? 1 : 0);
        match.game.Wait(2);
    }
}

TEST(Hud, MessagesStackAndExpire) {
    VisibleMatch match;
    for (int i = 0; i < 6; ++i) onPopupMessageE("Message " + std::to_string(i), i == 0);
    EXPECT_EQ(match.Count("Messages", "TextMessage"), 6);
    match.game.Wait(2);
    EXPECT_EQ(match.game.TextOf("Messages"), "Message 0");
    EXPECT_EQ(match.Count("Messages", "TextMessage"), 1);
    match.game.Wait(3.5);
    EXPECT_EQ(match.Count("Messages", "TextMessage"), 0);
}

TEST(Hud, CardHasFourUpgrades) {
    VisibleMatch match;
    GameDriver& game = match.game;
    for (int level = 1; const int price : {100, 200, 400, 700}) {
        EXPECT_EQ(game.TextOf("Deck/Card2/Level"), "Lv. " + std::to_string(level++));
        EXPECT_EQ(game.TextOf("Deck/Card2/Price"), std::to_string(price));
        match.SetHammers(price - 1);
        game.Tap("Deck/Card2");
        EXPECT_EQ(match.Hammers(), price - 1);
        EXPECT_FALSE(match.Shows("Deck/Card2/Arrow"));
        match.SetHammers(price);
        EXPECT_TRUE(match.Shows("Deck/Card2/Arrow"));
        EXPECT_FALSE(match.Shows("Deck/Card2/Shine")) << "a tower is the better buy";
        game.Tap("Deck/Card2");
        EXPECT_EQ(match.Hammers(), 0);
    }
    EXPECT_EQ(game.TextOf("Deck/Card2/Level"), "MAX");
    EXPECT_FALSE(match.Shows("Deck/Card2/Price"));
    match.SetHammers(2000);
    game.Tap("Deck/Card2");
    game.Tap("OpponentDeck/Card1");
    EXPECT_EQ(match.Hammers(), 2000);
    EXPECT_EQ(game.TextOf("OpponentDeck/Card2/Level"), "Lv. 1") << "the opponent's card should have its own level";
    TowerUpgrades::Repeat(false, 1);
    EXPECT_EQ(game.TextOf("OpponentDeck/Card2/Level"), "Lv. 2");

    for (int node = 0; node < 15; ++node) match.Build(0, node, node == 0 ? 2 : 0);
    EXPECT_EQ(game.TextOf("Deck/Card1/Stars"), "17");
    EXPECT_FALSE(match.Shows("OpponentDeck/Card1/Stars"));
    EXPECT_TRUE(match.Shows("Deck/Card1/Shine"));
}

TEST(Hud, HoldingCardShowsInfoAndBuysNothing) {
    VisibleMatch match;
    GameDriver& game = match.game;
    match.SetHammers(100);
    match.Build(2, 7);
    const struct {
        glm::vec2 place;
        double tooShort, longEnough;
    } presses[] = {{game.PositionOf("Deck/Card3"), 0.7, 0.2},
                   {game.PositionOf("OpponentDeck/Card3"), 0.04, 0.1},
                   {match.PositionOfNode(7), 0, 0.02}};
    for (const auto& [place, tooShort, longEnough] : presses) {
        game.Press(place);
        game.Wait(tooShort);
        EXPECT_EQ(match.Shows("CardInfo/Panel"), tooShort == 0);
        game.Wait(longEnough);
        EXPECT_TRUE(game.TextOf("CardInfo/Panel").starts_with("Poison\n"));
        game.Release(place);
        EXPECT_FALSE(match.Shows("CardInfo/Panel"));
    }
    EXPECT_EQ(match.Hammers(), 100);
}

TEST(Hud, BinOnlyTakesDraggedTowers) {
    VisibleMatch match;
    GameDriver& game = match.game;
    match.Build(0, 4);
    const glm::vec2 bin = match.Middle("Corner");
    game.Drag(match.PositionOfNode(3), bin);
    game.Drag(match.PositionOfNode(4), game.PositionOf("BuildKey"));
    game.Wait(0.5);
    EXPECT_EQ(Towers(), 1u);
    EXPECT_FALSE(match.Shows("Bin"));

    game.Press(match.PositionOfNode(4));
    game.Move(match.PositionOfNode(3));
    game.PlayFrames();
    using Kind = engine::WindowEvent::Kind;
    engine::WindowEvents::Post({.kind = Kind::PointerUp, .position = match.PositionOfNode(3)});
    game.Move(bin); // in the same frame, as if it had taken long
    game.Wait(0.5);
    EXPECT_EQ(Towers(), 1u);

    game.Drag(match.PositionOfNode(4), bin, 0.5);
    EXPECT_EQ(Towers(), 0u);

    match.Build(0, 4);
    engine::WindowEvents::Post({.kind = Kind::PointerDown, .position = match.PositionOfNode(4)});
    game.Move(bin); // in the same frame, before the bin opens
    game.PlayFrames();
    game.Release(bin);
    EXPECT_EQ(Towers(), 0u);
}

TEST(Hud, PopupsCoverNoTowers) {
    VisibleMatch match;
    MatchInterruptions::onNotice(MatchInterruptions::Notice::ForfeitedAway, [] {}); // the tallest popup
    NativeDialog::OpenDialog("Progress Not Saved", "Please free some space.", "Okay");
    for (const glm::ivec2 size : {glm::ivec2(540, 960), {320, 480}, {768, 1024}, {540, 1200}, {1600, 900}}) {
        engine::Window::SetSize(size);
        match.game.Wait(0.5);
        const float topRow = match.PositionOfNode(10).y, towerHeight = match.PositionOfNode(5).y - topRow;
        for (const char* popup : {"Popup/Frame", "Dialog/Box/Frame"}) {
            const auto corners = match.game.Get<engine::RectTransform>(popup).WorldCorners();
            EXPECT_LE(size.y - corners[0].y, topRow - towerHeight / 2 + 1)
                << popup << " at " << size.x << " x " << size.y;
            EXPECT_LE(corners[1].y, size.y) << popup << " at " << size.x << " x " << size.y;
        }
    }
}

TEST(Hud, BossPairNamesAreReadable) {
    VisibleMatch match;
    ScreenCheck check;
    const auto& kinds = SpawnManager::Instance()->bosses.picker.bossPrefabs;
    const auto& original = engine::Layout::Template("battle/hud/BossRollIcon");
    auto& icon = *engine::Instantiate(original, &match.game.Find("Roll"))->GetComponent<RandomBossRollIcon>();
    icon.Transform().SetLocalScale(0.8f); // the size of the icons beside the middle one
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        match.game.Wait(1);
        for (const auto& first : kinds)
            for (const auto& second : kinds) {
                if (first.bossName == second.bossName) continue;
                icon.SetBossIcon({.bosses = {0, 1},
                                  .bossNames = {first.bossName, second.bossName},
                                  .icons = {first.icon, second.icon}});
                check.CheckScreen(language.languageName, icon.object);
            }
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST(Hud, BossCountdownFollowsRoll) {
    VisibleMatch match(VisibleMatch::Waves::Come);
    GameDriver& game = match.game;
    EXPECT_EQ(game.TextOf("Intro/Meeting/Theirs/Name"), "Opponent");
    game.WaitUntil([] { return SpawnManager::Instance()->bosses.roll.Elapsed() > 4; });
    EXPECT_FALSE(match.Shows("Meeting"));
    engine::Picture inTheMiddle;
    for (const auto* icon : game.Find("Reel").GetComponentsInChildren<RandomBossRollIcon>())
        if (icon->Transform().LocalPosition().x == 0)
            inTheMiddle = icon->object->GetComponentInChildren<engine::Image>()->GetPicture();
    match.PlayIntro();
    game.Wait(0.3);
    EXPECT_TRUE(match.ShowsText("GO!"));
    EXPECT_FALSE(match.Shows("Roll/Window"));
    EXPECT_EQ(game.Get<engine::Image>("BossIcon").GetPicture(), inTheMiddle);
    EXPECT_EQ(game.TextOf("Time"), "0:59");

    game.Wait(3);
    EXPECT_GT(match.Count("PlayerCreeps", "Pip"), 0);
    EXPECT_EQ(match.Count("PlayerCreeps", "Pip"), SpawnManager::CountActiveCreeps(true));
    GameControl::LostLife(1, false);
    EXPECT_EQ(match.Hearts("OpponentLives"), 2);
    EXPECT_EQ(match.Hearts("PlayerLives"), 3);

    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
    game.frameSeconds = 0.2;
    game.WaitUntil([&] { return match.Shows("BossBanner"); }, 70);
    EXPECT_EQ(game.TextOf("Strip/Versus/Round"), "Boss Round");
    EXPECT_FALSE(match.Shows("Time"));
    EXPECT_EQ(match.Count("PlayerCreeps", "Pip"), 0);
}

TEST(Hud, CoopCountsWavesAndShowsTickets) {
    MatchDescription coop = MatchDriver::Duel();
    coop.type = MatchType::Coop;
    VisibleMatch match(VisibleMatch::Waves::Come, coop);
    match.PlayIntro();
    match.game.Wait(1);
    EXPECT_FALSE(match.Shows("Meeting"));
    EXPECT_FALSE(match.Shows("Strip/Versus"));
    EXPECT_EQ(match.game.TextOf("Strip/Wave"), "Wave 1");
    EXPECT_EQ(match.Hearts("PlayerLives"), 1);
    GameControl::Surrender();
    match.game.Wait(5);
    EXPECT_EQ(match.game.TextOf("Sheet/Versus"), "Wave 1");
    EXPECT_TRUE(match.Shows("Rewards/Tickets"));
    EXPECT_FALSE(match.Shows("Crown"));
}

TEST(Hud, MissingOpponentMakesTie) {
    MatchDriver match;
    match.game.StartGame();
    MatchDescription duel = MatchDriver::Duel();
    duel.startDelay = 100;
    GameController::Play(duel);
    match.game.Wait(2.5);
    EXPECT_EQ(match.game.TextOf("Waiting"), "Waiting for\nPlayers\n..");
    EXPECT_FALSE(VisibleMatch::Shows("Surrender"));
    GameControl::EndGameDueToDisconnect();
    match.game.Wait(1);
    EXPECT_EQ(match.game.TextOf("EndText"), "Opponent Failed\nTo Connect");
    EXPECT_FALSE(VisibleMatch::Shows("EndBanner"));
    match.game.Wait(2);
    EXPECT_EQ(match.game.TextOf("Sheet/Header"), "Tie");
}

TEST(Hud, HandShowsNewcomersAnUpgrade) {
    VisibleMatch match;
    for (int node = 0; node < 6; ++node) match.Build(node < 2 ? 0 : 1, node);
    match.SetHammers(5000);
    const auto waitForHand = [&] { match.game.WaitUntil([&] { return match.Shows("Coach/Hand"); }, 10, "the hand"); };
    waitForHand();
    const auto place = match.game.Get<PointingHand>("Coach/Hand").Places().value().first;
    EXPECT_NEAR(place.x, match.Middle("Deck/Card2").x, 5) << "the card with the most stars";
    EXPECT_TRUE(match.ShowsText("Tap a card"));
    match.game.Wait(2.1);
    EXPECT_FALSE(match.Shows("Coach/Advice"));
    EXPECT_TRUE(match.Shows("Coach/Hand"));

    match.game.Tap("Deck/Card2");
    EXPECT_FALSE(match.Shows("Coach/Hand"));
    waitForHand();
    EXPECT_FALSE(match.Shows("Coach/Advice"));
    SpawnManager::Instance()->bosses.isPvpBossWaveInProgress = true;
    match.game.PlayFrames();
    EXPECT_FALSE(match.Shows("Coach/Hand")) << "the hand shouldn't distract from a boss";
}

TEST(Hud, FollowingTheHandBuildsMergesAndUpgrades) {
    VisibleMatch match;
    GameDriver& game = match.game;
    match.SetHammers(200); // enough for six towers
    bool hasMerged = false, hasUpgraded = false;
    onMergeTowerE.Subscribe(GameControl::Instance().Get(), [&](UnitTower&) { hasMerged = true; });
    onTowerUpgradedE.Subscribe(GameControl::Instance().Get(), [&](int, int, bool) { hasUpgraded = true; });
    game.frameSeconds = 0.1;
    for (int gesture = 0; gesture < 25 && !(hasMerged && hasUpgraded); ++gesture) {
        if (hasMerged) match.SetHammers(100); // enough for an upgrade, but soon not for another tower
        game.WaitUntil([&] { return match.Shows("Hand"); }, 60, "the hand");
        const auto [from, to] = game.Get<PointingHand>("Hand").Places().value();
        if (from != to) {
            game.Tap("BuildKey"); // the tap buys nothing, and the hand keeps pointing
            game.Wait(1.3);
        }
        game.Drag(FromAbove(from), FromAbove(to), 0.3);
        EXPECT_FALSE(match.Shows("Hand"));
    }
    EXPECT_GE(Towers(), 5u);
    EXPECT_TRUE(hasMerged);
    EXPECT_TRUE(hasUpgraded);
}

TEST(Hud, HandShowsBinWhenNothingElseHelps) {
    VisibleMatch match;
    GameDriver& game = match.game;
    GameController::match.player.trophies = 4000;
    const auto isAdvised = [&] {
        game.Wait(7); // an earlier hint may have to end first
        return match.Shows("Coach/Hand");
    };
    const auto replace = [&](int node, int card, int level) {
        TowerManager::RemoveTowerImmediate(match.TowerOn(node));
        match.Build(card, node, level);
    };
    for (int node = 0; node < 15; ++node) match.Build(node % 5, node, node / 5); // no two alike, so none can merge
    TowerManager::GetSide(true).spawnCounter = 30;
    for (int upgrade = 0; upgrade < 19; ++upgrade) TowerUpgrades::Repeat(true, upgrade % 5);
    match.SetHammers(300);
    EXPECT_FALSE(isAdvised()) << "a card can still be upgraded";
    TowerUpgrades::Repeat(true, 4);
    match.SetHammers(299);
    EXPECT_FALSE(isAdvised()) << "the next tower is too expensive";
    match.SetHammers(300);
    game.Wait(0.5);
    EXPECT_TRUE(match.ShowsText("No twins left?"));
    replace(14, TowerIDs::Flame0, 0);
    EXPECT_FALSE(isAdvised()) << "there are twins";
    replace(14, TowerIDs::Swap13, 0);
    EXPECT_TRUE(isAdvised()) << "a swap makes no room";
    EXPECT_EQ(game.TextOf("FullFace"), "Full");

    const auto [from, to] = game.Get<PointingHand>("Coach/Hand").Places().value();
    game.Drag(FromAbove(from), FromAbove(to), 0.5);
    EXPECT_EQ(Towers(), 14u);
    EXPECT_EQ(TowerManager::GetTowerOnNode(true, 0), nullptr) << "a tower with the fewest stars should be gone";
    EXPECT_FALSE(isAdvised()) << "there is room";
    match.Build(0, 0);
    EXPECT_FALSE(isAdvised()) << "the player knows the bin by now";
}

TEST(Hud, BoardsFitBetweenBarsOnEveryScreen) {
    VisibleMatch match;
    for (const glm::ivec2 size : {glm::ivec2(540, 960), {320, 480}, {768, 1024}, {540, 1200}, {1600, 900}}) {
        engine::Window::SetSize(size);
        match.game.PlayFrames(3);
        const engine::Camera& camera = *engine::Camera::Main();
        const glm::vec3 low = camera.WorldToScreen({-3.3f, 0, -4}), high = camera.WorldToScreen({3.3f, 0, 4});
        EXPECT_GE(low.x, -1);
        EXPECT_LE(high.x, size.x + 1);
        EXPECT_GE(low.y + 1, match.game.Get<engine::RectTransform>("Bottom").WorldCorners()[1].y);
        EXPECT_LE(high.y - 1, match.game.Get<engine::RectTransform>("Top").WorldCorners()[0].y);
        EXPECT_NEAR(camera.WorldToScreen({0, 0, 0}).y, match.game.Find("Strip").transform.Position().y, 1);
    }
}

TEST(Hud, FloatingTextsRiseAndAreReused) {
    VisibleMatch match;
    const glm::vec3 node = TowerManager::GetNodePosition(true, 7);
    TextOverlay("missed", node);
    EXPECT_NEAR(match.Middle("FloatingText").y, match.PositionOfNode(7).y, 1);
    TextOverlay("120", node, true);
    match.game.Wait(0.6);
    EXPECT_EQ(match.game.TextOf("FloatingTexts"), "120") << "critical hits should stay longer";
    EXPECT_LT(match.Middle("FloatingText").y, match.PositionOfNode(7).y - 10);
    TextOverlay("+5", node);
    EXPECT_EQ(match.game.Find("FloatingTexts").Children().size(), 3u);
}
