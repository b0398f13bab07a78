#pragma once

#include "engine/scene/Component.h"

#include <span>
#include <string>
#include <vector>

namespace engine {
class Label;
} // namespace engine

namespace TDCore {

/// Shows the damage per second that each side does, as the average of the last five seconds.
class DPSMeter : public engine::Component {
public:
    static constexpr std::size_t samplesKept = 5;
    engine::Ref<engine::Label> playerDps, opponentDps;

    static int Average(std::span<const float> log);
    /// Shortens numbers with five or more digits to thousands, and with eight or more to millions.
    static std::string Format(int number);

    void OnCreate() override;
    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    struct Side {
        std::vector<float> damageLog; ///< Oldest first.
        float lastDamage = 0;

        void Sample(float totalDamage, engine::Label& text);
    };
    void ShowDPSMeters();

    Side player, opponent;
    double lastUpdate = -1; ///< In real time.
    bool canUpdate = false;
};

} // namespace TDCore
