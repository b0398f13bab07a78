#pragma once

#include "engine/scene/Component.h"

#include <utility>
#include <vector>

class PlayerInfoStatic;

/// Shows any deck, such as an opponent's, with the given levels.
class StaticRosterDisplay : public engine::Component {
public:
    using Deck = std::vector<std::pair<const PlayerInfoStatic*, int /*shown level*/>>;
    /// Places without a card stay empty. Cards without a place aren't shown.
    void Show(const Deck& deck);
};
