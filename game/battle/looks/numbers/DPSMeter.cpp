/*
 * Samples the total damage of both sides about once per second of real time, and shows an average
 * of the latest increases. The events for countdowns and new waves switch the meter on, and until
 * then OnUpdate does nothing. Each side keeps its own log and its last total.
 */
#include "game/battle/looks/numbers/DPSMeter.h"

#include "engine/ui/Label.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/stats/Rounding.h"

#include <numeric>

namespace TDCore {

static const engine::Registered<DPSMeter> registeredDPSMeter;

int DPSMeter::Average(std::span<const float> log) {
    if (log.empty()) return 0;
    // Divides by the number of samples there are, so the first seconds aren't averaged with
    // missing ones.
    return Rounding::ToInt(std::accumulate(log.begin(), log.end(), 0.0f) / static_cast<float>(log.size()));
}

std::string DPSMeter::Format(int number) {
    const std::string text = std::to_string(number);
    // Digits are cut off, not rounded: 12345678 becomes "12M", 1234567 becomes "1234K" and 12999
    // becomes "12K".
    if (text.size() > 7) return text.substr(0, text.size() - 6) + "M";
    return text.size() > 4 ? text.substr(0, text.size() - 3) + "K" : text;
}

void DPSMeter::OnCreate() {
    // In co-op, this event isn't raised before the first wave.
    onSpawnCountDownE.Subscribe(this, &DPSMeter::ShowDPSMeters);
    onNewWaveE.Subscribe(this, [this](int) { ShowDPSMeters(); });
}

void DPSMeter::ShowDPSMeters() {
    // In a tutorial, both labels stay hidden and no samples are taken.
    canUpdate = !GameController::IsTutorialGame();
    playerDps->object->SetActive(canUpdate);
    opponentDps->object->SetActive(canUpdate);
}

void DPSMeter::OnUpdate() {
    if (!canUpdate || engine::Time::Real() - lastUpdate < 1) return;
    lastUpdate = engine::Time::Real();
    const MatchStatistics& statistics = GameControl::Instance()->statistics;
    player.Sample(statistics.Of(true).totalDamage, *playerDps);
    opponent.Sample(statistics.Of(false).totalDamage, *opponentDps);
}

void DPSMeter::Side::Sample(float totalDamage, engine::Label& text) {
    // The exchange stores the new total and returns the former one, so totals of 500 and then 800
    // log 300. The first sample logs the whole total, since the last one starts at 0.
    damageLog.push_back(totalDamage - std::exchange(lastDamage, totalDamage));
    if (damageLog.size() > samplesKept) damageLog.erase(damageLog.begin());
    text.SetText("DPS: " + Format(Average(damageLog)));
}

void DPSMeter::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("playerDps", playerDps)("opponentDps", opponentDps);
}

} // namespace TDCore
