#pragma once

#include <queue>
#include <string>

/// A queue for bought lives. Only testers use it, because no product contains lives yet.
class PurchaseQueue {
public:
    static void QueueLives(int lives) { livesQueue.push(lives); }
    /// Returns the oldest entry, or 0 if there is none.
    static int PopLives() {
        if (IsEmpty()) return 0;
        const int lives = livesQueue.front();
        livesQueue.pop();
        return lives;
    }
    static bool IsEmpty() { return livesQueue.empty(); }
    /// Does nothing, because the pass never waits here.
    static void QueueVIP(const std::string& /*productId*/) {}

private:
    inline static std::queue<int> livesQueue;
};
