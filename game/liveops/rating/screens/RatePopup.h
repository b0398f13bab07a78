#pragma once

#include "engine/scene/Component.h"

/// Asks whether the player likes the game, and sends those who do to the store.
class RatePopup : public engine::Component {
public:
    void GoToGameRating();
    void AskLaterClose();
    void Describe(engine::Fields& f) override;
};
