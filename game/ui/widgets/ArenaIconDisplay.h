#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
} // namespace engine

/// Shows an arena's icon and number. Layout "arenas/ArenaIcon".
class ArenaIconDisplay : public engine::Component {
public:
    bool trackPlayerArena = true; ///< If on, shows the arena that the player's trophies have reached.

    void SetArena(int arenaId);
    void UpdateCurrentArenaDisplay();

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> number;
};
