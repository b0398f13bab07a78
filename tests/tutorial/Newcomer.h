#pragma once

#include "engine/core/Random.h"
#include "tests/support/GameDriver.h"

#include <optional>

/// Somebody who has never seen the game. He does what a hand shows him, and confirms what lies in his way.
class Newcomer {
public:
    /// Starts the game with the list of lessons that players get.
    explicit Newcomer(GameDriver& game, bool chestsOpenByThemselves = true);

    /// Looks at the screen, does one thing if there is one to do, and lets a moment pass.
    void Act();
    /// Acts until the test holds. Throws when it doesn't within so many seconds.
    void FollowUntil(const std::function<bool()>& test, double atMostSeconds, const std::string& what);
    /// Taps or drags anywhere.
    void Fumble(engine::Random& chance);

    /// Where a hand that he can see comes down and lifts.
    static std::optional<std::pair<glm::vec2, glm::vec2>> Hand();
    static bool Sees(std::string_view path) { return engine::SceneManager::FindObject(path) != nullptr; }
    static int Progress(const std::string& lesson);
    static bool IsInRealDuel();

    std::function<void()> onSight; ///< A window, a speech or a cheer is new on the screen.
    double secondsToThink = 0.5;
    int guidedTaps = 0;        ///< In the menu.
    bool winsRealDuels = true; ///< At once: these tests are about what lies between them.

private:
    void Confirm();
    void LookAround();

    GameDriver& game;
    std::string lastSeen;
};
