/*
 * Keeps the current variant of each experiment id in `variants`, and links the published keys to
 * these ids in `ids`. `Apply` fills both from the mapping, lets a stored override win in
 * experiments for new users, and saves the results in the prefs. `Value` then finds a variant
 * through `ids`, or takes the saved one in offline mode. Keys and ids are converted to upper case
 * before they are stored or looked up.
 */
#include "game/core/settings/Experiments.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Prefs.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"

#include <algorithm>
#include <map>
#include <utility>

using engine::Prefs;

namespace {

// Changes only the ASCII letters, so the keys in the prefs don't depend on the device's language.
std::string Upper(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(),
                   [](char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; });
    return text;
}

std::map<std::string, std::string> ids; // by published key, in upper case

/// Returns the experiments "A" to "Y" with the variant 0. Other experiments are appended when they first appear. The
/// summary keeps this order.
std::vector<std::pair<std::string, std::int32_t>> FirstVariants() {
    std::vector<std::pair<std::string, std::int32_t>> variants;
    for (char id = 'A'; id <= 'Y'; ++id) variants.emplace_back(std::string(1, id), 0);
    return variants;
}
auto variants = FirstVariants();

// Adds an unknown id with the variant 0, so even reading one makes it appear in the summary. The
// reference points into the vector and is only valid until another id is added.
std::int32_t& VariantOf(const std::string& id) {
    for (auto& [known, variant] : variants)
        if (known == id) return variant;
    return variants.emplace_back(id, 0).second;
}

std::string OverrideKey(const std::string& key) { return "experiment-" + key + "-override"; }
std::string LastValueKey(const std::string& key) { return "experiment-" + key + "-lastValue"; }

std::int32_t ToVariant(const std::string& text) {
    const std::int64_t number = engine::text::ParseInt(text);
    if (!std::in_range<std::int32_t>(number)) throw std::out_of_range(text + " is out of range for a variant");
    return static_cast<std::int32_t>(number);
}

void ApplyOne(const ExperimentMapping& each, const std::string& published) {
    const std::string key = Upper(each.stringname);
    const std::string id = Upper(each.experiment);
    // Stored before the variant is parsed, for two reasons. If parsing throws, the key is still
    // known and its experiment keeps the variant it had, or 0 if it is new. And `SetOverride`
    // below ignores keys that aren't in `ids`.
    ids[key] = id;
    VariantOf(id) = ToVariant(published);
    // An experiment for everyone follows the published variant and drops any override. One for new
    // users is decided once per device, and the stored override then wins. For example, if 2 is
    // published, a player in the first session stores 2 and keeps it even if 3 is published later,
    // while an existing player stores 9 and stays excluded.
    if (!each.onlyNewUsers) Experiments::ClearOverride(key);
    else if (Prefs::Has(OverrideKey(key))) VariantOf(id) = Experiments::GetOverride(key);
    else Experiments::SetOverride(key, NbGameManager::IsFirstSession ? VariantOf(id) : Experiments::excluded);
}

const std::string debugKey = "ShowExperimentDebug";
const testers::Option experimentDebugOption{"Experiments", "ShowExperimentDebug",
                                            [] { return Prefs::GetInt(debugKey) != 0; },
                                            [](bool on) { Prefs::SetInt(debugKey, on); }};

// Testers can choose the variant of any experiment on this device. If that experiment isn't running, it has no mapping,
// and only the override is stored.
std::string testedExperiment = "EnableDifficultyRelief";
int TestedVariant() { return Experiments::Value(testedExperiment); }
void SetTestedVariant(int variant) {
    Prefs::SetInt(OverrideKey(Upper(testedExperiment)), variant);
    // For an experiment with a mapping, this also changes the variant in memory, which `Value`
    // prefers to the stored override.
    Experiments::SetOverride(testedExperiment, variant);
}
const testers::Option testedExperimentOptions[] = {
    {"Experiments", "TestedExperiment", &testedExperiment},
    {"Experiments", "VariantOfTested", &TestedVariant, &SetTestedVariant, {.min = 0, .max = 9}},
};

void LogUnknown(const std::string& name) {
    std::string known;
    for (const auto& [key, id] : ids) known += " " + key;
    engine::Log::Error("The experiment {} has no mapping. Experiments with a mapping:{}", name, known);
}

} // namespace

// In offline mode, only the value saved by the last `Apply` counts. Otherwise the variant of a
// mapped key comes first, then an override stored for a key without a mapping, and finally 0.
std::int32_t Experiments::Value(const std::string& name) {
    const std::string key = Upper(name);
    std::int32_t variant = 0;
    if (NbGameManager::IsOfflineMode) variant = static_cast<std::int32_t>(Prefs::GetInt(LastValueKey(key)));
    else if (const auto known = ids.find(key); known != ids.end()) variant = VariantOf(known->second);
    else if (Prefs::Has(OverrideKey(key))) variant = GetOverride(key);
    else if (testers::enabled && Prefs::GetInt(debugKey) != 0) LogUnknown(name);
    // Converted after the choice of the source, because the saved values and the overrides can be
    // 9 too.
    return variant == excluded ? 0 : variant;
}

void Experiments::Apply(const std::vector<ExperimentMapping>& mapping,
                        const std::function<std::string(const std::string& key)>& published) {
    for (const ExperimentMapping& each : mapping) {
        if (each.stringname.empty()) continue;
        // Caught for each experiment, so that one unreadable value doesn't stop those after it.
        try {
            ApplyOne(each, published(each.stringname));
        } catch (const std::exception& error) {
            engine::Log::Warning("Active experiment {} has no value set for remote config key {}! {}", each.experiment,
                                 each.stringname, error.what());
        }
    }
    // Saved after the loop, so that keys that share an id all get its final variant.
    for (const auto& [key, id] : ids) Prefs::SetInt(LastValueKey(key), VariantOf(id)); // for offline starts
}

void Experiments::SetOverride(const std::string& name, std::int32_t variant) {
    const auto known = ids.find(Upper(name));
    if (known == ids.end()) return;
    Prefs::SetInt(OverrideKey(known->first), variant);
    VariantOf(known->second) = variant;
}

// Removes only the stored value. The variant in memory stays until it is set again.
void Experiments::ClearOverride(const std::string& name) {
    const std::string key = OverrideKey(Upper(name));
    if (Prefs::Has(key)) Prefs::Delete(key);
}

std::int32_t Experiments::GetOverride(const std::string& name) {
    return static_cast<std::int32_t>(Prefs::GetInt(OverrideKey(Upper(name)), -1));
}

std::string Experiments::Summary() {
    std::string summary;
    for (const auto& [id, variant] : variants) summary += fmt::format("_{}_{}", id, variant);
    return summary;
}
