#pragma once

#include <queue>
#include <string>

/// Lives that were bought and wait for whoever hands them out. No product brings any yet.
class PurchaseQueue {
public:
    static void QueueLives(int lives) { livesQueue.push(lives); }
    /// The oldest entry; 0 when there is none.
    static int PopLives() {
        if (IsEmpty()) return 0;
        const int lives = livesQueue.front();
        livesQueue.pop();
        return lives;
    }
    static bool IsEmpty() { return livesQueue.empty(); }
    /// The pass is unlocked by its grant, so it never waits here.
    static void QueueVIP(const std::string& /*productId*/) {}

private:
    inline static std::queue<int> livesQueue;
};
