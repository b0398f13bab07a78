/*
 * Fits the bitmap to the painter's size, and draws into it only if Take returns true.
 */
#include "bench/Screen.h"

#include "engine/drawing/Frame.h"
#include "engine/drawing/cells/MemoryTarget.h"

void Screen::Paint() {
    bitmap.Reshape(engine::Painter::Size());
    if (cells.Take(engine::Painter::MakeFrame(bitmap.Size()))) engine::MemoryTarget::Of(bitmap).Draw(cells);
}
