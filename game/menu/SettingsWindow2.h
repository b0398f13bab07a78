#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Toggle;
}
class LocalizedTMPro;

/// The settings: sounds, music, language, the ways to reach us, and which version this is.
class SettingsWindow2 : public engine::Component {
public:
    void OpenLanguageSelect();
    void ContactUs();
    void Privacy();
    void RateMe();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void ApplyAudio(bool);

    engine::Ref<engine::Toggle> soundToggle, musicToggle;
    engine::Ref<LocalizedTMPro> languageText, versionText;
};
