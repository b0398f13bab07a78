#pragma once

#include "game/core/testers/SROptions.h"
#include "tests/support/GameDriver.h"
#include "tests/support/ScreenCheck.h"

/// Walks through a list of sights: places of the game, and the steps that lead there. At each it looks at three sizes
/// of the screen for what a player would frown at. "menu.txt" tells the steps. A tour that needs more of them adds
/// them.
///
/// With KORVANE_PICTURES it leaves a picture of every sight in that folder; KORVANE_SIGHTS is a pattern for those that
/// are wanted. With KORVANE_TIMES a test that runs alone prints how long the game worked for each step, and the next
/// second.
class Guide {
public:
    explicit Guide(GameDriver& game) : game(game) {}

    void SpeakLanguage(int index);
    /// Reports each fault once. `list` is a file in the tour's folder.
    void Show(const std::string& list);
    /// At what is on the screen now. Without a list, `Report` tells the faults.
    void Look(const std::string& sight);
    void Report() const;

    using Step = std::function<void(const std::string& what, const std::string& value)>;
    std::map<std::string, Step> steps = CommonSteps();
    /// Where several games walk through one list: tells their pictures apart.
    std::string who;
    /// Names that are the same in every language. Those of players join them.
    std::set<std::string> names{"Korvane", "English", "Deutsch", "./serve", "./play", "git pull", "DPS"};
    /// Objects with a name, a code or a link, which nobody translates.
    std::vector<std::string> untranslated{"NameField"};

    /// "Window:Button" is a button at any depth below the window.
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
