#pragma once

#include <string>

/// Settings that trade the quality of the picture for speed.
class QualitySettings {
public:
    // The game draws a smaller picture and enlarges it. The window keeps its size. The two factors are multiplied.
    static float DpiFactor() { return dpiFactor; }
    static void SetDpiFactor(float factor);
    static float ResolutionScale() { return resolutionScale; }
    static void SetResolutionScale(float scale);

    // These values are only stored. This renderer draws no shadows and has a single level of detail. The length of a
    // fight's step is a rule of the game, so `physicsStep` never changes it.
    inline static float shadowDistance = 150, lodBias = 1, physicsStep = 0.02f;
    inline static int qualityLevel = 2, jobWorkerCount = 4;
    static std::string QualityName();

private:
    inline static float dpiFactor = 1, resolutionScale = 1;
};
