#pragma once

#include "game/core/testers/SROptions.h"
#include "tests/support/GameDriver.h"
#include "tests/support/ScreenCheck.h"

/// Visits a list of sights: places in the game, with the steps that lead there. At each sight it checks the screen in
/// three sizes for faults that players would notice. "menu.txt" describes the steps, and a tour can add its own.
///
/// KORVANE_PICTURES names a folder for pictures of the sights, and KORVANE_SIGHTS is a pattern that selects sights.
/// With KORVANE_TIMES, it prints how long the game worked for each step and the second after it.
class Guide {
public:
    explicit Guide(GameDriver& game) : game(game) {}

    void SpeakLanguage(int index);
    /// Visits all sights in `list`, a file in the tour's folder, and reports each fault once.
    void Show(const std::string& list);
    /// Checks what is on the screen now. Without a list, call `Report` at the end to report the faults.
    void CheckScreen(const std::string& sight);
    void Report() const;

    using Step = std::function<void(const std::string& what, const std::string& value)>;
    std::map<std::string, Step> steps = CommonSteps();
    /// Distinguishes the pictures when several games visit the same list.
    std::string who;
    /// Texts that are the same in every language. The player's own name is added automatically.
    std::set<std::string> names{"Korvane", "English", "Deutsch", "./serve", "./play", "git pull", "DPS"};
    /// Objects that show a name, a code or a link, which isn't translated.
    std::vector<std::string> untranslated{"NameField"};

    /// Returns the object at this path. "Window:Button" is a button at any depth below the window.
    engine::SceneObject& Find(const std::string& path) const;

    static constexpr glm::ivec2 defaultSize{540, 960};

private:
    std::map<std::string, Step> CommonSteps();
    void Visit(const std::string& sight, std::istream& way);
    void Scroll(const std::string& list, float screens);
    void LookForEnglish();
    static testers::Value ToValue(const std::string& text);

    GameDriver& game;
    ScreenCheck check;
    std::string language;
};
