#include "engine/core/Time.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/RosterSwapWindow.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/cards/skills/screens/LevelPerkWindow.h"
#include "game/core/testers/SROptions.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/shop/support/screens/SupportChestController.h"
#include "game/testers/profiles/TestProfiles.h"
#include "game/ui/framework/MenuInputManager.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/Purchaser.h"
#include "services/device/Device.h"

#include <fstream>
#include <gtest/gtest.h>
#include <regex>
#include <sstream>

namespace {

/// Walks through "sights.txt", which explains itself. With KORVANE_PICTURES it leaves a picture of every sight in that
/// folder; KORVANE_SIGHTS is a pattern for those that are wanted.
class Tour : public testing::TestWithParam<int> {
protected:
    void Visit(const std::string& sight, std::istream& steps) {
        for (std::string step; std::getline(steps, step, ';');) {
            std::istringstream words(step);
            std::string verb, what, value;
            words >> verb >> what >> value;
            Do(verb, what, value);
            game.Wait(1);
        }
        for (const glm::ivec2 size : {glm::ivec2(320, 480), glm::ivec2(1280, 720), usualSize}) {
            engine::Window::SetSize(size);
            game.Wait(0.5);
            check.Look(language);
            if (const char* folder = std::getenv("KORVANE_PICTURES"))
                game.SavePicture(fmt::format("{}/{}-{}-{}.png", folder, language, size.x, sight));
        }
        if (language == "HI" || language == "ZH") LookForEnglish();
    }

    void Do(const std::string& verb, const std::string& what, const std::string& value) {
        const auto card = [&]() -> const PlayerInfoStatic& {
            return *Inventory::Instance()->GetPlayerInfoStatic(std::stoi(what));
        };
        if (verb == "home") game.LoadScene("StandardMenu");
        else if (verb == "tap") game.Tap(Find(what).Path());
        else if (verb == "window") StandardUIController::Instance()->OpenWindow(what);
        else if (verb == "scroll") Scroll(what, std::stof(value));
        else if (verb == "press") SROptions::Press(what);
        else if (verb == "set") SROptions::Set(what, ToValue(value));
        else if (verb == "hours") engine::Clock::AdvanceForTest(std::stod(what) * 3600);
        else if (verb == "wait") game.Wait(std::stod(what));
        else if (verb == "card") StatsWindow::Open(card());
        else if (verb == "swap") RosterSwapWindow::Open(card());
        else if (verb == "skills") TDCore::LevelPerkWindow::Open(card());
        else if (verb == "profile") TestProfiles::OverwriteLocalFiles(what, 0);
        else if (verb == "hearts") UserData::Instance()->SetBattlePassPoints(std::stoi(what), true);
        else if (verb == "buy") Purchaser::BuyProductID(what);
        else if (verb == "co-op") CoopEntries::IncreaseCoopCount(std::stoi(what));
        else if (verb == "see") Find(what);
        else if (verb == "support") SupportChestController::ShowSupportChestPopup();
        else if (verb == "quit") MenuInputManager::QuitGamePopup();
        else throw std::runtime_error("No such step: " + verb);
    }

    /// "Window:Button" is a button at any depth below the window.
    engine::SceneObject& Find(const std::string& path) {
        const std::size_t colon = path.find(':');
        engine::SceneObject& first = game.Find(path.substr(0, colon));
        if (colon == std::string::npos) return first;
        if (engine::SceneObject* part = first.FindDeep(path.substr(colon + 1))) return *part;
        throw std::runtime_error("There is no " + path);
    }

    /// By a finger that rests before it lets go, so that the list doesn't glide on.
    void Scroll(const std::string& list, float screens) {
        const glm::vec2 middle = NbPlayTests::PlaceOf(Find(list));
        const glm::vec2 end = middle - glm::vec2(0, screens * usualSize.y);
        game.Press(middle);
        for (int step = 1; step <= 10; ++step) game.Move(glm::mix(middle, end, step / 10.f));
        game.Wait(1);
        game.Release(end);
    }

    static testers::Value ToValue(const std::string& text) {
        if (text == "true" || text == "false") return text == "true";
        if (std::isdigit(text.at(0))) return std::int64_t{std::stoll(text)};
        return text;
    }

    /// In a language of another script, a word in Latin letters is a name, or was forgotten.
    void LookForEnglish() {
        static const std::regex word("[A-Za-z]{3}");
        const std::string names[] = {
            UserData::Instance()->Nickname(), services::Device::Model(), "Korvane", "English", "Deutsch", "./serve"};
        for (const engine::Label* label : engine::SceneManager::FindAll<engine::Label>()) {
            std::string text = label->VisibleText();
            for (const std::string& name : names) text = engine::text::Replace(std::move(text), name, "");
            const bool suggestsName = label->object->Path().find("NameField") != std::string::npos;
            if (!suggestsName && std::regex_search(text, word))
                check.faults.insert(fmt::format("{} is in English: {}", label->object->Path(), label->VisibleText()));
        }
    }

    static constexpr glm::ivec2 usualSize{540, 960};
    GameDriver game{{.frameSeconds = 0.1}};
    ScreenCheck check;
    std::string language;
};

TEST_P(Tour, FindsEveryWindowWholeAndTranslated) {
    engine::Window::SetSize(usualSize);
    game.StartGame();
    TestProfiles::OverwriteLocalFiles("1000", 0);
    game.Wait(5);
    language = LocalizationManager::Languages().at(GetParam()).languageCode;
    LocalizationManager::SetLocalizedLanguage(language);
    game.Wait(3);

    std::ifstream sights(std::filesystem::canonical("/proc/self/exe").parent_path() / "test-files/tour/sights.txt");
    ASSERT_TRUE(sights.is_open());
    const char* pattern = std::getenv("KORVANE_SIGHTS");
    const std::regex wanted(pattern ? pattern : "");
    for (std::string line; std::getline(sights, line);) {
        std::istringstream steps(line);
        std::string sight;
        if (!(steps >> sight) || sight[0] == '#' || !std::regex_search(sight, wanted)) continue;
        try {
            Visit(sight, steps);
        } catch (const std::exception& error) {
            ADD_FAILURE() << sight << ": " << error.what();
        }
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

INSTANTIATE_TEST_SUITE_P(Languages, Tour, testing::Range(0, 4));

} // namespace
