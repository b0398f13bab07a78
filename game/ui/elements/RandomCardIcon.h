#pragma once

#include "engine/scene/Component.h"

#include <array>
#include <string_view>

/// Represents a card that hasn't been drawn yet, by showing the back for its rarity.
class RandomCardIcon : public engine::Component {
public:
    /// Accepts "Common", "Rare", "Epic" and "Legendary" in upper or lower case. Any other word hides all four backs.
    void SetCardRarity(std::string_view rarity);

    void Describe(engine::Fields& f) override;

private:
    std::array<engine::Ref<engine::SceneObject>, 4> cards; // from the most common rarity to the rarest
};
