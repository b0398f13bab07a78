/*
 * Runs the game in one child process after another and kills each with SIGKILL, so the next start
 * has to cope with whatever files are left. The parent draws the moments of the kills before it
 * starts a child, and waits for its end before the next start.
 */
#include "tests/persistence/Kills.h"

#include "engine/core/Random.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <gtest/gtest.h>
#include <iostream>
#include <sys/wait.h>

void PlayAndKill(SavedGame& saved, int kills, const std::function<void(GameDriver&)>& startAndCheck,
                 const std::function<void(GameDriver&, int frame, int kill)>& play) {
    saved.PlayFromFirstFrame(startAndCheck);
    std::filesystem::create_directory(saved.File("unwatched"));
    const ForgetfulDisk disk(saved.File("unwatched")); // skips the real `fsync`
    engine::Random random(RepeatCount("KORVANE_SEED", 7));
    int inACommit = 0;
    for (int kill = 0; kill <= kills; ++kill) {
        const int flushes = random.Range(1, 30), frames = kill == kills ? 0 : random.Range(1, 16);
        const pid_t process = saved.Start([&](GameDriver& game) {
            startAndCheck(game);
            // Returning ends the child without the signal, which is how the parent learns of a
            // failed check.
            if (testing::Test::HasFailure()) return;
            // Set after the checks, so flushes during the start don't use up the count.
            ForgetfulDisk::KillBeforeFlush(flushes);
            for (int frame = 0; frame < frames; ++frame, game.PlayFrames()) {
                play(game, frame, kill);
                if (testing::Test::HasFailure()) return;
            }
            // Reached if the frames run out before the chosen flush, and at once in the last
            // start, which has 0 frames.
            raise(SIGKILL);
        });
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "start " << kill << " failed, see above";
        // A journal that is still there shows that the kill interrupted a commit.
        inACommit += std::filesystem::exists(saved.File("journal"));
    }
    std::cout << kills << " kills, " << inACommit << " in the middle of a commit\n";
}
