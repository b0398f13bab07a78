/*
 * Wraps the function that opens room connections, so that each new connection is delayed by the
 * amounts set on two sliders. The sliders write into one shared `Lag` object, which is also handed
 * to the connections.
 */
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/core/testers/Option.h"
#include "services/realtime/LaggingConnection.h"
#include "services/realtime/RoomClient.h"

/// Two sliders that make the connection to other players slow and uneven. They still apply while they are hidden.
class LagSimulator : public SceneSingleton<LagSimulator> {
public:
    // Hides only the box, not this component, so the settings stay in force.
    void Toggle() { box->SetActive(!box->IsActiveSelf()); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("box", box)("delay", delay)("jitter", jitter)("text", text).Method("Toggle", this, &LagSimulator::Toggle);
    }

    void OnCreate() override {
        using namespace services::realtime;
        SceneSingleton::OnCreate();
        auto& open = RoomClient::Instance().open;
        // `plain` is a copy of the earlier function. Calling `open` itself from in here would
        // recurse without end. The copied `lag` pointer keeps the settings alive even when this
        // component is gone. Connections opened before this point aren't wrapped.
        open = [plain = open, lag = lag](const std::string& address, std::string hello) {
            return std::make_unique<LaggingConnection>(plain(address, std::move(hello)), lag);
        };
        delay->onChanged.Subscribe(this, [this](float) { Apply(); });
        jitter->onChanged.Subscribe(this, [this](float) { Apply(); });
        Apply();
    }

private:
    // Changes the shared object in place, since a new one wouldn't reach the function stored in
    // `open`. The sliders count milliseconds and `Lag` takes seconds, so 150 becomes 0.15.
    void Apply() {
        *lag = {delay->Value() / 1000, jitter->Value() / 1000};
        text->SetText(fmt::format("Delay {:.0f} ms, jitter {:.0f} ms each way", delay->Value(), jitter->Value()));
    }

    engine::Ref<engine::SceneObject> box;
    engine::Ref<engine::Slider> delay, jitter;
    engine::Ref<engine::Label> text;
    std::shared_ptr<services::realtime::Lag> lag = std::make_shared<services::realtime::Lag>();
};

static const engine::Registered<LagSimulator> registeredLagSimulator;
static const testers::Action toggleLagAction{"Multiplayer",
                                             "TogglePhotonLagSimulator",
                                             [] { LagSimulator::Instance()->Toggle(); },
                                             {.needs = &LagSimulator::Available, .closes = true}};
