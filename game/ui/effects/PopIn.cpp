#include "game/ui/effects/PopIn.h"

static const engine::Registered<PopIn> registeredPopIn;

void PopIn::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("delay", delay)("seconds", seconds)("from", from);
}

void PopIn::Play() {
    growing.Kill();
    Transform().SetLocalScale(delay > 0 ? 0 : from);
    growing = engine::Tween::Start(this)
                  .AppendInterval(delay)
                  .Append([this] { Transform().SetLocalScale(from); })
                  .Append(engine::ScaleTo(*object, 1, seconds).With(engine::Ease::OutBack));
}
