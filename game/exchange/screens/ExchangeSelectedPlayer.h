#pragma once

#include "engine/scene/Component.h"

struct ExchangeInput;
class ExchangePlayerPrefab;
class LocalizedTMPro;
class PlayerInfoStatic;

/// One of the two slots for cards that the player gives.
class ExchangeSelectedPlayer : public engine::Component {
public:
    /// Without a card, shows the rarity and number of copies that are needed, once the other slot has a card.
    void Show(const PlayerInfoStatic* card, const ExchangeInput* input);
    const PlayerInfoStatic* SelectedPlayer() const;

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> requiredSelectionText;
    engine::Ref<ExchangePlayerPrefab> playerPrefab;
};
