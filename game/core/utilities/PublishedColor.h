#pragma once

#include "engine/values/Color.h"

#include <stdexcept>

/// Takes a colour from a published catalog, which may lack it: what is no colour changes nothing.
inline void TakePublishedColor(engine::Color& color, const std::string& text) {
    try {
        color.FromText(text);
    } catch (const std::exception&) { // the layout's own is as good
    }
}
