/*
 * Holds the settings for ratings and matchmaking, starting from built-in defaults. Loading parses
 * a JSON text, rewrites older spellings to the current ones, and then fills the structure through
 * the `Describe` methods, which also serve the export. Since the spellings are settled before that
 * step, the `Describe` methods know just the current names.
 */
#include "game/opponents/rating/EloConfig.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"

#include <nlohmann/json.hpp>

namespace DynamicDifficulty {
namespace {

using json = nlohmann::ordered_json;

/// Returns the mode after a prefix: "classic" for "seedsClassic".
std::optional<std::string> ModeAfter(std::string_view prefix, std::string_view key) {
    // A key that equals the prefix names no mode. This keeps the section "seeds" itself from being
    // read as one when all keys of the warmup are scanned.
    if (!key.starts_with(prefix) || key.size() == prefix.size()) return std::nullopt;
    return engine::text::Lower(key.substr(prefix.size(), 1)).append(key.substr(prefix.size() + 1));
}

/// Converts older spellings in a configuration to the current ones.
void Modernize(json& root) {
    // A missing section or one of another type becomes an empty object, so the loops below simply
    // do nothing. The check for the key has to come first, as reading a missing key of a constant
    // object isn't allowed.
    const auto section = [&](const json& in, const char* key) {
        return in.contains(key) && in[key].is_object() ? in[key] : json::object();
    };
    // These are copies, so the writes to `root` below don't change what the loops read.
    const json warmup = section(root, "warmup"), older = section(root, "warmupSeeds"), own = section(warmup, "seeds");
    json seeds = json::object();
    const auto addSeeds = [&](const std::optional<std::string>& mode, const json& list) {
        if (mode && list.is_array() && !list.empty()) seeds.emplace(*mode, json(list));
    };
    // `emplace` keeps the first entry for a mode, so the order of these loops sets the precedence:
    // a "classic" list in the warmup's own seeds wins over "seedsClassic", which wins over one in
    // "warmupSeeds".
    for (const auto& [mode, list] : own.items()) addSeeds(mode, list);
    for (const auto& [key, list] : warmup.items()) addSeeds(ModeAfter("seeds", key), list);
    for (const auto& [mode, list] : older.items()) addSeeds(mode, list);
    root["warmup"]["seeds"] = seeds;

    // Indexing adds a null if the key is missing, so this test covers both a missing and a null
    // section. The older section is read only in that case.
    const json switches = section(root, root["modeElo"].is_null() ? "stockModeElo" : "modeElo");
    root["modeElo"] = json::object();
    // "enableEloClassic" becomes "classic", while a key without the prefix stays as it is.
    for (const auto& [key, isOn] : switches.items()) root["modeElo"][ModeAfter("enableElo", key).value_or(key)] = isOn;

    // A value at the top level replaces the one in the section for the loss condition.
    if (const json moves = root["minMovesToLose"]; !moves.is_null()) root["lossCondition"]["minMovesToLose"] = moves;
}

} // namespace

GamePhase ParseGamePhase(std::string_view category) {
    // The search ends at `VERYEASY`, so a phase declared after it wouldn't be found. Names have to
    // match exactly, and an unknown one gives `BALANCED`.
    for (int phase = 0; phase <= static_cast<int>(GamePhase::VERYEASY); ++phase)
        if (engine::NameOf(GamePhase{phase}) == category) return GamePhase{phase};
    return GamePhase::BALANCED;
}

// ---------------------------------------------------------------- the fields

void WinRateWindow::Describe(engine::Fields& f) {
    // The category is stored by name, so it passes through a string that is converted back only
    // when reading.
    std::string name(engine::NameOf(category));
    f("category", name)("predictedWinRateMin", predictedWinRateMin)("predictedWinRateMax", predictedWinRateMax);
    f("allowConsecutive", allowConsecutive)("allowAfterLoss", allowAfterLoss);
    if (f.Reading()) category = ParseGamePhase(name);
}

void OnBoardingGameMode::Describe(engine::Fields& f) {
    WinRateWindow::Describe(f);
    f("maxGames", maxGames)("maxWins", maxWins);
}

void MainGameMode::Describe(engine::Fields& f) {
    WinRateWindow::Describe(f);
    f("chancePercentage", chancePercentage)("fallback", fallback);
}

void EloConfigData::EloSettingsData::Describe(engine::Fields& f) {
    f("defaultPlayerElo", defaultPlayerElo)("kFactor", kFactor)("scaleDivisor", scaleDivisor);
    f("minGamesForWinRate", minGamesForWinRate)("lastNGamesWindow", lastNGamesWindow);
}

void EloConfigData::WarmupSettingsData::Describe(engine::Fields& f) {
    f("gameCount", gameCount)("winThreshold", winThreshold)("seeds", seeds);
}

void EloConfigData::MatchmakingSettingsData::Describe(engine::Fields& f) {
    f("minPoolSize", minPoolSize)("expandRangeStep", expandRangeStep)("forceVeryHardWinRate", forceVeryHardWinRate);
    f("forceVeryEasyWinRate", forceVeryEasyWinRate)("defaultWinRateIfNoData", defaultWinRateIfNoData);
}

void EloConfigData::LossConditionData::Describe(engine::Fields& f) {
    f("minMovesToLose", minMovesToLose)("enableDailyChallengeLossProtection", enableDailyChallengeLossProtection);
    f("enableNumberedDealEloNeutral", enableNumberedDealEloNeutral);
}

void EloConfigData::TierFallbackData::Describe(engine::Fields& f) {
    f("extraEasyElo", extraEasyElo)("easyElo", easyElo)("mediumElo", mediumElo)("hardElo", hardElo);
}

void EloConfigData::Describe(engine::Fields& f) {
    f("version", version)("eloSettings", eloSettings)("warmup", warmup)("matchmaking", matchmaking);
    f("lossCondition", lossCondition)("modeElo", modeElo)("onboarding", onboarding)("main", main);
    // This section is read but not written, so an export leaves it out.
    if (f.Reading()) f("tierFallback", tierFallback);
}

bool EloConfigData::IsEloEnabledForMode(const std::string& mode) const {
    // A mode that isn't listed counts as off; the first test also keeps `at` from throwing.
    return modeElo.contains(mode) && modeElo.at(mode);
}

// Returns the first broken rule, or nothing if all hold. `LoadFromJson` doesn't call this, so a
// caller that needs the limits has to check them.
std::optional<std::string> EloConfigData::ValidateConfig() const {
    if (eloSettings.defaultPlayerElo < 1000 || eloSettings.defaultPlayerElo > 5000)
        return "defaultPlayerElo must be between 1000 and 5000";
    if (eloSettings.kFactor < 1 || eloSettings.kFactor > 100) return "kFactor must be between 1 and 100";
    float sum = 0;
    for (const MainGameMode& bucket : main) {
        sum += bucket.chancePercentage;
        if (bucket.predictedWinRateMax <= bucket.predictedWinRateMin)
            return fmt::format("Bucket {}: min win rate must be less than max", engine::NameOf(bucket.category));
    }
    // The tolerance of one point allows for rounded percentages. An empty list has a sum of 0 and
    // fails here.
    if (sum < 99 || sum > 101) return fmt::format("Main bucket percentages must sum to 100 (got {})", sum);
    if (std::ranges::none_of(main, &MainGameMode::fallback))
        return "At least one main bucket must be marked as fallback";
    return std::nullopt;
}

// ---------------------------------------------------------------- the current configuration

EloConfigData EloConfig::config = CreateDefaultConfig();

const EloConfigData& EloConfig::Config() {
    if (!isLoaded) engine::Log::Warning("[EloConfig] Config not loaded, using defaults");
    return config;
}

EloConfigData EloConfig::CreateDefaultConfig() {
    using enum GamePhase;
    // The chances of the main buckets, 5 + 20 + 35 + 27.5 + 12.5, add up to 100 and `BALANCED` is
    // the fallback, as `ValidateConfig` demands. Keep both true when changing a bucket.
    return {.onboarding = {{{WARMUP, 0.7f, 1, true, true}, 6, 2},
                           {{ENGAGEMENT, 0.45f, 0.55f, true, true}, 3, 2},
                           {{CHALLENGING, 0.35f, 0.44f, true, true}, 2, 1}},
            .main = {{{VERYHARD, 0.2f, 0.34f, false, false}, 5, false},
                     {{CHALLENGING, 0.35f, 0.44f, true, true}, 20, false},
                     {{BALANCED, 0.45f, 0.54f, true, true}, 35, true},
                     {{EASY, 0.55f, 0.64f, true, true}, 27.5f, false},
                     {{VERYEASY, 0.65f, 0.79f, false, true}, 12.5f, false}}};
}

void EloConfig::LoadFromJson(std::string_view text) {
    isLoaded = true;
    // Going back to the defaults first means that an empty or broken text leaves those, not the
    // values of an earlier load. They count as loaded too, so `Config` no longer warns.
    config = CreateDefaultConfig();
    if (engine::text::Trim(text).empty()) return engine::Log::Info("[EloConfig] Empty JSON, using defaults");
    try {
        json root = json::parse(text);
        Modernize(root);
        // The assignment happens only after the whole text was converted, so an exception can't
        // leave a half-filled configuration.
        config = engine::FromJson<EloConfigData>(root.dump());
    } catch (const std::exception& error) {
        return engine::Log::Error("[EloConfig] Failed to parse config: {}", error.what());
    }
    engine::Log::Info("[EloConfig] Loaded config version {}", config.version);
    OnConfigReloaded();
}

void EloConfig::Reset() {
    isLoaded = true;
    config = CreateDefaultConfig();
    OnConfigReloaded();
}

std::string EloConfig::ExportToJson() { return engine::ToJson(config, true); }

} // namespace DynamicDifficulty
