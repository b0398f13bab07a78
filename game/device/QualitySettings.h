#pragma once

#include <string>

/// How much effort goes into a picture.
class QualitySettings {
public:
    // The game draws a smaller picture and stretches it; its window stays as it is. The two factors multiply.
    static float DpiFactor() { return dpiFactor; }
    static void SetDpiFactor(float factor);
    static float ResolutionScale() { return resolutionScale; }
    static void SetResolutionScale(float scale);

    // Only kept: this renderer casts no shadows, knows one level of detail, and its pool has a fixed size. A fight's
    // step is a rule of the game, so `physicsStep` never reaches it.
    inline static float shadowDistance = 150, lodBias = 1, physicsStep = 0.02f;
    inline static int qualityLevel = 2, jobWorkerCount = 4;
    static std::string QualityName();

private:
    inline static float dpiFactor = 1, resolutionScale = 1;
};
