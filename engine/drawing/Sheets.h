#pragma once

#include "engine/drawing/Texture.h"

namespace engine {

/// Finds space for textures. Glyphs, small pictures and a white spot for plain colour share a sheet, so that a crowd of
/// sprites, bars and numbers can be drawn in a single call.
class Sheets {
public:
    /// The longest side, in pixels, of pictures on the shared sheet. Larger ones have a sheet of their own.
    static constexpr int largestShared = 320;

    /// `padded` has a transparent border of one pixel, which isn't part of the texture. The border smooths the edges of
    /// rotated textures, and separates neighbours on the sheet.
    static Texture Place(Bitmap padded);
    /// Places a texture on the newest shared sheet, or on a new one if that is full.
    static Texture PlaceShared(const Bitmap& padded);
    /// Moves a small texture from an older shared sheet to the newest one, which has the glyphs. Moves only a few in
    /// each frame, and none if space is running out.
    static void Gather(Texture& texture);
    /// Returns the whole of the newest shared sheet as a texture.
    static const Texture& Shared();

    static void NoteUse(TextureSheet& sheet);
    /// Call this when the screen's size has changed. Sheets that aren't used after the next `frames` frames are for the
    /// old size, and are freed earlier than others.
    static void Outdate(int frames);
    /// Frees the sheet that hasn't been used for the longest time, if it is outdated or the sheets take more memory
    /// than allowed. Returns that sheet, whose textures the caller must forget, or nullptr if none was freed.
    static std::shared_ptr<TextureSheet> BeginFrame(glm::ivec2 screen);
    /// Sets the most memory that all sheets may take. Smaller screens need less, and get less.
    static void SetMemoryLimit(std::size_t bytes);
};

} // namespace engine
