#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/MatchDescription.h"

#include <functional>

class NbWindow;
struct NbFriendInfo;

/// Shows everything that the player can do with someone in the list of friends. It updates with the list, and closes if
/// that player is removed from it.
class FriendPopup : public engine::Component {
public:
    static void ShowPopupFor(const std::string& id);
    /// Accepts the request of `asker`, and tells the player the result.
    static void Accept(const NbFriendInfo& asker, std::function<void()> done);

    void Describe(engine::Fields& f) override;

private:
    enum class ButtonState { Disabled, Invite, JoinPvp, JoinCoop };

    NbWindow& Window() const;
    const NbFriendInfo* Shown() const;
    void UpdateDisplay();
    void SetButton(ButtonState state);

    void AcceptFriend();
    void RemoveFriend();
    void InviteToMode(MatchType type);
    void Join(MatchType type);
    void TellWhyDisabled();

    std::string friendId;
    bool isAccepting = false;
};
