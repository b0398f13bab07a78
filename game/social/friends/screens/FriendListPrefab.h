#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

namespace engine {
class TextInput;
}
class FriendPrefab;
class ListState;

/// The friends tab of the Social page: a field for a name or link, and the list.
class FriendListPrefab : public engine::Component {
public:
    /// The list shows up to one row more than this, so that a request fits below 100 friends.
    static constexpr std::size_t MaxFriends = 100;

    void SendFriendRequest();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void DisplayFriends();

    engine::TemplateName friendPrefab;
    engine::Ref<engine::SceneObject> scrollSnapContent;
    engine::Ref<engine::TextInput> friendNick;
    engine::Ref<ListState> listState;

    std::vector<engine::Ref<FriendPrefab>> rows; ///< Unused rows are kept and hidden.
    bool isStale = true, isAsking = false, awaitedChoice = false;
};
