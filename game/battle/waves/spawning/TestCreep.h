#pragma once

namespace TDCore {

class SpawnManager;

/// For testers who measure towers: no waves, only a creep that stands still and regains its hit points in each step.
class TestCreep {
public:
    explicit TestCreep(SpawnManager& manager) : manager(manager) {}

    /// Starts the test mode, which lasts for the rest of this match.
    void EnterTestMode();
    bool IsTestMode() const { return isTestMode; }
    void SpawnTestCreep(bool isPlayer, float hp);
    void ClearTestCreep();
    void Step();

private:
    SpawnManager& manager;
    bool isTestMode = false;
    float testHpOverride = 0;
};

} // namespace TDCore
