#include "engine/assets/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Window.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/settings/Deployment.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/menu/notes/UpdateNoteDB.h"
#include "game/menu/notes/UpdateNotesController.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/social/names/NameChoice.h"
#include "game/social/names/NicknameController.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"
#include "services/eventlog/EventLog.h"
#include "services/mail/MailProgram.h"
#include "services/signin/SignIn.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>
#include <ranges>

namespace {

class Profile : public testing::Test {
protected:
    GameDriver game;
    void SetUp() override {
        engine::Window::SetSize({1080, 1920});
        game.StartGame();
        PlayerProfileForm::hasAskedForName = false;
        game.Wait(1);
    }
    static UserData& User() { return *UserData::Instance(); }
    static bool ShowsText(const std::string& text) { return NbPlayTests::FindText(text) != nullptr; }
    static engine::SceneObject& Part(const std::string& name) { return *NbModal::Top()->object->FindDeep(name); }
    void Open(const std::string& window) {
        StandardUIController::Instance()->OpenWindow(window);
        game.Wait(0.5);
    }
    void Tap(const std::string& name) {
        game.Tap(NbPlayTests::PositionOf(Part(name)));
        game.Wait(0.5);
    }
    void Press(const std::string& text) {
        NbPlayTests::ClickButtonWithText(game, text);
        game.Wait(0.5);
    }
    void Enter(const std::string& name, const char* button) {
        Part("NameField").GetComponent<engine::TextInput>()->SetText(name);
        Tap(button);
    }
    static std::string LastLink() {
        for (const auto& entry : std::views::reverse(services::EventLog::Entries()))
            if (entry.channel == "link") return entry.name;
        return {};
    }
};

} // namespace

TEST_F(Profile, GuestIsAskedOnceAndFirstNameIsFree) {
    CloudPlayer ben("Ben");
    StartupCheck::showsWindows = true;
    User().userDataInfo.identity.firebaseUniqueId = "an account, which is no name";
    game.LoadScene("StandardMenu");
    game.Wait(1);
    ASSERT_TRUE(ShowsText("Name Selection"));
    EXPECT_FALSE(NameChoice::NameIssue(Part("NameField").GetComponent<engine::TextInput>()->Text(), false));

    const int gems = User().PremiumCurrency();
    for (const auto& [name, issue] :
         std::vector<std::pair<std::string, std::string>>{{"bEN", "Unique"},
                                                          {"[] ", "valid Username"},
                                                          {"Jürgen", "Only A-Z"},
                                                          {NameGenerator::Nickname(), "Unique"},
                                                          {"Guest123", "valid Username"},
                                                          {"ShitHead", "invalid words"},
                                                          {std::string(21, 'a'), "20 characters"}}) {
        Enter(name, "Confirm");
        Tap("Confirm"); // a second tap mustn't accept what is left of the name
        EXPECT_TRUE(ShowsText(issue)) << name;
    }
    EXPECT_FALSE(NameChoice::HasChosenName());
    Enter(" Mi.ra ", "Confirm");
    EXPECT_EQ(User().Nickname(), "Mira");
    EXPECT_EQ(User().PremiumCurrency(), gems);
    EXPECT_FALSE(ShowsText("Name Selection"));
    EXPECT_FALSE(ben.TakeName("mira"));
    EXPECT_EQ(ben.Read("ids/" + User().PhotonUserID()), "\"mira\"");
}

TEST_F(Profile, SettingsSuggestSameNameToGuests) {
    Open("menu/SettingsWindow");
    EXPECT_TRUE(ShowsText("Settings"));
    const std::string suggestion = Part("NameField").GetComponent<engine::TextInput>()->Text();
    game.PressKey(engine::Key::Escape);
    game.Wait(0.5);
    ASSERT_FALSE(NbModal::ModalOpen());
    Open("menu/SettingsWindow");
    EXPECT_EQ(Part("NameField").GetComponent<engine::TextInput>()->Text(), suggestion);
}

TEST_F(Profile, ChosenLanguageIsPublishedAndKept) {
    CloudPlayer ben("Ben");
    Open("menu/SettingsWindow");
    Enter("Marabel", "Confirm");
    LocalizationManager::SetLocalizedLanguage("DE");
    game.Wait(1);
    EXPECT_NE(ben.Read("nicknames/marabel").value_or("").find(R"("languageCode":"DE")"), std::string::npos);
    PendingSaves::Finish();
    LocalizationManager::Initialize(); // as the next start does
    EXPECT_EQ(LocalizationManager::CurrentLanguage().languageCode, "DE");
}

TEST_F(Profile, RenamingIsPaidOnceAndOnlyOnSuccess) {
    CloudPlayer ben("Ben");
    Open("menu/SettingsWindow");
    Enter("Marabel", "Confirm");
    User().SetPremiumCurrency(70);
    Open("menu/SettingsWindow");
    Enter("Ben", "Buy");
    auto& faults = services::Database::Instance().faults;
    faults.error = "away";
    Enter("Norabel", "Buy");
    EXPECT_TRUE(ShowsText("Cannot connect"));
    EXPECT_EQ(User().PremiumCurrency(), 70);

    faults = {.delaySeconds = 2};
    Enter("Norabel", "Buy");
    User().SetPremiumCurrency(10); // spent while the player waits
    game.Wait(6);
    EXPECT_EQ(User().Nickname(), "Marabel");
    EXPECT_FALSE(ben.Read("nicknames/norabel"));
    EXPECT_TRUE(ben.Read("nicknames/marabel"));

    User().SetPremiumCurrency(170);
    Enter("Norabel", "Buy");
    Tap("Buy");
    Tap("Close"); // the answer comes after the window has closed
    game.Wait(6);
    EXPECT_EQ(User().Nickname(), "Norabel");
    EXPECT_EQ(User().PremiumCurrency(), 120);
    EXPECT_TRUE(ben.TakeName("Marabel"));
}

TEST_F(Profile, RenamingWithoutGemsLeadsToShop) {
    Open("menu/SettingsWindow");
    Enter("Marabel", "Confirm");
    User().SetPremiumCurrency(0);
    Open("menu/Records");
    Open("menu/SettingsWindow");
    Enter("Norabel", "Buy");
    Press("Got it");
    game.Wait(1);
    EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), StandardMenuPage::Shop);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(Profile, OthersAreFoundByNameAndId) {
    CloudPlayer ben("Ben");
    NicknameController& names = *NicknameController::Instance();
    NicknameController::Profile found, bot, byId;
    names.GetPublicProfileFromNickname("BEN", [&](auto profile, auto) { found = profile; });
    names.GetPublicProfileFromNickname(NameGenerator::Nickname(), [&](auto profile, auto) { bot = profile; });
    game.Wait(0.2);
    ASSERT_TRUE(found && bot);
    EXPECT_TRUE(bot->PhotonUserId.starts_with("bot-"));

    names.SubscribeToTrophyUpdates(*found);
    ben.TakeName("Benno", 40);
    game.Wait(0.5);
    ben.TakeName("Benno", 70);
    game.Wait(0.5);
    names.GetPublicProfileFromPhotonID(ben.id, [&](auto profile) { byId = profile; });
    EXPECT_EQ(byId, found);
    EXPECT_EQ(std::pair(found->Nickname, found->Trophies), std::pair(std::string("Benno"), 70));

    CloudPlayer::InsertRow("ids/stale", "\"benno\"");
    names.GetPublicProfileFromPhotonID("stale", [&](auto profile) { byId = profile; });
    game.Wait(0.5);
    EXPECT_EQ(byId, nullptr);
}

TEST_F(Profile, DeletingAsksTwiceAndReportsResult) {
    Open("menu/SettingsWindow");
    Enter("Marabel", "Confirm");
    services::SignIn::Instance().SignInAnonymously({});
    game.Wait(0.5);
    int asked = 0;
    PlayerProfileForm::account.deleteUserAccount = [&](const auto& done) { done(++asked > 1); };
    const auto clickTwice = [&](double pause) {
        Open("menu/SettingsWindow");
        Tap("Delete");
        const glm::vec2 yes = game.PositionOf("Popup/Frame/Buttons/Ok");
        game.Tap(yes);
        game.Wait(pause);
        game.Tap(yes);
        game.Wait(0.5);
    };
    clickTwice(1);
    EXPECT_FALSE(ShowsText("cannot be undone")) << "the second click should cancel";
    EXPECT_EQ(asked, 0);
    for (const char* answer : {"could not be deleted", "has been deleted"}) {
        clickTwice(0.1);
        ASSERT_TRUE(ShowsText("cannot be undone")) << "a double click should only answer the first question";
        Press("Delete");
        game.Wait(0.5);
        EXPECT_TRUE(ShowsText(answer));
        Tap("Ok");
    }
}

TEST_F(Profile, SettingsLeadToMailTermsAndLanguage) {
    Open("menu/SettingsWindow");
    EXPECT_FALSE(Part("Region").IsActive());
    game.Tap(NbPlayTests::PositionOf(*Part("Power").Find("Switch")));
    EXPECT_TRUE(User().PowerSaveEnabled());
    Tap("Contact");
    // If the mail program can't be started, the mail opens as a link, and a dialog says where the export is.
    services::MailProgram::opener = "/nonexistent";
    Press("Email");
    game.WaitUntil([] { return NativeDialog::Current() != nullptr; }, 3600);
    EXPECT_NE(NativeDialog::Current()->message.find(Deployment::Text("support/email")), std::string::npos);
    NativeDialog::PressYes();
    game.Wait(0.2);
    EXPECT_NE(LastLink().find("subject=Korvane%20Feedback%2FSuggestion&body=Please%20Enter%20your"), std::string::npos)
        << LastLink();

    Tap("Terms");
    game.Tap("Box/Frame/Buttons/Yes");
    game.Wait(0.2);
    Press("Open browser");
    EXPECT_TRUE(LastLink().ends_with("/terms"));
    Press("Close");

    Press("English");
    Press("Deutsch");
    game.Wait(3);
    EXPECT_TRUE(ShowsText("Strom sparen"));
}

TEST_F(Profile, PortraitLeadsToRecordsAndCosmetics) {
    for (int game = 0; game < 6; ++game) User().GameEnded({3, 3, 3, 3, 3}, game < 5);
    User().UnlockEmote(7, false);
    User().UnlockEmote(8, false);
    User().UnlockEmote(9, false);
    CosmeticResources::CheckAllUnlocks();
    game.Wait(0.2);
    game.Find("SafeArea/Header/Avatar/News");
    game.Tap("SafeArea/Header/Avatar");
    game.Wait(0.5);
    EXPECT_TRUE(ShowsText("83%") && ShowsText("Air"));

    Tap("AvatarsTab");
    EXPECT_TRUE(ShowsText("5/25"));
    Tap("Avatar3");
    EXPECT_NE(User().CurrentAvatar(), 3);
    Tap("Avatar4");
    EXPECT_EQ(game.Get<engine::Image>("SafeArea/Header/Avatar/Picture").GetPicture(),
              CosmeticResources::GetAvatar(4)->picture);
    EXPECT_TRUE(NotifiableBase::IsNotified(NotifyOption::ProfileWindow));

    Tap("EmotesTab");
    EXPECT_FALSE(NotifiableBase::IsNotified(NotifyOption::ProfileWindow));
    EXPECT_TRUE(Part("Emote9").Find("New") != nullptr && Part("Emote0").Find("New") == nullptr);
    if (const char* folder = std::getenv("KORVANE_PICTURES")) game.SavePicture(folder + std::string("/emotes.png"));
    Tap("Emote9");
    Tap("Slot3");
    Tap("Emote2"); // already in a slot
    Tap("Slot0");
    EXPECT_EQ(User().CurrentEmotes(), (std::vector{0, 1, 2, 9, 4, 5, 7, 8}));
}

TEST_F(Profile, WindowsFitInEveryLanguage) {
    game.frameSeconds = 0.1;
    ScreenCheck check;
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(2);
        for (const std::string window : {"menu/Records", "menu/UpdateNotes", "menu/SettingsWindow",
                                         "menu/RegionSelection", "cards/RecommendedDecks"}) {
            Open(window);
            check.CheckScreen(language.languageName, NbModal::Top()->object);
            if (window == "menu/Records")
                for (const char* tab : {"AvatarsTab", "EmotesTab"}) {
                    Tap(tab);
                    check.CheckScreen(language.languageName, NbModal::Top()->object);
                }
            engine::Destroy(NbModal::Top()->object);
        }
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

TEST(Region, ChangesOnlyWhenConfirmed) {
    GameDriver game;
    std::string deployment = engine::Assets::Read("deployment.json");
    const std::string none = R"("regions": {})";
    TextAssets::Add({{"deployment.json",
                      deployment.replace(deployment.find(none), none.size(), R"("regions": {"eu": "127.0.0.1:1"})")}});
    game.StartGame();
    StandardUIController::Instance()->OpenWindow("menu/SettingsWindow");
    for (const char* text : {"Automatic", "Europe", "Confirm"}) {
        game.Wait(0.5);
        EXPECT_EQ(UserData::Instance()->RegionPref(), "");
        NbPlayTests::ClickButtonWithText(game, text);
    }
    game.Wait(0.5);
    EXPECT_EQ(UserData::Instance()->RegionPref(), "eu");
    EXPECT_NE(NbPlayTests::FindText("Europe"), nullptr);
}

TEST(UpdateNotes, AreHighlightedUntilRead) {
    GameDriver game;
    game.StartGame();
    UserData::Instance()->userDataInfo.identity.firebaseUniqueId = "Mara"; // without a name, the badge comes later
    game.LoadScene("StandardMenu");
    game.Wait(1);
    NotifiableBase::SetNotification(NotifyOption::UpdateNotes, false);
    for (const std::string& version : {NbGameManager::AppVersion, std::string("99.1")}) {
        NbGameManager::AppVersion = version;
        game.LoadScene("StandardMenu");
        game.Wait(1);
        EXPECT_EQ(NotifiableBase::IsNotified(NotifyOption::UpdateNotes), version == "99.1");
    }
    game.Tap("SafeArea/Header/More");
    game.Wait(0.5);
    game.Tap("Rows/UpdateNotes");
    game.Wait(0.5);
    EXPECT_NE(NbPlayTests::FindText("Come back on Sunday"), nullptr);
    EXPECT_FALSE(NotifiableBase::IsNotified(NotifyOption::UpdateNotes));

    std::vector<UpdateNote> notes(5,
                                  {.updateNoteTitle = "Older", .updateLink = {true, "Read on", "file:///etc/passwd"}});
    notes[1].updateLink.link = "https://korvane.example/notes";
    NbModal::Top()->GetComponent<UpdateNotesController>()->PopulateUpdateNotes(notes);
    game.Wait(0.5);
    auto& pages = *NbModal::Top()->object->GetComponentInChildren<VrScrollSnapBehaviour>();
    EXPECT_EQ(pages.PageCount(), 3);
    const auto links = [] {
        return std::ranges::count(services::EventLog::Entries(), "link", &services::EventLog::Entry::channel);
    };
    NbPlayTests::ClickButtonWithText(game, "Read on");
    EXPECT_EQ(links(), 0);
    const glm::vec2 middle = NbPlayTests::PositionOf(*pages.object);
    game.Drag(middle, middle - glm::vec2(150, 0), 0.1);
    game.Wait(1);
    EXPECT_EQ(pages.CurrentPage(), 1);
    NbPlayTests::ClickButtonWithText(game, "Read on");
    EXPECT_EQ(links(), 1);
}
