#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

/// The panel for one side of the last match. It shows the level that the side played with.
class OverridePlayerHUD : public engine::Component {
public:
    bool isPlayer = true;

    /// For layouts. Shows the trophies, including those that the start of the match has deducted for a loss.
    void ShowOriginalTrophyCount();

    void Describe(engine::Fields& f) override;
    void OnEnable() override { Show(); }
    void OnStart() override { Show(); }

private:
    /// Before the first match, the labels keep their texts.
    void Show();

    engine::Ref<LocalizedTMPro> playerName, playerTrophyCount, playerExperienceLevel;
};
