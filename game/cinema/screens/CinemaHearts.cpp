/*
 * Compares the new number of hearts with the last one shown, and lets the two halves of each lost
 * heart fall apart.
 */
#include "game/cinema/screens/CinemaHearts.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<CinemaHearts> registeredCinemaHearts;

void CinemaHearts::Show(int hearts) {
    for (int index = 0; engine::SceneObject * heart : object->Children()) {
        Parts(*heart)["Whole"].SetActive(index < hearts);
        // Going from 3 to 2 breaks only the heart at index 2. `shown` starts at 0, so the first
        // call breaks nothing.
        if (index >= hearts && index < shown) Break(*heart);
        ++index;
    }
    shown = hearts;
}

void CinemaHearts::Break(engine::SceneObject& heart) {
    for (const float side : {-1.0f, 1.0f}) {
        engine::Image* half = &Parts(heart).Get<engine::Image>(side < 0 ? "Left" : "Right");
        const auto fall = [half, side](double way) {
            const auto share = static_cast<float>(way);
            // Each half first rises by about 15 units, then ends 70 to its side and 180 below its
            // start (140 - 320).
            half->Rect().SetAnchoredPosition({side * 70 * share, 140 * share - 320 * share * share});
            half->Transform().SetLocalAngles({0, 0, -side * 50 * share});
            half->color.a = 1 - share * share;
            half->object->SetActive(share < 1);
        };
        engine::Tween::Start(half, engine::Count(0, 1, 0.8f, fall).With(engine::Ease::Linear));
    }
}
