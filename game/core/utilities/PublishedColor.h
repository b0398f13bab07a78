#pragma once

#include "engine/values/Color.h"

#include <stdexcept>

/// Sets a color from a published catalog. A missing or invalid color changes nothing.
inline void TakePublishedColor(engine::Color& color, const std::string& text) {
    try {
        color.FromText(text);
    } catch (const std::exception&) { // the color stays as it is
    }
}
