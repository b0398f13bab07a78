#pragma once

#include <functional>
#include <string>

class PlayerStat;

/// For testers: sends reports about a rating.
namespace AnalyticsManager {
void ReportRateApp(int stars);
void ReportRateType(const std::string& type);
} // namespace AnalyticsManager

namespace TrackingUtil {
/// For testers: reports that the menu with the developer's other games was opened. `hook` may change the event before
/// it is sent.
void OnGamesMenuOpen(const std::function<void(PlayerStat&)>& hook = {});
} // namespace TrackingUtil

/// For testers: how far the search for the source of the installation has come. Nothing updates this.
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
