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

/// Plays the game without a window. The clock only advances from frame to frame, the random numbers are the same in
/// every run, and the player's data is in a new, empty folder by default. There can be only one driver at a time.
///
///     GameDriver game;
///     game.StartGame();
///     game.Tap("Battle/Start");
///     game.Wait(0.5);
///     EXPECT_EQ(game.TextOf("Search/Status"), "Estimated Time: 20s");
///
/// The test fails if the game logs an error that it doesn't expect. Calls throw if they can't do what they are asked.
class GameDriver {
public:
    struct Settings {
        std::int64_t utcTicks = 639'000'000'000'000'000; ///< 2025-11-29, 08:00 UTC.
        std::int32_t seed = 1;
        double frameSeconds = 1.0 / 60;
        /// Folder for the player's data, for tests that restart the game. If empty, a new folder is created, and
        /// deleted at the end.
        std::filesystem::path dataFolder;
    };
    GameDriver() : GameDriver(Settings()) {}
    explicit GameDriver(Settings settings);
    ~GameDriver();
    GameDriver(const GameDriver&) = delete;

    // Time: each frame advances the clock by `frameSeconds`.
    void PlayFrames(int count = 1);
    void Wait(double realSeconds);
    /// Plays until `test` returns true. Throws if `atMostSeconds` pass on the game's clock first, but allows up to two
    /// real minutes while other threads or a server may still be working.
    void WaitUntil(const std::function<bool()>& test, double atMostSeconds = 10,
                   std::string_view what = "the condition");
    double frameSeconds;

    /// Loads the scene, and then plays a frame.
    void LoadScene(const std::string& name);

    /// Starts the game as a player does, and plays until the menu is open and its checks have run. Doesn't wait for the
    /// checks if a window or a lesson opens by itself.
    void StartGame();

    // Input: each press, step of a drag, and release plays a frame. Objects given by name are touched in their centre.
    // If something else covers the centre, the call throws.
    void Tap(std::string_view path) { Tap(PositionOf(path)); }
    void Drag(std::string_view path, glm::vec2 by, double seconds = 0.25);
    // Positions are in pixels from the upper left corner of the screen, as in a saved picture.
    void Press(glm::vec2 place, int finger = 0);
    void Move(glm::vec2 place, int finger = 0);
    void Release(glm::vec2 place, int finger = 0);
    void Tap(glm::vec2 place);
    void Drag(glm::vec2 from, glm::vec2 to, double seconds = 0.25);
    void Type(std::string text);
    void PressKey(engine::Key key);

    void Pause(bool paused); ///< Sends the game to the background, or brings it back.
    void Focus(bool focused);
    /// Closes the game as a player does. No frames can be played afterwards.
    void Quit();

    /// Returns where the player would touch an object of the UI.
    glm::vec2 PositionOf(std::string_view path) const;
    /// Returns where the player sees a point of the world.
    glm::vec2 WorldToScreen(const glm::vec3& point) const;
    /// Returns the text that the player reads on a label, or on the first label below the object.
    std::string TextOf(std::string_view path) const;

    /// Returns an active object by name or by path, such as "Root/Child/Child". Throws if there is none.
    engine::SceneObject& Find(std::string_view path) const;
    template <class T> T& Get(std::string_view path) const {
        if (T* found = Find(path).GetComponent<T>()) return *found;
        throw std::runtime_error(std::string(path) + " has no " + engine::TypeName(typeid(T)));
    }

    /// Saves what the player would see now as a PNG file.
    void SavePicture(const std::filesystem::path& path) const;

    /// Expects the game to log one error that contains this text before the driver is destroyed.
    void ExpectError(std::string text);
    /// Ignores all errors from now on.
    void TolerateErrors() { toleratesErrors = true; }

    /// Sets the function that failures are reported to. By default they are printed and end the process with an error.
    static void ReportFailuresTo(std::function<void(const std::string& failure)> reporter);

private:
    void CheckLog();
    void PostEvent(engine::WindowEvent event);

    std::filesystem::path ownFolder;
    int listener;
    std::mutex mutex; // any thread may log
    std::vector<std::string> errors, expected;
    bool hasQuit = false, toleratesErrors = false;
};
