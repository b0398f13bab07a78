#include "game/multiplayer/screens/PingGraph.h"

#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "game/multiplayer/match/PingManager.h"

static const engine::Registered<PingGraph> registeredPingGraph;

static constexpr double secondsPerBar = 0.05;

void PingGraph::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("pingObjects", pingObjects);
}

int PingGraph::GetBarsForPing(int ping, int availableBars) {
    const int step = availableBars > 0 ? (pingForNoBars - pingForFullBars) / availableBars : 0;
    const int lost = step > 0 ? (std::max(ping, 0) - pingForFullBars) / step : 0;
    return std::clamp(availableBars - lost, 0, availableBars);
}

void PingGraph::OnCreate() {
    PingManager::onPings.Subscribe(this, [this](PingManager::Pings pings) {
        ShowBars(GetBarsForPing(isPlayer ? pings.PlayerPing : pings.AIPing, static_cast<int>(pingObjects.size())));
    });
}

void PingGraph::OnStart() { StartRoutine(Fill()); }

engine::Routine PingGraph::Fill() {
    for (int bars = 1; bars <= std::ssize(pingObjects); ++bars) {
        ShowBars(bars);
        co_await engine::Seconds(secondsPerBar);
    }
}

void PingGraph::ShowBars(int bars) {
    const char* lit = bars <= 1 ? "danger" : bars == 2 ? "accent" : "gem";
    for (int i = 0; i < std::ssize(pingObjects); ++i)
        pingObjects[i]->color = engine::Look::ColorNamed(i < bars ? lit : "panelLight");
}
