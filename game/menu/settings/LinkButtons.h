#pragma once

#include "engine/scene/Component.h"

/// What the buttons of a small settings holder do.
class SettingsButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> holder;

    void Pause() { engine::Time::SetScale(0); }
    void UnPause() { engine::Time::SetScale(1); }
    void ChangeState() { holder->SetActive(!holder->IsActiveSelf()); }
    void PrivacyPolicy();
    // Layouts may name them; this holder has nothing to rate or share.
    void Rating() {}
    void Share() {}

    void Describe(engine::Fields& f) override;
};

/// A button to a web page.
class openURL : public engine::Component {
public:
    std::string url;

    void openWebpage();
    void Describe(engine::Fields& f) override;
};

/// The "later" of a question for a rating.
class RatePrompt : public engine::Component {
public:
    void DeclinePrompt();
    void Describe(engine::Fields& f) override;
};
