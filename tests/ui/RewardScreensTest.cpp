#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/economy/Rewards.h"
#include "game/progression/chests/Chests.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/rewards/BaseRewardPrefab.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/rewards/RewardPopup.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/cards/Collection.h"

namespace {

/// A tile whose claims are granted or refused as the test decides.
class ClaimedTile : public BaseRewardPrefab {
public:
    bool grants = true, isLocked = false;
    int requests = 0;

private:
    bool RewardRequestHandler() override { return ++requests, grants; }
    bool IsLocked() const override { return isLocked; }
    LocText CannotReceive() const override { return LocText::Final("Not yet"); }
};

} // namespace

class RewardScreens : public Collection {
protected:
    void SetUp() override {
        Collection::SetUp();
        AssetManager::LoadAssetBundle("databases");
        game.LoadScene("StandardMenu");
        game.Wait(1);
    }

    /// Returns the texts on the popup's tiles.
    std::vector<std::string> Shown() const {
        std::vector<std::string> texts;
        for (const auto* label : game.Find("Reward/Frame/List").GetComponentsInChildren<engine::Label>())
            texts.push_back(label->Text());
        return texts;
    }

    ClaimedTile& MakeTile() {
        auto* tile = engine::Instantiate(engine::Layout::Template("rewards/RewardTile"), &game.Find("Windows"));
        tile->name = "TestedTile";
        return *tile->AddComponent<ClaimedTile>();
    }

    static bool IsThere(std::string_view path) {
        const engine::SceneObject* found = engine::SceneManager::FindObject(path);
        return found != nullptr && found->IsActive();
    }
};

TEST_F(RewardScreens, RewardsOfOneFrameAreShownTogether) {
    const PlayerInfoStatic& epic = LockedCard("Epic");
    StandardUIController::ShowRewardPopup(
        {.goods = {RewardLine::Card(0, 3), RewardLine::Coins(100), RewardLine::Emote(4)}});
    StandardUIController::ShowRewardPopup(
        {.goods = {RewardLine::Card(0, 2), RewardLine::Card(epic.id, 1), RewardLine::Gems(50), RewardLine::Emote(4)},
         .title = "txtThankYou"});
    game.Wait(1);
    EXPECT_EQ(game.TextOf("Reward/Frame/Ribbon"), "REWARD");
    EXPECT_EQ(Shown(), (std::vector<std::string>{"x1", epic.Name(), "x5", Card(0).Name(), "Crying", "100 <sprite=1>",
                                                 "50 <sprite=0>"}));
}

TEST_F(RewardScreens, RespondToConstantTaps) {
    const auto tapFor = [&](double seconds, const char* button) {
        const glm::vec2 place = game.PositionOf(button);
        for (double end = engine::Time::Real() + seconds; engine::Time::Real() < end; game.Wait(0.05)) game.Tap(place);
    };
    StandardUIController::ShowRewardPopup({.goods = {RewardLine::Coins(1)}});
    game.Wait(0.3);
    tapFor(1, "Reward/Frame/Keys/Ok");
    EXPECT_FALSE(IsThere("Reward"));

    int answers = 0, purchases = 0;
    StandardUIController::ShowGenericPopup({.onOk = [&] { ++answers; }});
    game.Wait(0.3);
    tapFor(1, "Popup/Frame/Buttons/Ok");
    EXPECT_EQ(answers, 1);
    StandardUIController::ShowGenericPopup({.onOk = [&] { ++purchases; }, .costs = true});
    game.Wait(0.3);
    tapFor(1, "Popup/Frame/Buttons/Ok");
    EXPECT_EQ(purchases, 0) << "the taps may be meant for something else";
    game.Wait(0.5);
    game.Tap("Popup/Frame/Buttons/Ok");
    EXPECT_EQ(purchases, 1);
}

TEST_F(RewardScreens, FollowUpsRunOnceAtTheEnd) {
    std::string followed;
    StandardUIController::ShowRewardPopup({.goods = {RewardLine::Coins(1)}, .onOk = [&] { followed += 'a'; }});
    StandardUIController::ShowRewardPopup({.goods = {RewardLine::Coins(2)}, .onOk = [&] { followed += 'b'; }});
    game.Wait(1);
    game.Tap("Reward/Frame/Keys/Ok"); // the next popup is requested while this one shrinks
    StandardUIController::ShowRewardPopup({.goods = {RewardLine::Gems(7)}, .onOk = [&] {
                                               followed += 'c';
                                               StandardUIController::ShowRewardPopup(
                                                   {.goods = {RewardLine::Tickets(9)}});
                                           }});
    game.Wait(1);
    EXPECT_EQ(Shown(), std::vector<std::string>{"7 <sprite=0>"});
    EXPECT_EQ(followed, "");

    game.PressKey(engine::Key::Escape);
    game.Wait(1);
    EXPECT_EQ(Shown(), std::vector<std::string>{"9 <sprite=12>"});
    game.Tap("Reward/Frame/Keys/Ok");
    game.Wait(1);
    EXPECT_FALSE(IsThere("Reward"));
    EXPECT_EQ(followed, "abc");
}

TEST_F(RewardScreens, LaterPopupIsOnTop) {
    StandardUIController::ShowGenericPopup({.title = "txtYes"});
    StandardUIController::ShowRewardPopup({.goods = {RewardLine::Coins(1)}});
    game.Wait(1);
    EXPECT_NO_THROW(game.PositionOf("Reward/Frame/Keys/Ok"));
    StandardUIController::ShowGenericPopup({.title = "txtNo"});
    game.Wait(1);
    EXPECT_NO_THROW(game.PositionOf("Popup/Frame/Buttons/Ok"));
    game.PressKey(engine::Key::Escape);
    game.Wait(1);
    EXPECT_TRUE(IsThere("Reward/Frame") && !IsThere("Popup/Frame"));
}

TEST_F(RewardScreens, MoreThanTwelveCardsScroll) {
    for (const int count : {13, 12}) {
        RewardContents reward;
        for (int id = 0; id < count; ++id) reward.goods.push_back(RewardLine::Card(id, 1));
        StandardUIController::ShowRewardPopup(reward);
        game.Wait(0.5);
        EXPECT_EQ(game.Get<engine::ScrollView>("Reward/Frame/List").ScrollableLength().y > 1, count > 12);
    }
}

TEST_F(RewardScreens, TileShowsEveryKindOfReward) {
    const struct {
        RewardLine line;
        const char *part, *name;
    } cases[] = {{{"Gold", 5}, "Picture", "5 <sprite=1>"},
                 {{"Card", 2, "Epic"}, "Cards/RandomCard/Epic", "2 <sprite=8>"},
                 {{"Card", 3, "0"}, "Cards/Card", "3 <sprite=10>"},
                 {{"Card", 4, "Mythic"}, "Cards/RandomCard/Common", "4 <sprite=10>"},
                 {{"Avatar", 1, "3"}, "Picture", "Queen"},
                 {{"Chest", 1, "GoldChest"}, "Picture", "Gold Chest"}};
    ClaimedTile& tile = MakeTile();
    for (const auto& each : cases) {
        tile.SetRewardDisplay(each.line);
        EXPECT_TRUE(IsThere(std::string("TestedTile/") + each.part)) << each.name;
        EXPECT_EQ(IsThere("TestedTile/Picture") + IsThere("TestedTile/Cards/Card") +
                      IsThere("TestedTile/Cards/RandomCard"),
                  1);
        EXPECT_EQ(game.Get<LocalizedTMPro>("TestedTile/Name").Text(), each.name);
    }
    tile.SetRewardDisplay({"card", 1, "0"});
    EXPECT_FALSE(IsThere("TestedTile/Picture") || IsThere("TestedTile/Cards/Card") || IsThere("TestedTile/Name"));
}

TEST_F(RewardScreens, TileIsClaimedOnceAndOnlyIfGranted) {
    ClaimedTile& tile = MakeTile();
    int claims = 0, looks = 0;
    tile.OnClaimed.Subscribe(&tile, [&] { ++claims; });
    BaseRewardPrefab::OnChestInfoRequested.Subscribe(&tile, [&](auto&&...) { ++looks; });
    const RewardLine chest{"Chest", 1, "GoldChest"};

    tile.isLocked = true;
    tile.SetRewardDisplay(chest, false, false, 0, true);
    game.Tap("TestedTile");
    EXPECT_TRUE(IsThere("TestedTile/Locked"));
    EXPECT_EQ(game.TextOf("Toast"), "Not yet");
    EXPECT_EQ(looks, 1);

    tile.isLocked = tile.grants = false;
    tile.SetRewardDisplay(chest, false, true, 0, true);
    game.Tap("TestedTile");
    EXPECT_TRUE(IsThere("TestedTile/Claim") && !IsThere("TestedTile/Claimed")) << "the claim was refused";

    tile.grants = true;
    game.Tap("TestedTile");
    game.Tap("TestedTile");
    EXPECT_TRUE(!IsThere("TestedTile/Claim") && IsThere("TestedTile/Claimed"));
    EXPECT_EQ(tile.requests, 2);
    EXPECT_EQ(claims, 1);
    game.WaitUntil([&] { return game.TextOf("Toast") == "Reward already claimed!"; });
}

TEST_F(RewardScreens, PromisedEmotePlaysWhenTapped) {
    ClaimedTile& tile = MakeTile();
    const auto isBent = [&] { return game.Find("TestedTile/Picture").transform.LocalScale() != glm::vec3(1); };
    tile.SetRewardDisplay(RewardLine::Emote(3), false, false, 0, true);
    EXPECT_FALSE(isBent());
    for (const RewardLine& next : {RewardLine::Emote(3), RewardLine::Coins(5)}) {
        game.Tap("TestedTile");
        game.WaitUntil(isBent, 1, "the emote's play");
        tile.SetRewardDisplay(next, false, false, 0, true);
        game.Wait(0.2);
        EXPECT_FALSE(isBent()) << "the tile shows something else";
    }
}

TEST_F(RewardScreens, GainsFlyToHeaderUnlessShown) {
    user->AddFreemiumCurrency(50);
    user->AddPremiumCurrency(5);
    EXPECT_TRUE(IsThere("FlyIns/Freemium") && IsThere("FlyIns/Premium"));
    game.Wait(2);

    user->SetFreemiumCurrency(user->FreemiumCurrency() - 10);
    CollectRewardsParticles::skipParticles = true;
    user->AddPremiumCurrency(5);
    EXPECT_FALSE(IsThere("FlyIns/Freemium") || IsThere("FlyIns/Premium"));
}

TEST_F(RewardScreens, CardIsNewOnlyOnce) {
    const PlayerInfoStatic& rare = LockedCard("Rare");
    for (const bool isNew : {true, false}) {
        inventory->AddCards(rare, 1);
        StandardUIController::ShowRewardPopup({.goods = {RewardLine::Card(rare.id, 1)}});
        game.Wait(1);
        EXPECT_EQ(game.Find("Reward/Frame/List").FindDeep("New")->IsActive(), isNew);
        game.Tap("Reward/Frame/Keys/Ok");
        game.Wait(1);
    }
}

TEST_F(RewardScreens, TrophiesFlyOnceHomeIsVisible) {
    Settlement::onSettled({.trophyChange = 30});
    game.LoadScene("StandardMenu");
    user->SetTotalTrophyAmount(1000); // newcomers can't skip a chest
    Chests::OpenChest(*Chests::GetChestInfo(Chests::ChestType::KingChest, 4), 4, true, {});
    game.Wait(2);
    EXPECT_FALSE(IsThere("FlyIns/TrophyRoad"));
    game.Tap("ChestOpening(Clone)/Skip");
    game.Wait(0.6);
    EXPECT_FALSE(IsThere("FlyIns/TrophyRoad")) << "the player hasn't seen the chest's content yet";
    game.Tap("Reward/Frame/Keys/Ok");
    game.WaitUntil([] { return IsThere("FlyIns/TrophyRoad"); }, 1, "the trophies");
}
