#include "game/social/friends/FriendReports.h"

#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/social/friends/NbPhotonFriends.h"

static void SendFriendEvent(const char* counter, const char* type, const std::string& nickname) {
    const FriendFields& relations = UserData::Instance()->userDataInfo.friends;
    PlayerStat stat;
    stat.counter = counter;
    stat.type = type;
    stat.type2 = nickname;
    stat.gameMode = std::to_string(relations.friendPhotonIDs.size());
    stat.gameMode2 =
        fmt::format("{}_{}", NbPhotonFriends::Instance()->Count(NbFriendInfo::PendingStatus::IncomingPending),
                    relations.outgoingFriendRequests.size());
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent("Achievement");
}

void Report::FriendAction(const char* type, const std::string& nickname) { SendFriendEvent("friends", type, nickname); }
void Report::ReferrerAssigned(const std::string& nickname) {
    SendFriendEvent("referral", "assigned_referrer", nickname);
}
