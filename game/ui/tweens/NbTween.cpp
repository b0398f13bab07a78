/*
 * Offers the delay settings and both operations by name; subclasses call this from their own
 * `Describe`.
 */
#include "game/ui/tweens/NbTween.h"

void NbTween::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("delayAnim", delayAnim)("delayTime", delayTime);
    f.Method("StartTween", this, &NbTween::StartTween).Method("UndoTween", this, &NbTween::UndoTween);
}
