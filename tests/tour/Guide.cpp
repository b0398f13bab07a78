/*
 * Reads a list of sights line by line, carries out the steps of each and then examines the screen.
 * Each step's first word is looked up in `steps`, so a tour extends the language of the lists by
 * adding to that map before it calls Show. Faults gather in `check` over all sights and become
 * test failures in Report. SpeakLanguage has to come first, because the checks and the names of
 * the pictures depend on the language.
 */
#include "tests/tour/Guide.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "game/battle/match/GameController.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/device/Device.h"
#include "tests/support/NbPlayTests.h"

#include <ctime>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>
#include <sstream>

namespace {

/// Returns the CPU time of this thread in milliseconds, which hardly depends on how busy the machine is.
double Worked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

} // namespace

// Runs while `steps` is initialised, which is before `game`, as that is declared later. So the
// steps may only capture `this` here and use the game when they are run. They also stay bound to
// this Guide, so a copy would still steer the original.
std::map<std::string, Guide::Step> Guide::CommonSteps() {
    return {
        {"home", [this](auto&, auto&) { game.LoadScene("StandardMenu"); }},
        {"tap", [this](auto& path, auto&) { game.Tap(Find(path).Path()); }},
        {"window", [](auto& layout, auto&) { StandardUIController::Instance()->OpenWindow(layout); }},
        {"scroll", [this](auto& list, auto& screens) { Scroll(list, std::stof(screens)); }},
        {"press", [](auto& action, auto&) { SROptions::Press(action); }},
        {"set", [](auto& option, auto& value) { SROptions::Set(option, ToValue(value)); }},
        {"hours", [](auto& hours, auto&) { engine::Clock::AdvanceForTest(std::stod(hours) * 3600); }},
        {"wait", [this](auto& seconds, auto&) { game.Wait(std::stod(seconds)); }},
        {"see", [this](auto& path, auto&) { Find(path); }},
    };
}

void Guide::SpeakLanguage(int index) {
    // An index beyond the list of languages throws here.
    language = LocalizationManager::Languages().at(index).languageCode;
    LocalizationManager::SetLocalizedLanguage(language);
    game.Wait(3);
}

void Guide::Show(const std::string& list) {
    // The folder is found from the program's own location, so the tour works from any working
    // directory.
    std::ifstream sights(std::filesystem::canonical("/proc/self/exe").parent_path() / "test-files/tour" / list);
    ASSERT_TRUE(sights.is_open());
    const char* pattern = std::getenv("KORVANE_SIGHTS");
    const std::regex wanted(pattern ? pattern : "");
    for (std::string line; std::getline(sights, line);) {
        std::istringstream way(line);
        std::string sight;
        // The name is read before its first character is looked at, so blank lines are skipped
        // without touching an empty string. Afterwards `way` stands behind the name, and Visit
        // reads the rest as steps. The pattern may match any part of the name.
        if (!(way >> sight) || sight[0] == '#' || !std::regex_search(sight, wanted)) continue;
        // A step that throws costs just its own sight. The tour goes on from whatever screen that
        // left.
        try {
            Visit(sight, way);
        } catch (const std::exception& error) {
            ADD_FAILURE() << sight << ": " << error.what();
        }
    }
    Report();
}

void Guide::Report() const {
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}

// Steps are separated by semicolons and their words by blanks, so a path can't contain a blank. In
// "tap Window:Button" the value stays empty. A sight without steps is checked as the screen
// stands, and a step of nothing but blanks is an unknown verb and throws.
void Guide::Visit(const std::string& sight, std::istream& way) {
    for (std::string step; std::getline(way, step, ';');) {
        std::istringstream parts(step);
        std::string verb, what, value;
        parts >> verb >> what >> value;
        const auto known = steps.find(verb);
        if (known == steps.end()) throw std::runtime_error("No such step: " + verb);
        const double before = Worked();
        known->second(what, value);
        game.Wait(1);
        const double after = Worked();
        if (!std::getenv("KORVANE_TIMES")) continue;
        // Reading the pixels makes the game draw, and that is the second time printed.
        engine::Window::ReadPixels();
        fmt::print("{:6.1f} ms, and {:6.1f} ms to draw: {}, {}\n", after - before, Worked() - after, sight, step);
    }
    CheckScreen(sight);
}

void Guide::CheckScreen(const std::string& sight) {
    // The speed may differ from 1, as a tour can have a step that changes it, so it is remembered
    // and put back.
    const float speed = engine::Time::Scale();
    engine::Time::SetScale(0); // pauses the fight
    // The default size comes last, so that the next steps find the layout they were written for.
    for (const glm::ivec2 size : {glm::ivec2(320, 480), glm::ivec2(1280, 720), defaultSize}) {
        engine::Window::SetSize(size);
        game.Wait(0.5);
        check.CheckScreen(language);
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            game.SavePicture(fmt::format("{}/{}-{}-{}{}.png", folder, language, size.x, sight, who));
    }
    engine::Time::SetScale(speed);
    // These languages have scripts of their own. In the others, Latin letters prove nothing.
    if (language == "HI" || language == "ZH") LookForEnglish();
}

engine::SceneObject& Guide::Find(const std::string& path) const {
    const std::size_t colon = path.find(':');
    engine::SceneObject& first = game.Find(path.substr(0, colon));
    if (colon == std::string::npos) return first;
    if (engine::SceneObject* part = first.FindDeep(path.substr(colon + 1))) return *part;
    throw std::runtime_error("There is no " + path);
}

/// Stops the finger before it lifts, so that the list doesn't coast.
void Guide::Scroll(const std::string& list, float screens) {
    const glm::vec2 middle = NbPlayTests::PositionOf(Find(list));
    // A positive number moves the finger up and the list forward: 0.5 screens are 0.5 × 960 = 480
    // units. A negative number scrolls back.
    const glm::vec2 end = middle - glm::vec2(0, screens * defaultSize.y);
    game.Press(middle);
    for (int step = 1; step <= 10; ++step) game.Move(glm::mix(middle, end, step / 10.f));
    game.Wait(1);
    game.Release(end);
}

testers::Value Guide::ToValue(const std::string& text) {
    if (text == "true" || text == "false") return text == "true";
    // A negative number such as "-7" doesn't start with a digit and stays a text, which the option
    // converts itself. An empty text throws.
    if (std::isdigit(text.at(0))) return std::int64_t{std::stoll(text)};
    return text;
}

/// Where a language has another script, words in Latin letters are either names or untranslated.
void Guide::LookForEnglish() {
    // Three letters in a row count as a word, so short units and abbreviations pass.
    static const std::regex word("[A-Za-z]{3}");
    // Added at each check, because the opponent changes from match to match.
    names.insert({UserData::Instance()->Nickname(), GameController::match.player.name,
                  GameController::match.opponent.name, services::Device::Model()});
    for (const engine::Label* label : engine::SceneManager::FindAll<engine::Label>()) {
        std::string text = label->VisibleText();
        for (const std::string& name : names)
            if (!name.empty()) text = engine::text::Replace(std::move(text), name, "");
        // A part of the path is enough, so everything below an exempt object is exempt too.
        const bool isTranslated = std::ranges::none_of(
            untranslated, [path = label->object->Path()](const auto& part) { return path.find(part) != path.npos; });
        if (isTranslated && std::regex_search(text, word))
            check.faults.insert(fmt::format("{} is in English: {}", label->object->Path(), label->VisibleText()));
    }
}
