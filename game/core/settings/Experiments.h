#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct ExperimentMapping;

/// Which variant of each running experiment this player has. Everybody asks by the experiment's published key, without
/// regard to case; an unknown experiment is 0.
class Experiments {
public:
    /// A returning player who meets an experiment for new players is frozen out with this variant; it reads as 0.
    static constexpr std::int32_t excluded = 9;

    static std::int32_t Value(const std::string& name);

    /// Takes what live operations published: the experiments, and the text under each key.
    static void Apply(const std::vector<ExperimentMapping>& mapping,
                      const std::function<std::string(const std::string& key)>& published);

    /// Freezes a variant for this player, if there is such an experiment.
    static void SetOverride(const std::string& name, std::int32_t variant);
    static void ClearOverride(const std::string& name);
    /// -1 when there is none.
    static std::int32_t GetOverride(const std::string& name);

    /// All experiments with their variants, such as "_A_0_B_2", for analytics.
    static std::string Summary();
};
