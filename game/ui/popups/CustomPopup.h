#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Actions for the buttons of popups that come with downloaded content:
///
///     <NbButton on.click="CustomPopup.GoToCustomLink(https://...)"/>
class CustomPopup : public engine::Component {
public:
    bool closeOnButtonPress = true;

    void GoToDiscord() { GoToCommunity("discord"); }
    void GoToReddit() { GoToCommunity("reddit"); }
    void GoToCustomLink(std::string address);
    void Describe(engine::Fields& f) override;

private:
    void GoToCommunity(const char* place);
};
