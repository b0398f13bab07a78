#pragma once

#include "engine/scene/Component.h"

#include <array>
#include <string_view>

/// Stands for a card that nobody has drawn yet: it shows the back that belongs to its rarity.
class RandomCardIcon : public engine::Component {
public:
    /// "Common", "Rare", "Epic" or "Legendary", whatever the case. Any other word shows none.
    void SetCardRarity(std::string_view rarity);

    void Describe(engine::Fields& f) override;

private:
    std::array<engine::Ref<engine::SceneObject>, 4> cards; // from the most frequent rarity to the rarest
};
