/*
 * Queues the amounts that towers produce and releases them over a ring of reusable labels. The
 * event handler just adds to the queue; `OnUpdate` takes at most one amount per frame, once
 * `rscGainedInterval` has passed since the last one, and restarts the next label with it. It then
 * hides the labels whose time is over.
 */
#include "engine/ui/Label.h"
#include "game/battle/match/TDCore.h"

#include <deque>
#include <vector>

namespace TDCore {

/// Shows hammers that the player's towers produce. The amounts rise from the player's counter one after the other.
class RscGainPopups : public engine::Component {
public:
    std::vector<engine::Ref<engine::Label>> popups; ///< Each plays its animation when it is activated.
    float rscGainedAnimationLength = 0.5f, rscGainedInterval = 0.05f;

    void OnCreate() override {
        // Runs parallel to `popups` and is sized once, so the number of popups must not grow
        // afterwards.
        shownUntil.resize(popups.size());
        onRscGainedByRscTower.Subscribe(this, [this](int amount) { rscGainedQueue.push_back(amount); });
    }

    void OnUpdate() override {
        const double now = engine::Time::Now();
        if (!rscGainedQueue.empty() && now > lastRscGainedTime + rscGainedInterval) {
            lastRscGainedTime = now;
            engine::Label& popup = *popups.at(next);
            popup.SetText(fmt::format("+{}", rscGainedQueue.front()));
            rscGainedQueue.pop_front();
            // Turning the label off first makes the next line a real activation, so a label that
            // is still visible starts its animation again.
            popup.object->SetActive(false);
            popup.object->SetActive(true);
            shownUntil[next] = now + rscGainedAnimationLength;
            // The oldest popup is reused even if it is still visible. At 0.5 s per animation and
            // 0.05 s between amounts, about ten popups are needed to let each one finish.
            next = (next + 1) % popups.size();
        }
        for (std::size_t i = 0; i < popups.size(); ++i)
            if (now > shownUntil[i]) popups[i]->object->SetActive(false);
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("popups", popups)("rscGainedAnimationLength", rscGainedAnimationLength)("rscGainedInterval",
                                                                                  rscGainedInterval);
    }

private:
    std::deque<int> rscGainedQueue;
    std::vector<double> shownUntil;
    std::size_t next = 0;
    double lastRscGainedTime = 0;
};

static const engine::Registered<RscGainPopups> registeredRscGainPopups;

} // namespace TDCore
