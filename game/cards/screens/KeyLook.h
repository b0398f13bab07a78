#pragma once

#include "engine/ui/widgets/Button.h"

/// Shows a button as another kind, such as "button_price". One that looks disabled can still be pressed, and says why
/// not.
inline void SetKeyLook(engine::Button& key, const std::string& kind) {
    const std::string picture = "UI/" + kind;
    key.SetPictures(engine::Picture(picture),
                    engine::Picture(kind == "button_disabled" ? picture : picture + "_pressed"));
}
