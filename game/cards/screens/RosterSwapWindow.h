#pragma once

#include "engine/scene/Component.h"

class PlayerInfoStatic;
class PlayerPrefab;
class RosterSection;

/// Adds a card to the selected deck: the player taps the card that it should replace.
class RosterSwapWindow : public engine::Component {
public:
    static void Open(const PlayerInfoStatic& card);

    void Describe(engine::Fields& f) override;

private:
    void Initialize(const PlayerInfoStatic& card);
    void SwapCard(const PlayerInfoStatic& card, int slot);

    engine::Ref<PlayerPrefab> tile;
    engine::Ref<RosterSection> rosterSection;
};
