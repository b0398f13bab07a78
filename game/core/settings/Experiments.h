#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct ExperimentMapping;

/// Knows which variant of each running experiment the player has. Experiments are identified by their published keys,
/// ignoring case. An unknown experiment usually has the variant 0.
class Experiments {
public:
    /// The variant of existing players in an experiment that is only for new ones. `Value` returns it as 0.
    static constexpr std::int32_t excluded = 9;

    static std::int32_t Value(const std::string& name);

    /// Applies the experiments that live operations have published. `published` returns a setting's value as text.
    static void Apply(const std::vector<ExperimentMapping>& mapping,
                      const std::function<std::string(const std::string& key)>& published);

    /// Stores a variant on this device, if there is such an experiment.
    static void SetOverride(const std::string& name, std::int32_t variant);
    static void ClearOverride(const std::string& name);
    /// Returns -1 if no variant is stored.
    static std::int32_t GetOverride(const std::string& name);

    /// Returns all experiments with their variants, such as "_A_0_B_2", for analytics.
    static std::string Summary();
};
