#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "engine/window/WindowEvents.h"

#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

/// Plays the game without a window: with a clock that stands until the next frame, with the same chance every time,
/// and with an empty data folder of its own. One per process.
///
///     GameDriver game;
///     game.LoadScene("Shop");
///     game.Wait(2);
///     EXPECT_TRUE(game.Find("Canvas/Offers").IsActive());
///
/// An error in the log that nobody expected is a failure. What a call can't do, it throws.
class GameDriver {
public:
    struct Settings {
        std::int64_t utcTicks = 639'000'000'000'000'000; ///< 2025-11-29, 08:00 UTC.
        std::int32_t seed = 1;
        double frameSeconds = 1.0 / 60;
        /// Keeps what the player owns there, for tests that start the game again. Empty: a new one that goes at the
        /// end.
        std::filesystem::path dataFolder;
    };
    GameDriver() : GameDriver(Settings()) {}
    explicit GameDriver(Settings settings);
    ~GameDriver();
    GameDriver(const GameDriver&) = delete;

    // Time. A frame is as long as `frameSeconds` says, and the clock follows it.
    void PlayFrames(int count = 1);
    void Wait(double realSeconds);
    /// Plays until the test holds. Throws when it doesn't within this many seconds of the played time.
    void WaitUntil(const std::function<bool()>& test, double atMostSeconds = 10,
                   std::string_view what = "the condition");
    double frameSeconds;

    /// Plays until the scene is there and its first frame has passed.
    void LoadScene(const std::string& name);

    /// Starts the game as a player does, and plays until the menu is open: the store has answered, and the menu's
    /// checks have run, unless a window that opened by itself holds them up.
    void StartGame();

    // The player's hands. Each touch plays one frame, a drag one for every step of the way. Named objects are touched
    // in their middle; where something else lies above them, the call throws, as a player couldn't do it either.
    void Tap(std::string_view path) { Tap(PositionOf(path)); }
    void Drag(std::string_view path, glm::vec2 by, double seconds = 0.25);
    // Places are pixels of the screen from its upper left corner, as in a saved picture.
    void Press(glm::vec2 place, int finger = 0);
    void Move(glm::vec2 place, int finger = 0);
    void Release(glm::vec2 place, int finger = 0);
    void Tap(glm::vec2 place);
    void Drag(glm::vec2 from, glm::vec2 to, double seconds = 0.25);
    void Type(std::string text);
    void PressKey(engine::Key key);

    void Pause(bool paused); ///< The game leaves the screen, or comes back to it.
    void Focus(bool focused);
    /// The player closes the game. Nothing can be played afterwards.
    void Quit();

    /// Where the player would touch an object of the UI.
    glm::vec2 PositionOf(std::string_view path) const;
    /// Where he sees a point of the world.
    glm::vec2 WorldToScreen(const glm::vec3& point) const;
    /// What a player reads on a label, or on the first label below the object.
    std::string TextOf(std::string_view path) const;

    /// An active object by name or by "Root/Child/Child". Throws when there is none.
    engine::SceneObject& Find(std::string_view path) const;
    template <class T> T& Get(std::string_view path) const {
        if (T* found = Find(path).GetComponent<T>()) return *found;
        throw std::runtime_error(std::string(path) + " has no " + engine::TypeName(typeid(T)));
    }

    /// What a player would see now, as a PNG file.
    void SavePicture(const std::filesystem::path& path) const;

    /// An error that contains this text must follow, once, before the driver ends.
    void ExpectError(std::string text);
    /// From now on no error is a failure: for a game that is fed nonsense.
    void TolerateErrors() { toleratesErrors = true; }

    /// Who is told of failures. By default they are printed and end the process with exit code 1.
    static void ReportFailuresTo(std::function<void(const std::string& failure)> reporter);

private:
    void CheckLog();
    void Happen(engine::WindowEvent event);

    std::filesystem::path ownFolder;
    int listener;
    std::mutex mutex; // any thread may log
    std::vector<std::string> errors, expected;
    bool hasQuit = false, toleratesErrors = false;
};
