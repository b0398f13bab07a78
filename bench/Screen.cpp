#include "bench/Screen.h"

#include "engine/drawing/Frame.h"

Screen::Screen() : target(engine::Painter::Size()) {}

void Screen::Paint() {
    const engine::Frame& frame = engine::Painter::MakeFrame(target.Size());
    for (const engine::PixelBox& box : changes.Find(frame)) target.Redraw(frame, box);
}
