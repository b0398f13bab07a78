#pragma once

#include "engine/scene/Component.h"

/// The actions of the buttons on a small settings panel.
class SettingsButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> holder;

    void Pause() { engine::Time::SetScale(0); }
    void UnPause() { engine::Time::SetScale(1); }
    void ChangeState() { holder->SetActive(!holder->IsActiveSelf()); }
    void PrivacyPolicy();
    // Layouts may refer to these, but they do nothing.
    void Rating() {}
    void Share() {}

    void Describe(engine::Fields& f) override;
};

/// A button that opens a web page.
class openURL : public engine::Component {
public:
    std::string url;

    void openWebpage();
    void Describe(engine::Fields& f) override;
};

/// The "later" button of a rating prompt.
class RatePrompt : public engine::Component {
public:
    void DeclinePrompt();
    void Describe(engine::Fields& f) override;
};
