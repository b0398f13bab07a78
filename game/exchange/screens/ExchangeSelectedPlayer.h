#pragma once

#include "engine/scene/Component.h"

struct ExchangeInput;
class ExchangePlayerPrefab;
class LocalizedTMPro;
class PlayerInfoStatic;

/// One of the two places for a card that is given.
class ExchangeSelectedPlayer : public engine::Component {
public:
    /// Without a card it says what belongs there, once the other place has decided that.
    void Show(const PlayerInfoStatic* card, const ExchangeInput* input);
    const PlayerInfoStatic* SelectedPlayer() const;

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> requiredSelectionText;
    engine::Ref<ExchangePlayerPrefab> playerPrefab;
};
