#pragma once

#include "engine/scene/Component.h"

#include <utility>
#include <vector>

class PlayerInfoStatic;

/// Shows the deck of anybody, such as an opponent: cards with the levels that they have there.
class StaticRosterDisplay : public engine::Component {
public:
    using Deck = std::vector<std::pair<const PlayerInfoStatic*, int /*shown level*/>>;
    /// Places without a card stay empty, cards without a place are left out.
    void Show(const Deck& deck);
};
