#pragma once

#include "engine/drawing/Texture.h"

namespace engine {

/// Finds room for textures. Glyphs, small pictures and a white spot for plain colour share a sheet, so that a crowd of
/// sprites, bars and numbers is drawn in one call.
class Sheets {
public:
    /// Pixels of a side. What is larger has a sheet of its own.
    static constexpr int largestShared = 320;

    /// The bitmap has a transparent rim of one pixel, which isn't part of the texture: it smooths the edges of what is
    /// turned and keeps the neighbours away.
    static Texture Place(Bitmap padded);
    /// On the newest shared sheet, which is another one afterwards if that was full.
    static Texture PlaceShared(const Bitmap& padded);
    /// Moves a small texture that is in use from an older shared sheet to the newest, where the glyphs are. Few do in a
    /// frame, and none when room gets short.
    static void Gather(Texture& texture);
    /// All of the newest shared sheet.
    static const Texture& Shared();

    static void NoteUse(TextureSheet& sheet);
    /// The screen has another size. What isn't used beyond so many frames from now was drawn for the old one.
    static void Outdate(int frames);
    /// Lets go of the sheet that was of no use for longest when it is outdated, or when there are more than the limit
    /// allows, and hands it back: whoever has textures on it forgets them.
    static std::shared_ptr<TextureSheet> BeginFrame(glm::ivec2 screen);
    /// They never take more. Smaller screens need less, and get less.
    static void SetMemoryLimit(std::size_t bytes);
};

} // namespace engine
