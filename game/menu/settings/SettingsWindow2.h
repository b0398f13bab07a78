#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

/// The language, region, version and links in the settings window.
class SettingsWindow2 : public engine::Component {
public:
    /// If true, opens the email without asking the player first.
    inline static bool bypassConfirm = false;

    void OpenLanguageSelect();
    void OpenRegionSelect();
    void ContactUs();
    void Privacy();
    void Terms();
    void RateMe();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Ref<LocalizedTMPro> languageText, regionText, versionText;
    engine::Ref<engine::SceneObject> regionSelectContainer;
};
