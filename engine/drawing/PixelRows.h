#pragma once

#include "engine/drawing/Bitmap.h"
#include "engine/drawing/Painter.h"

/// What drawing without a graphics card comes down to. Each function takes four pixels at a time, and its result is the
/// same on every machine. Places in a texture count in 1/65536 of a texel from the middle of the first.
namespace engine::rows {

constexpr int texel = 1 << 16;
/// A row that is filled with samples needs room for this many more.
constexpr int spare = 3;

/// Lays tinted pixels over opaque ones.
void Lay(Pixel* onto, const Pixel* pixels, int count, Pixel tint, Blend blend);
/// Lays one colour over them.
void Fill(Pixel* onto, int count, Pixel color, Blend blend);
void SwapRedAndBlue(Pixel* to, const Pixel* pixels, int count);

/// From the upper row to the lower one by a share of 256.
void Between(Pixel* to, const Pixel* upper, const Pixel* lower, int count, int share);
/// Smoothed samples along one row of a bitmap.
void Stretch(Pixel* to, int count, const Bitmap& from, int row, int start, int step);
/// Smoothed samples along any line.
void Sample(Pixel* to, int count, const Bitmap& from, glm::ivec2 start, glm::ivec2 step);

} // namespace engine::rows
