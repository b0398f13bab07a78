/*
 * Checks that the menu, its windows, quests, seasons and languages obey content published while
 * the game runs. A typical test notes or asserts the state before, publishes a change, and reads
 * the same value again through the screen or a static lookup. Several checks depend on what was
 * published earlier in the same test, because Publish carries over the files already in the
 * bundle. Layouts and settings that belong to the game itself are replaced through TextAssets
 * instead.
 */
#include "tests/published/PublishedMenu.h"
#include "game/multiplayer/screens/ArenaPrefab.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/ui/Image.h"
#include "engine/world/WorldText.h"
#include "game/battle/match/GameController.h"
#include "game/core/bundles/BundleLoader.h"
#include "game/core/testers/SROptions.h"
#include "game/core/texts/TextTable.h"
#include "game/economy/Rewards.h"
#include "game/menu/PlayerValueListener.h"
#include "game/multiplayer/screens/Arena.h"
#include "game/opponents/library/CassetteShelf.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/seasons/SeasonManager.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/VrScrollRect.h"
#include "tests/quests/Questing.h"
#include "tests/support/TextAssets.h"

TEST_F(PublishedMenu, ArenasFollowCatalog) {
    UserData::Instance()->IncrementTrophyCount(150);
    ASSERT_EQ(UserData::Instance()->Arena(), 1);
    Change("arena", [](nlohmann::json& catalog) {
        // Lowering the threshold to 120 moves a player with 150 trophies from arena 1 to arena 2
        // without a further win.
        catalog["arena"][2].update({{"trophyMin", 120},
                                    {"image", "arena_9"},
                                    {"minGkLevel", 1},
                                    {"roundInfo", {{{"xMin", 1}, {"xMax", 1}, {"zMin", 6}, {"zMax", 1}}}}});
    });
    EXPECT_EQ(UserData::Instance()->Arena(), 2);

    Arena::Instance()->ShowArenaScreen();
    game.Wait(1);
    Picture("arenas");
    const engine::SceneObject &passed = Part("Arena0"), &current = Part("Arena2");
    // Progress in a passed arena stops at its full length, although the player has 150 trophies.
    // In the current one it counts from the new threshold: 150 - 120 = 30.
    EXPECT_EQ(Read(*passed.FindDeep("Progress")), "100/100");
    EXPECT_EQ(Read(*current.FindDeep("Progress")), "30/480");
    EXPECT_EQ(current.Find("Island")->GetComponent<engine::Image>()->GetPicture(),
              engine::Picture("Backgrounds/Arenas/arena_9"));
    const auto signsOf = [](const engine::SceneObject& card) {
        std::string signs;
        // Collects the names of visible signs in child order, with a space after each one, hence
        // the trailing space in the expected text.
        for (const engine::SceneObject* sign : card.FindDeep("Signs")->Children())
            if (sign->IsActiveSelf()) signs += sign->name + " ";
        return signs;
    };
    EXPECT_EQ(signsOf(passed), "");
    EXPECT_EQ(signsOf(current), "Round1 Busy Oncoming OffRoad ");

    // The layout has to be registered before Template asks for it.
    TextAssets::Add({{"layouts/Titled.xml",
                      R"(<object name="Titled"> <Label/> <ArenaPrefab displayNameText="#Titled"/> </object>)"}});
    engine::SceneObject& titled = *engine::Instantiate(engine::Layout::Template("Titled"));
    titled.GetComponent<ArenaPrefab>()->SetArenaPrefabInfo(ArenaCatalog::Current().arena[2]);
    EXPECT_EQ(Read(titled), "COPPER MILL");
}

TEST_F(PublishedMenu, ObeysArenaCatalogSwitches) {
    UserData::Instance()->IncrementTrophyCount(150);
    // Asserted before the change, so that the later refusal can only come from the published
    // switch.
    EXPECT_TRUE(WindowSwitch::IsOffered("menu/BattleHistory"));
    Change("arena", [](nlohmann::json& catalog) {
        catalog.update({{"playButtonText", "Charge!"},
                        {"overridePlayButtonImg", "crown"},
                        {"showArenaLevel", true},
                        {"showBattleHistory", false},
                        {"showAvatar", false}});
    });
    // The button and header are read from a menu built after the change.
    ReopenMenu();
    EXPECT_EQ(game.TextOf("Battle/Start/Label"), "Charge!");
    EXPECT_EQ(game.Get<engine::Image>("Battle/Start/Label/Icon").GetPicture(), engine::Picture("Icons/crown"));
    // The player is in arena 1, which is shown counting from one.
    EXPECT_EQ(game.TextOf("SafeArea/Header/Avatar/Level"), "2");
    EXPECT_FALSE(WindowSwitch::IsOffered("menu/BattleHistory"));

    game.Tap("Battle/Start");
    game.Wait(1);
    Picture("search");
    // ExperienceLevel serves as the way in: its parent holds the rank and portrait of the same
    // player.
    const engine::SceneObject& side = *game.Find("ExperienceLevel").Parent();
    EXPECT_EQ(Read(*side.Find("ExperienceLevel")), "1");
    EXPECT_EQ(Read(*side.Find("Rank")), "2");
    EXPECT_FALSE(side.Find("Portrait/Avatar")->IsActiveSelf());
}

TEST_F(PublishedMenu, ShowsExperienceAndChestContents) {
    UserData::Instance()->SetExperiencePoints(1770);
    engine::SceneObject* records = StandardUIController::Instance()->OpenWindow("menu/Records");
    game.Wait(1);
    Picture("records");
    EXPECT_EQ(Read(Part("Experience")), "1,770");
    EXPECT_EQ(Read(Part("Bonus")), "Bonus: 19%");
    EXPECT_EQ(Read(Part("Rate")), "100%") << "nothing is lost yet";
    // The open window must update its text without being opened again.
    Part("Bonus").GetComponentInChildren<PlayerValueListener>()->OverrideExperienceInfo(99);
    EXPECT_EQ(Read(Part("Bonus")), "Bonus: 25%");
    // Part searches the topmost window, so this one is removed before the next is examined.
    engine::Destroy(records);

    SROptions::Press("ShowTestChestContents");
    game.Wait(1);
    Picture("contents");
    EXPECT_TRUE(Part("Coins").IsActive());
    EXPECT_FALSE(Part("Epic").IsActive());
    engine::Destroy(NbModal::Top()->object);

    // The player already owns this emote, so the grant must show the duplicate message with its
    // compensation of 25.
    Rewards::Grant({RewardLine{"Emote", 1, "0"}}, RewardSource::Shop);
    game.Wait(2);
    Picture("duplicate");
    EXPECT_NE(Read(NbPlayTests::FindText("already unlocked")->Owner()).find("25"), std::string::npos);
    EXPECT_TRUE(NbPlayTests::FindText("already unlocked")->object->IsBelow(*NbModal::Top()->object));
}

TEST_F(PublishedMenu, LockedListBlocksPageSwipe) {
    StandardUIController& menu = *StandardUIController::Instance();
    menu.ChangePage(StandardMenuPage::Inventory);
    game.Wait(2);
    // The locked case has to come first: the swipe then leaves the page where it was. Once the
    // lists are released the same swipe leaves the inventory page, and a locked check after that
    // would start from the wrong page.
    for (const bool isLocked : {true, false}) {
        for (VrScrollRect* list : engine::SceneManager::FindAll<VrScrollRect>()) list->SetScrollState(!isLocked);
        game.Drag({800, 1300}, {400, 1300}, 0.1);
        game.Wait(2);
        EXPECT_EQ(menu.CurrentPage() == StandardMenuPage::Inventory, isLocked);
    }
    // An override is found by the last part of the layout's path: OverrideRecords stands in for
    // menu/Records and OverrideBadge for ui/Badge.
    TextAssets::Add({{"layouts/Prefabs/OverrideRecords.xml", R"(<object name="Other" layout="ui/Window"/>)"},
                     {"layouts/Prefabs/OverrideBadge.xml", R"(<object name="Tile"/>)"}});
    EXPECT_TRUE(menu.OpenWindow("menu/Records")->name.starts_with("Other"));
    // Templates read before the override was added would otherwise still be used.
    engine::Layout::ForgetTemplates();
    EXPECT_EQ(engine::Layout::Template("ui/Badge").name, "Tile");
}

TEST_F(PublishedMenu, EventWithOwnDecksHasOwnRecordings) {
    const auto bucket = [] {
        return CassetteShelf::Of({.type = MatchType::SpecialEvent, .eventId = EventID::Draft}).bucket;
    };
    // The number at the end of the file name has to equal the event's graphic index, 7 below. The
    // bracket from 0 to 77 then gives the bucket its name.
    Publish("specialevent", {{"SpecialEventAILoadout_Draft_7.json",
                              R"({"trophyLoadout": [{"trophyBracketMin": 0, "trophyBracketMax": 77}]})"}});
    // Publishing the file isn't enough; the bucket changes only once the event has started.
    EXPECT_NE(bucket(), "bucket_0-77");
    UserData::Instance()->OnNewSpecialEventStarted({.eventType = EventID::Draft, .eventGraphicIndex = 7});
    EXPECT_EQ(bucket(), "bucket_0-77");
}

TEST_F(PublishedMenu, SinglyDrawnQuestsRenewDaily) {
    Change("questManager", [](nlohmann::json& settings) { settings["useDailyQuestSets"] = false; });
    Questing::PassDays(game, 2); // to the first day of the next season
    // Two weeks of single draws must give exactly three daily quests each day, with none left over
    // from the day before and no day running short.
    for (int day = 0; day < 14; ++day) {
        Questing::PassDays(game, 1);
        EXPECT_EQ(Questing::Held(QuestCategory::Daily).size(), 3u) << day;
    }
}

TEST_F(PublishedMenu, EmptySeasonListUsesSetting) {
    const std::int64_t end = SeasonManager::GetSeasonEndTimeTicks();
    // An empty file makes the game fall back to the setting, and as that is empty too, the
    // season's end must stay the same.
    Publish("data", {{"seasonData.json", ""}});
    EXPECT_EQ(SeasonManager::GetSeasonEndTimeTicks(), end) << "the setting is empty";

    auto seasons = nlohmann::json::parse(*AssetManager::LoadSeasonData());
    // Moves every season by the same hour, so their order and lengths stay as they were and the
    // expected end is simply one hour earlier.
    for (auto& season : seasons["Seasons"])
        season["SeasonEndTimeTicks"] = season["SeasonEndTimeTicks"].get<std::int64_t>() - engine::Clock::ticksPerHour;
    NbGameManager::settings.seasonData = seasons.dump();
    // Adds no file, but announces the bundle again. The empty season list from above is still in
    // it, so the changed setting is what counts now.
    Publish("data", {});
    EXPECT_EQ(SeasonManager::GetSeasonEndTimeTicks(), end - engine::Clock::ticksPerHour);
}

TEST_F(PublishedMenu, LanguagesFollowSettings) {
    // Joins the codes without a separator, so one string checks both which languages are offered
    // and their order.
    const auto codes = [] {
        std::string all;
        for (const LocalizedLanguage& language : LocalizationManager::Languages()) all += language.languageCode;
        return all;
    };
    const auto publishSettings = [](const std::string& text) {
        Publish("localization", {{"LocalizationSettings.json", text}});
    };
    Publish("localization", {{"strings-FR.xml", R"(<strings><string name="txtYes" text="Oui"/></strings>)"}});
    // The settings below call this bundle "french"; the published name carries the suffix
    // "_ondemand".
    Publish("french_ondemand", {{"Letters.ttf", engine::Assets::Read("resources/UI/Fonts/Baloo2-SemiBold.ttf")}});
    // The text ends with the closing brace but lacks the opening one, so that further settings can
    // be put in front of the list.
    const std::string languages =
        R"("localizedLanguages": [{"languageCode": "EN"}, {"languageCode": "DE", "isLanguageEnabled": false},
        {"languageCode": "HI", "disableBoldText": true}, {"languageCode": "FR", "assetBundleName": "french", "fontAssetName": "Letters"}]})";
    // German is chosen while it is still offered, because the next step switches it off.
    LocalizationManager::SetLocalizedLanguage("DE");
    publishSettings("{" + languages);
    EXPECT_EQ(codes(), "ENHIFR");
    EXPECT_EQ(LocText("txtYes").Get(), "Ja") << "the player keeps a language that can't be chosen any more";

    auto& label = game.Get<LocalizedTMPro>("Battle/Start/Label");
    label.Show("txtYes");
    // The label already exists, so its text and font must both change in place when the bundle
    // arrives.
    LocalizationManager::RequestLanguageBundle("FR");
    EXPECT_EQ(label.Text(), "Oui");
    EXPECT_EQ(label.FontName(), "Bundles/french_ondemand/Letters.ttf");
    // A size above zero shows that the published font can really measure the text.
    EXPECT_GT(label.WantedSize(0).preferred, 0);
    // Hindi has bold text disabled and gets the plain text font, while English returns to the
    // display font.
    for (const auto& [code, font] : {std::pair("HI", "text"), {"EN", "display"}}) {
        LocalizationManager::RequestLanguageBundle(code);
        EXPECT_EQ(label.FontName(), font);
    }

    // With localization off only English is left, whatever the list says.
    publishSettings(R"({"useLocalization": false, )" + languages);
    EXPECT_EQ(codes(), "EN");
    // Settings without a list bring back the game's own four languages.
    publishSettings("{}");
    EXPECT_EQ(codes(), "ENDEHIZH");

    const std::string own = "bundles/localization/LocalizationSettings.json";
    auto settings = nlohmann::json::parse(engine::Assets::Read(own));
    // The game's own settings now refuse bundles, so publishing the list that gave ENHIFR before
    // must have no effect.
    settings["useAssetBundles"] = false;
    TextAssets::Add({{own, settings.dump()}});
    publishSettings("{" + languages);
    EXPECT_EQ(codes(), "ENDEHIZH");
}

TEST_F(PublishedMenu, UnpublishedTextsStay) {
    const std::string one = R"(<strings><string name="txtYes" text="Oh yes"/></strings>)";
    for (const std::string code : {"EN", "DE", "HI", "ZH"}) {
        // Read before publishing, so the expectation is the full table with a single text
        // replaced. Reading it afterwards would compare the result with itself.
        TextTable expected = TextFiles::Read(XMLDatabase::General, code);
        expected["txtYes"] = "Oh yes";
        Publish("localization", {{"strings-" + code + ".xml", one}, {"Notes-" + code + ".xml", one}});
        EXPECT_EQ(TextFiles::Read(XMLDatabase::General, code), expected) << code;
        EXPECT_EQ(TextFiles::Read(XMLDatabase::Notes, code).size(), 1u) << "notes are replaced as a whole";
    }
    // The first text was published and the second wasn't, so both sources must work side by side.
    EXPECT_EQ(LocText("txtYes").Get() + LocText("txtTabMainMenu").Get(), "Oh yesBattle");
}

TEST_F(PublishedMenu, LabelsFindTextsOfEveryDatabase) {
    // The short lookup names no database, yet must find the same text as the one that does.
    EXPECT_EQ(LocText("PIS0Name").Get(),
              LocalizationManager::GetTextWithTag("PIS0Name", {}, XMLDatabase::PlayerInfoStatic));
    TextAssets::Add(
        {{"layouts/Sign.xml",
          R"(<object name="Sign"> <LocalizedTextMesh txtTag="txtClosePage" forceUppercase="true"/> </object>)"}});
    // Both texts exist before the language changes, so they must follow it without being created
    // again.
    const auto& sign = *engine::Instantiate(engine::Layout::Template("Sign"))->GetComponent<engine::WorldText>();
    auto& label = game.Get<LocalizedTMPro>("Battle/Start/Label");
    engine::FromJson(R"({"additionalTags": [{"tag": "txtNextArena", "defaultText": "{0} more to reach {1}"}]})", label);
    // Matches the default text despite the different case, giving {0} = "5" and {1} = "the Mill".
    // The German text is filled with these values, which stay untranslated themselves.
    label.SetText("5 MORE to reach the Mill");
    LocalizationManager::SetLocalizedLanguage("DE");
    EXPECT_EQ(label.Text(), "Noch 5 bis the Mill");
    EXPECT_EQ(sign.text, "SCHLIESSEN");
    // This fits no tag's default text and is therefore shown as it is, even in German.
    label.SetText("Something else");
    EXPECT_EQ(label.Text(), "Something else");
}
