/*
 * Plays and pauses one named track. `isPaused` remembers that `StopSong` interrupted it, so that
 * the next `PlaySong` resumes it.
 */
#include "game/device/AudioManager.h"

/// Lets a layout play and pause a track of the game's music.
class MusicController : public engine::Component {
public:
    std::string BackgroundMusicString;

    void PlaySong() {
        if (std::exchange(isPaused, false)) AudioManager::UnPauseMusic(BackgroundMusicString);
        else AudioManager::PlayMusic(BackgroundMusicString);
    }

    void StopSong() {
        // Read before the pause, which may change the answer. `|| isPaused` keeps the flag when
        // `StopSong` is called twice in a row.
        isPaused = AudioManager::IsMusicPlaying(BackgroundMusicString) || isPaused;
        AudioManager::PauseMusic(BackgroundMusicString);
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("BackgroundMusicString", BackgroundMusicString);
        f.Method("PlaySong", this, &MusicController::PlaySong).Method("StopSong", this, &MusicController::StopSong);
    }

private:
    bool isPaused = false;
};

static const engine::Registered<MusicController> registeredMusicController;
