/*
 * Starts the game under bad conditions, such as slow or silent settings, a full disk and damaged
 * catalogs, and checks that the player still gets to a duel or sees the right dialog. Faults are
 * set before the Splash scene loads, because startup reads settings and bundles from there on.
 * StartPastDialogs then carries the game to the menu and returns the dialogs it met, so an empty
 * list means an undisturbed start. ExpectADuel proves that the menu leads to a running battle.
 */
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/core/BuiltInContent.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/content/ContentHost.h"
#include "services/settings/RemoteValues.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

namespace {

/// Starts the game, accepts every dialog on the way to the menu, and returns their titles.
std::vector<std::string> StartPastDialogs(GameDriver& game) {
    std::vector<std::string> titles;
    // This frame length stays set for the caller, so the duel that follows is played in steps of
    // 0.1 s as well.
    game.frameSeconds = 0.1;
    game.LoadScene("Splash");
    game.WaitUntil(
        [&] {
            if (NativeDialog::Current() != nullptr) {
                // The title is read first, because accepting the dialog may remove it. Several
                // dialogs in a row are handled one per check.
                titles.push_back(NativeDialog::Current()->title);
                NativeDialog::PressYes();
            }
            return NbGameManager::currentStage == LoadingStage::EndOfStartup;
        },
        70, "the menu");
    game.Wait(1.5);
    return titles;
}

void ExpectADuel(GameDriver& game) {
    game.Tap("Battle/Start");
    // A creep on the field shows that the match really runs and not just that its scene has
    // loaded.
    game.WaitUntil([] { return !engine::SceneManager::FindAll<TDCore::UnitCreep>().empty(); }, 90, "a creep");
    EXPECT_EQ(GameController::match.opponent.deck.size(), 5u);
}

using Damage = std::string (*)(const std::string& text);
// The three kinds are an empty file, valid JSON without content, and text cut in half, which
// leaves 5 of 10 characters and usually breaks the syntax. The lambdas capture nothing, so they
// convert to plain function pointers.
constexpr Damage damages[] = {[](const std::string&) { return std::string(); },
                              [](const std::string&) { return std::string("{}"); },
                              [](const std::string& text) { return text.substr(0, text.size() / 2); }};

/// Returns the files of every shipped bundle except the recordings, and adds a list of the menu's pages.
std::map<std::string, std::map<std::string, std::string>> ShippedBundles() {
    std::map<std::string, std::map<std::string, std::string>> bundles;
    for (const auto& file : std::filesystem::directory_iterator(BuiltInContent::PackedFolder() / "bundles")) {
        const std::string name = file.path().filename();
        if (name == "manifest" || name == "cassettedata") continue;
        const auto bundle = ContentBundle::Open(engine::ReadFile(file.path()).bytes);
        for (const std::string& asset : bundle->AssetNames())
            bundles[name][bundle->FileName(asset)] = *bundle->Read(asset);
    }
    // Has an effect only if the bundle has no such file. The added list then gets damaged like the
    // other catalogs.
    bundles["data"].try_emplace("MenuCanvasContent.json", R"({"menuCanvasContents": [{"page": 1, "isLive": true}]})");
    return bundles;
}

/// Starts a new player's game with the catalog `only` damaged, or with all catalogs damaged if `only` is empty.
void ExpectAWorkingMenu(Damage damage, const std::string& only) {
    SavedGame().PlayFromFirstFrame([&](GameDriver& game) {
        game.TolerateErrors();
        for (auto [name, files] : ShippedBundles()) {
            bool isDamaged = false;
            // The comma keeps both assignments under the condition, so a bundle is packed again
            // only if one of its files was changed.
            for (auto& [file, text] : files)
                if (only.empty() ? file.ends_with(".json") : file == only) text = damage(text), isDamaged = true;
            if (isDamaged) LoadedBundles::Add(name, ContentBundle::Open(ContentBundle::Pack(name, files)));
        }
        engine::Log::ListenOnMainThread([](engine::Log::Kind kind, const std::string& text, const std::string&) {
            // Matches texts with a slash before the first colon: "Menu/Page: x" counts, "Error:
            // a/b" doesn't. A text without a slash can't match, since find() then returns the
            // largest value. Other exceptions are tolerated, as damaged catalogs may cause them.
            const bool isOfAnObject =
                text.find('/') < text.find(':') || text.starts_with("Handler") || text.starts_with("Event handler");
            EXPECT_FALSE(kind == engine::Log::Kind::Exception && isOfAnObject) << text;
        });
        EXPECT_EQ(StartPastDialogs(game), std::vector<std::string>());
        using Page = StandardMenuPage;
        // Home comes last because the duel is started from the main menu.
        for (const auto& [tab, page] : {std::pair("Shop", Page::Shop),
                                        {"Inventory", Page::Inventory},
                                        {"Events", Page::Events},
                                        {"Social", Page::Social},
                                        {"Home", Page::MainMenu}}) {
            game.Tap(fmt::format("Menu/SafeArea/TabBar/{}Tab", tab));
            game.Wait(1.5);
            EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), page);
        }
        EXPECT_NE(InventoryDisplay::Instance()->GetPlayerPrefab(0), nullptr);
        ExpectADuel(game);
    });
}

class SlowSettings : public testing::TestWithParam<int> {};

} // namespace

TEST_P(SlowSettings, StillLeadToDuel) {
    GameDriver game;
    const int seconds = GetParam();
    engine::WriteFile(engine::Folders::Data() / "published-settings.json", R"({"DailyChestUnlocks": 9})");
    // A negative parameter means that no answer ever comes, so the delay is held at 0. The
    // conversion is explicit because braces don't allow an int variable to narrow to double.
    services::RemoteValues::Instance().faults = {.delaySeconds = double(std::max(seconds, 0)), .silent = seconds < 0};
    // With 9, both steps take 18 s together and the start is undisturbed. With 40 the game goes
    // offline first, and the published value must still arrive later.
    const bool isInTime = seconds > 0 && seconds < 20; // fetching and activating each take that long
    EXPECT_EQ(StartPastDialogs(game).empty(), isInTime);
    EXPECT_EQ(NbGameManager::IsOfflineMode, !isInTime);
    if (seconds < 0) EXPECT_EQ(NbGameManager::Rconfig(), "Offline");
    else game.WaitUntil([] { return NbGameManager::settings.dailyChestUnlocks == 9; }, 60, "the late answer");
    ExpectADuel(game);
}
INSTANTIATE_TEST_SUITE_P(Seconds, SlowSettings, testing::Values(1, 9, 40, -1));

TEST(StartUpErrors, FullDiskIsReportedFirst) {
    GameDriver game;
    // The required space is set too high to be met, while the content host fails too. Only the
    // dialog about space may come first.
    engine::WriteFile(engine::Folders::Data() / "published-settings.json", R"({"MinimumSpace": "9000000000000000"})");
    services::ContentHost::Instance().faults.error = "nothing can be stored";
    game.LoadScene("Splash");
    game.WaitUntil([] { return NativeDialog::Current() != nullptr; }, 60);
    EXPECT_EQ(NativeDialog::Current()->title, LocText("txtNotEnoughSpaceTitle").Get());
}

/// Set KORVANE_EACH_CATALOG=1 to damage each catalog alone, too. This takes minutes.
TEST(StartUpErrors, DamagedCatalogsLeaveMenuWorking) {
    // The empty name stands for all catalogs at once, so a normal run starts the game three times,
    // once per kind of damage.
    std::vector<std::string> catalogs{""};
    if (RepeatCount("KORVANE_EACH_CATALOG", 0) != 0)
        for (const auto& [name, files] : ShippedBundles())
            for (const auto& [file, text] : files)
                if (file.ends_with(".json")) catalogs.push_back(file);
    for (const std::string& catalog : catalogs)
        for (const Damage& damage : damages) {
            // The loop variable must be a reference, because its distance from the start of the
            // array gives the index.
            SCOPED_TRACE(fmt::format("{}, damage {}", catalog, &damage - damages));
            // After a failure, the remaining runs with all catalogs damaged are skipped. Runs with
            // a single catalog go on, since they show which one is to blame.
            if (!HasFailure() || !catalog.empty()) ExpectAWorkingMenu(damage, catalog);
        }
}
