#pragma once

#include "engine/scene/Component.h"
#include "game/social/friends/NbFriendInfo.h"

/// A row of the list of friends: "social/FriendRow".
class FriendPrefab : public engine::Component {
public:
    /// Stands in for the avatar of somebody who isn't a friend yet.
    static constexpr const char* silhouette = "Social/stranger";

    void Display(const NbFriendInfo& info);

    void Describe(engine::Fields& f) override;

private:
    void ShowPopup();
    void JoinMode();
    void Accept();

    bool isAccepting = false;
    std::optional<NbFriendInfo> shown;
};
