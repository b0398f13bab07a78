#pragma once

#include "engine/scene/Component.h"

#include <string>

class PlayerInfoStatic;
namespace engine {
class Image;
class Label;
} // namespace engine

/// How tiles display a card. The experiment "playerStyle" selects one of four styles; 0 is the default.
struct CardStyle {
    bool isPlain = false; ///< Shows the tower alone instead of its portrait, without name and shine.
    /// The ending of the frame's file name, or nullptr for the usual frame.
    const char* frameEnding = nullptr;
    float artScale = 1;
    bool spellsLevel = false; ///< Shows "Lvl 3" instead of "3".
    float rowSpacing = 0;     ///< Extra units between the rows of the collection.

    static const CardStyle& Current();

    /// These return the names of a card's pictures: the tower alone, the portrait that shows it in front of a
    /// background, and the frame for the card's rarity.
    static std::string GetPathToPlayerSprite(const PlayerInfoStatic& card);
    static std::string GetPathToPortrait(const PlayerInfoStatic& card);
    static std::string GetPathToRaritySprite(const PlayerInfoStatic& card);

    /// Returns whether tiles show the card's name. The experiment "hideNameText" also hides it in the default style.
    bool ShowsName() const;
    bool Shines(const PlayerInfoStatic& card) const;
    void ShowPictures(const PlayerInfoStatic& card, engine::Image& frame, engine::Image& art) const;
    /// Shows the level on `label`. If the level is written as "Lvl 3", this also widens the plate behind the label.
    void ShowLevel(engine::Label& label, int displayLevel) const;
};

/// Spaces the rows of the grid on this object as the current `CardStyle` requires.
class InventoryStyleSpacing : public engine::Component {
public:
    void OnCreate() override;
};
