#include "game/multiplayer/lobby/CloudRegion.h"

#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"

#include <cstdlib>

namespace {

const std::map<std::string_view, const char*> tags = {
    {"asia", "txtAsia"},  {"au", "txtAu"},           {"cae", "txtCanada"},    {"eu", "txtEU"},
    {"in", "txtIndia"},   {"jp", "txtJapan"},        {"kr", "txtSouthKorea"}, {"ru", "txtRuWest"},
    {"rue", "txtRuEast"}, {"sa", "txtSouthAmerica"}, {"tr", "txtTurkey"},     {"us", "txtUS"},
    {"usw", "txtUSWest"}, {"za", "txtSouthAfrica"},
};

} // namespace

std::string CloudRegion::GetPunRegionName(std::string_view region) {
    return std::string(region.substr(0, region.find('/')));
}

bool CloudRegion::IsKnown(std::string_view regionCode) { return tags.contains(regionCode); }

std::vector<std::string> CloudRegion::Deployed() {
    std::vector<std::string> codes;
    for (const auto& [code, tag] : tags)
        if (!Deployment::Text(fmt::format("realtime/regions/{}", code)).empty()) codes.emplace_back(code);
    return codes;
}

LocText CloudRegion::GetNameForRegionCode(std::string_view region) {
    const auto found = tags.find(GetPunRegionName(region));
    return found != tags.end() ? found->second : "txtAutomatic";
}

std::string CloudRegion::NameWithVersion(std::string_view region) {
    const std::string version = NbGameManager::AppVersion.substr(0, 4);
    if (!IsKnown(GetPunRegionName(region))) return LocText("txtVersion", {version}).Get();
    return GetNameForRegionCode(region).Get() + " - " + version;
}

std::string CloudRegion::WhereFriendsMeet(std::string_view region) {
    return AddressOf(GetPunRegionName(region)).empty() ? LocText("txtNoServer").Get() : NameWithVersion(region);
}

std::string CloudRegion::AddressOf(const std::string& regionCode) {
    if (const char* chosen = std::getenv("KORVANE_SERVER")) return chosen;
    const std::string own = IsKnown(regionCode) ? Deployment::Text("realtime/regions/" + regionCode) : "";
    return own.empty() ? Deployment::Text("realtime/server") : own;
}
