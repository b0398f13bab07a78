// Checks that unusual published values don't lock players out.

#include "engine/core/Json.h"
#include "engine/ui/widgets/Control.h"
#include "game/battle/match/GameControl.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/persistence/record/fields/TutorialProgress.h"
#include "game/progression/chests/screens/opening/ChestOpenContainer.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/published/PublishedMenu.h"
#include "tests/tutorial/Newcomer.h"

using TDCore::GameControl;

namespace {

struct Group {
    const char *name, *catalogs;
    friend void PrintTo(const Group& group, std::ostream* out) { *out << group.name; }
};

/// Returns groups of changes to the catalogs in the bundle "data". In each catalog, a JSON pointer names the value to
/// replace, and null removes it. "settings" contains remote settings by name. To try other values, set
/// KORVANE_PUBLISHED='{"arena": {"/showQuests": false}}'.
std::vector<Group> PublishedGroups() {
    if (const char* tried = std::getenv("KORVANE_PUBLISHED")) return {{"ByHand", tried}};
    return {{"DearFirstReward", R"({
                "trophyRewards": {"/rewards/0/trophy": 80},
                "arena": {"/showQuests": false}})"},
            {"NoRewardInTheFirstArena", R"({
                "trophyRewards": {"/rewards/0/trophy": 100, "/rewards/1/trophy": 100, "/rewards/2/trophy": 100,
                                  "/rewards/3/trophy": 100},
                "MenuCanvasContent": {"/menuCanvasContents": [{"page": 2, "isLive": false}]}})"},
            {"OtherRewardFirst", R"({
                "trophyRewards": {"/rewards/0/uniqueID": 5, "/rewards/4/uniqueID": 1}})"},
            {"NoTrophyRoad", R"({
                "arena": {"/showTrophyPass": false, "/multiplayer": false, "/showLuckyDrop": false}})"},
            {"NeitherHomeNorShop", R"({
                "MenuCanvasContent": {"/menuCanvasContents": [{"page": 0, "isLive": false}, {"page": 1, "isLive": false}]},
                "settings": {"DailyChestUnlocks": 1000000}})"},
            {"ChestsOnTop", R"({
                "arena": {"/chestsAnchor": 1, "/arena/0/arenaColorMain": "", "/arena/0/arenaColorAccent": ""},
                "players": {"/playerStatic/0/highlightColor": "", "/playerStatic/0/baseColor": ""},
                "chestsNew": {"/chestsData/0": null}})"}};
}

class PublishedValues : public PublishedMenu, public testing::WithParamInterface<Group> {
protected:
    void SetUp() override {}

    static void PublishThem() {
        const auto published = nlohmann::json::parse(GetParam().catalogs);
        for (const auto& [catalog, values] : published.items()) {
            if (catalog == "settings") {
                engine::FromJson(values.dump(), NbGameManager::settings);
                continue;
            }
            const auto text = AssetManager::LoadTextAsset(BundleType::Data, catalog);
            auto json = text ? nlohmann::json::parse(*text) : nlohmann::json::object();
            for (const auto& [path, value] : values.items()) {
                const nlohmann::json::json_pointer place(path);
                if (!value.is_null()) json[place] = value;
                else if (auto& around = json.at(place.parent_pointer()); around.is_object()) around.erase(place.back());
                else around.erase(std::stoul(place.back()));
            }
            Publish("data", {{catalog + ".json", json.dump()}});
        }
    }

    void BeginMatchBy(const char* button) {
        game.Tap(button);
        game.Wait(1);
        if (Newcomer::Sees("QuickMatch")) game.Tap("QuickMatch");
        game.WaitUntil([] { return GameControl::IsReady(); }, Matchmaking::MATCH_FOUND_MAX_TIME + 5, "the match");
    }

    static bool IsHomePageFree() {
        return MenuTutorialController::IsInMenu() && !OverrideFader::IsRunning() && !NbModal::ModalOpen() &&
               !engine::SceneManager::FindFirst<ChestOpenContainer>();
    }
    std::string CoveredControls(std::string_view part) {
        std::string covered;
        for (const auto* control : game.Find(part).GetComponentsInChildren<engine::Control>()) {
            const auto* face = control->GetComponent<engine::Graphic>();
            const bool takesTouches = control->IsInteractable() && face != nullptr && face->touchable;
            if (takesTouches && !NbPlayTests::CanBeTouched(*control)) covered += control->object->Path() + " ";
        }
        return covered;
    }
};

TEST_P(PublishedValues, LetNewPlayersFinishLessons) {
    Newcomer newcomer(game);
    PublishThem();
    const auto hasTheWholeMenu = [&] {
        if (!IsHomePageFree()) return false;
        if (Newcomer::Progress("tut3complete") == TutorialProgress::done) return true;
        const engine::SceneObject* battle = engine::SceneManager::FindObject("Battle/Start");
        if (!Newcomer::Hand() && battle != nullptr) game.Tap(NbPlayTests::PositionOf(*battle));
        return false;
    };
    newcomer.FollowUntil(hasTheWholeMenu, 200 - engine::Time::Real(), "the whole menu");
    fmt::print("{} has the whole menu after {:.0f} s\n", GetParam().name, engine::Time::Real());
    EXPECT_FALSE(MenuTutorialController::TutorialRunning());
    EXPECT_EQ(CoveredControls("HomePage"), "");
}

TEST_P(PublishedValues, NeverBlockMatchesOrPages) {
    Newcomer player(game);
    PublishThem();
    MenuTutorialController::Instance()->SkipAllTutorials();
    game.WaitUntil([] { return GameControl::IsReady(); }, 30); // Orrin's duel was already loading
    ReopenMenu();
    player.FollowUntil(&IsHomePageFree, 20, "the home page");
    for (const char* part : {"HomePage", "SafeArea/Header", "TabBar"}) EXPECT_EQ(CoveredControls(part), "");

    BeginMatchBy("Battle/Start");
    GameControl::EndGame(MatchResult::Win);
    player.FollowUntil([] { return engine::SceneManager::FindFirst<ChestOpenContainer>() != nullptr; }, 60,
                       "the won chest");
    player.FollowUntil(&IsHomePageFree, 60, "the home page");
    for (const char* tab : {"InventoryTab", "ShopTab", "EventsTab", "SocialTab", "HomeTab"}) {
        if (!Newcomer::Sees(tab)) continue;
        game.Tap(tab);
        game.Wait(1);
    }
    if (Newcomer::Sees("Modes/Coop")) BeginMatchBy("Modes/Coop");
}

INSTANTIATE_TEST_SUITE_P(, PublishedValues, testing::ValuesIn(PublishedGroups()));

} // namespace
