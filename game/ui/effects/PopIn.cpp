/*
 * Waits, sets the starting scale and grows the object to its final one, after killing any earlier
 * run.
 */
#include "game/ui/effects/PopIn.h"

#include "game/ui/tweens/Entrance.h"

static const engine::Registered<PopIn> registeredPopIn;

void PopIn::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("delay", delay)("seconds", seconds)("from", from)("to", to);
}

void PopIn::Play() {
    growing.Kill();
    // With a delay, Grow gets 0 as its start, and the step before it sets `from` once the wait is
    // over.
    growing = engine::Tween::Start(this)
                  .AppendInterval(delay)
                  .Append([this] { Transform().SetLocalScale(from); })
                  .Append(Entrance::Grow(*object, glm::vec3(delay > 0 ? 0 : from), glm::vec3(to), seconds)
                              .With(engine::Ease::OutBack));
}
