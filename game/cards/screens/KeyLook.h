#pragma once

#include "engine/ui/widgets/Button.h"

/// Gives a button another look, such as "button_price". A button that looks disabled can still be pressed.
inline void SetKeyLook(engine::Button& key, const std::string& kind) {
    const std::string picture = "UI/" + kind;
    key.SetPictures(engine::Picture(picture),
                    engine::Picture(kind == "button_disabled" ? picture : picture + "_pressed"));
}
