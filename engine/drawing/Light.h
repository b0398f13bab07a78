#pragma once

#include <string>

namespace engine {

class Bitmap;

/// Gives flat drawings volume. Each patch of colour between lines of ink is taken for a cushion: the light falls on it
/// from the upper left, and a low sun catches the figure's edge from the other side.
///
/// "resources/light.json" has the colours, and says which pictures are lit, and how strongly, by how their names begin.
class Light {
public:
    /// 0 for a picture that stays as it is drawn.
    static float StrengthFor(const std::string& picture);
    /// Changes no opacity and no ink. May be called from any thread.
    static void Apply(Bitmap& bitmap, float strength);
};

} // namespace engine
