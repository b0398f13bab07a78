#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/MatchDescription.h"

#include <functional>

class NbWindow;
struct NbFriendInfo;

/// All that can be done with somebody of the list of friends. It follows the list, and closes when he leaves it.
class FriendPopup : public engine::Component {
public:
    static void ShowPopupFor(const std::string& id);
    /// Makes a friend of somebody who has asked, and tells the player.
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
