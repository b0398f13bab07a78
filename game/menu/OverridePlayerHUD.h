#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

/// The panel of one side of the last match, which shows the level that the side played with.
class OverridePlayerHUD : public engine::Component {
public:
    bool isPlayer = true;

    /// For layouts: the trophies that the player had before the start of the match took those of a loss.
    void ShowOriginalTrophyCount();

    void Describe(engine::Fields& f) override;
    void OnEnable() override { Show(); }
    void OnStart() override { Show(); }

private:
    /// Before any match the labels keep their texts.
    void Show();

    engine::Ref<LocalizedTMPro> playerName, playerTrophyCount, playerExperienceLevel;
};
