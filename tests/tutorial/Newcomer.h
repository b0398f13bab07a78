#pragma once

#include "engine/core/Random.h"
#include "tests/support/GameDriver.h"

#include <optional>

/// A player who has never seen the game. They follow the pointing hand, and confirm whatever is in their way.
class Newcomer {
public:
    /// Starts the game with the list of lessons that players get.
    explicit Newcomer(GameDriver& game, bool chestsOpenByThemselves = true);

    /// Waits a moment, looks at the screen, and does one thing if there is one to do.
    void Act();
    /// Acts until `test` returns true, or throws after `atMostSeconds`.
    void FollowUntil(const std::function<bool()>& test, double atMostSeconds, const std::string& what);
    /// Taps or drags at random.
    void Fumble(engine::Random& chance);

    /// Returns where a visible hand presses and where it lifts, or nothing if no hand is visible.
    static std::optional<std::pair<glm::vec2, glm::vec2>> Hand();
    static bool Sees(std::string_view path) { return engine::SceneManager::FindObject(path) != nullptr; }
    static int Progress(const std::string& lesson);
    static bool IsInRealDuel();

    std::function<void()> onSight; ///< Called when something new appears, such as a window.
    double secondsToThink = 0.5;
    int guidedTaps = 0;        ///< Taps and drags in the menu that a hand showed.
    bool winsRealDuels = true; ///< Whether they are won at once, to test only the lessons in between.
    /// Whether they repeat their last tap when there is nothing to do.
    bool neverStopsTapping = false;

private:
    void Tap(glm::vec2 place);
    /// Returns whether there was anything to confirm.
    bool Confirm();
    void LookAround();

    GameDriver& game;
    std::string lastSeen;
    glm::vec2 lastTap{0};
};
