#pragma once

#include "game/social/friends/NbPhotonFriends.h"

/// The link that invites a friend. Whoever opens it asks its maker to be his friend and, if he is new, names him as his
/// referrer. A link stays on the device until the server has answered.
class DynamicLinks : public Singleton<DynamicLinks> {
public:
    static constexpr const char* SocialInvite = "friend"; ///< The parameter with the maker's name.

    using Parameters = std::vector<std::pair<std::string, std::string>>;
    /// Leads to the landing page, with these parameters.
    static std::string CreateDynamicLink(const Parameters& parameters);
    static std::string GetDeeplinkFriendInviteString();

    /// Opens a text that the player has pasted, if it is one of our links.
    bool TakePasted(const std::string& text);

    /// The server has answered, or it has turned out that there is none to answer now.
    inline static engine::Event<NbPhotonFriends::NbAddFriendStatus, const std::string& /*name*/> onAnswered;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void HandleDynamicLink(const std::string& address);
    void AddFriend();

    std::set<std::string> openedQueriesThisSession;
    double nextLookTime = 0, nextTryTime = 0;
    bool hasToldOfNoConnection = false;
};
