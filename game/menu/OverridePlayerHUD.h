#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

/// The panel of one side of the last match, which shows the level that the side played with.
class OverridePlayerHUD : public engine::Component {
public:
    bool isPlayer = true;

    void Describe(engine::Fields& f) override;
    void OnEnable() override { Show(); }
    void OnStart() override { Show(); }

private:
    /// Before any match the labels keep their texts.
    void Show();

    engine::Ref<LocalizedTMPro> playerName, playerTrophyCount, playerExperienceLevel;
};
