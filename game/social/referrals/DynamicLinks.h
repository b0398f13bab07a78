#pragma once

#include "game/social/friends/NbPhotonFriends.h"

/// The link that invites a friend. Opening it sends a friend request to the player who shared it and, for new players,
/// names them as the referrer. The link is stored on the device until the server has answered.
class DynamicLinks : public Singleton<DynamicLinks> {
public:
    /// The parameter that contains the name of the player who shared the link.
    static constexpr const char* SocialInvite = "friend";

    using Parameters = std::vector<std::pair<std::string, std::string>>;
    /// Returns a link to the landing page with these parameters.
    static std::string CreateDynamicLink(const Parameters& parameters);
    static std::string GetDeeplinkFriendInviteString();

    /// Opens `text` if it is one of the game's links.
    bool TakePasted(const std::string& text);

    /// Raised when a link's friend request has succeeded or failed.
    inline static engine::Event<NbPhotonFriends::NbAddFriendStatus, const std::string& /*name*/> onAnswered;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void HandleDynamicLink(const std::string& address);
    void AddFriend();

    std::set<std::string> openedQueriesThisSession;
    double nextCheckTime = 0, nextTryTime = 0;
    bool hasToldOfNoConnection = false;
};
