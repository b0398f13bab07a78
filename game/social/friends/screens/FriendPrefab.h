#pragma once

#include "engine/scene/Component.h"
#include "game/social/friends/NbFriendInfo.h"

/// A row of the list of friends. Uses the layout "social/FriendRow".
class FriendPrefab : public engine::Component {
public:
    /// Replaces the avatar of players who aren't friends yet.
    static constexpr const char* silhouette = "Social/stranger";

    void Display(const NbFriendInfo& info);

    void Describe(engine::Fields& f) override;

private:
    void ShowPopup();
    void JoinMode();
    void Accept();

    bool isAccepting = false;
    std::optional<NbFriendInfo> shown;
    double playerChangedAt = 0; ///< When the row last got another player, on the clock of `engine::Time::Real`.
};
