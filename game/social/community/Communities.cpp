#include "game/social/community/Communities.h"

#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/core/utilities/StringUtils.h"
#include "game/economy/Rewards.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/stats/GameStatTracker.h"
#include "services/device/Device.h"
#include "services/links/Links.h"

namespace {

struct CommunityFacts {
    const char* name; ///< Used in the deployment file and for analytics.
    const ProgressValue<int>* claimed;
    void (*onJoined)();
};

const CommunityFacts& FactsOf(Community community) {
    using namespace PlayerPrefsHandler;
    static const CommunityFacts facts[] = {{"discord", &DiscordGrantClaimed, &GameStatTracker::DiscordJoined},
                                           {"reddit", &RedditGrantClaimed, &GameStatTracker::RedditJoined},
                                           {"tiktok", &TiktokGrantClaimed, &GameStatTracker::TiktokJoined},
                                           {"whatsapp", &WhatsappGrantClaimed, &GameStatTracker::WhatsappJoined}};
    return facts[static_cast<int>(community)];
}

std::string AddressOf(Community community) {
    return Deployment::Text(std::string("community/") + FactsOf(community).name);
}

/// The message passes through another company's servers, so it contains no id or token of the player.
std::string PromoCodeRequest() {
    using services::Device;
    return fmt::format("________\n\nPlease Do Not Modify This\n\nApp: Korvane\n\nApp Version: {}\n\nlanguage: {}\n\n"
                       "Model: {}\n\nOS: {}\n\n________\n\nSend me a promo code!",
                       NbGameManager::AppVersion, Device::Language(), Device::Model(), Device::OperatingSystem());
}

void ReportCommunityClaim(Community community) {
    PlayerStat stat;
    stat.counter = "currency_grant";
    stat.type = std::string(FactsOf(community).name) + "_claim";
    stat.gameMode = fmt::format("0_{}_0_0_0", Communities::currencyGrantAmount);
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent("Search");
}

} // namespace

bool Communities::IsOffered(Community community) {
    return ArenaCatalog::Current().showCommunity && !AddressOf(community).empty();
}

bool Communities::IsClaimed(Community community) {
    return !IsOffered(community) || FactsOf(community).claimed->Get() != 0;
}

bool Communities::ShouldEnableNotification() {
    return ArenaCatalog::Current().showPromoCodes && !(IsClaimed(Community::Discord) && IsClaimed(Community::Reddit));
}

void Communities::Claim(Community community) {
    if (IsClaimed(community)) return GoTo(community);
    if (!NbGameManager::ConnectionCheck()) return;
    FactsOf(community).claimed->Set(1);
    Rewards::Grant({RewardLine::Gems(currencyGrantAmount)}, RewardSource::Unassigned, "thanksForSubscribing");
    ReportCommunityClaim(community);
    GoTo(community);
    FactsOf(community).onJoined();
}

void Communities::GoTo(Community community) {
    if (!IsOffered(community)) return;
    const bool isChat = community == Community::Whatsapp;
    services::Links::Open(AddressOf(community) + (isChat ? "?text=" + StringUtils::EscapeUrl(PromoCodeRequest()) : ""));
}
