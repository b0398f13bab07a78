#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
} // namespace engine

/// An arena's rank and number. Layout "arenas/ArenaIcon".
class ArenaIconDisplay : public engine::Component {
public:
    bool trackPlayerArena = true; ///< Shows the arena of the player's trophies by itself.

    void SetArena(int arenaId);
    void UpdateCurrentArenaDisplay();

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> number;
};
