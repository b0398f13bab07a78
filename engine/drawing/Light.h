#pragma once

#include <string>

namespace engine {

class Bitmap;

/// Makes flat drawings look three-dimensional. Each patch of colour between ink lines is lit like a cushion: light
/// falls on it from the upper left, and a low sun lights the figure's edge on the opposite side.
///
/// "resources/light.json" contains the colours, and how strongly pictures are lit, by the beginning of their names.
class Light {
public:
    /// Returns how strongly to light a picture, or 0 if it stays as drawn.
    static float StrengthFor(const std::string& picture);
    /// Lights a picture, without changing its opacity or its ink lines. Thread-safe.
    static void Apply(Bitmap& bitmap, float strength);
};

} // namespace engine
