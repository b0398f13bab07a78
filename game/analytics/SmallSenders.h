#pragma once

#include <functional>
#include <string>

class PlayerStat;

/// Answers to the question for a rating.
namespace AnalyticsManager {
void ReportRateApp(int stars);
void ReportRateType(const std::string& type);
} // namespace AnalyticsManager

namespace TrackingUtil {
/// The menu of the makers' other games has opened. The hook may change the record before it goes.
void OnGamesMenuOpen(const std::function<void(PlayerStat&)>& hook = {});
} // namespace TrackingUtil

/// How far the search for the installation's source has come, for diagnostics.
class KochavaIncentTracking {
public:
    enum class AttributionParsingStages {
        None,
        GetInstallAttributionCB,
        CurrentInstallAttributionRetrieved,
        RetrieveInstallAttribution,
        CheckIsAttributed,
        InstallAttributionRawNotNull,
        AttributionObjNotNull,
        AttributionNetworkNotNull,
        NetworkSet
    };
    static KochavaIncentTracking& Instance();

    void SetAttributionParsingStages(AttributionParsingStages stage) { attributionParsingStages = stage; }
    void SetNetworkName(std::string name) { networkName = std::move(name); }
    void SetIsIncentUser(int answer) { isIncentuser = answer; }
    std::string GetInfo() const;

private:
    std::string networkName = "notSet";
    int isIncentuser = -1;
    AttributionParsingStages attributionParsingStages = AttributionParsingStages::None;
};
