#pragma once

#include "engine/scene/Component.h"

#include <string>

class PlayerInfoStatic;
namespace engine {
class Image;
class Label;
} // namespace engine

/// How tiles show a card. The experiment "playerStyle" chooses among four looks; 0 is the usual one.
struct CardStyle {
    bool isPlain = false;              ///< The tower alone in place of its portrait, no name and no shine.
    const char* frameEnding = nullptr; ///< Of a frame without a name plate. None keeps the usual frame.
    float artScale = 1;
    bool spellsLevel = false; ///< "Lvl 3", not "3".
    float rowSpacing = 0;     ///< More room between the rows of the collection.

    static const CardStyle& Current();

    /// The tower alone, and the tower before its own colours.
    static std::string GetPathToPlayerSprite(const PlayerInfoStatic& card);
    static std::string GetPathToPortrait(const PlayerInfoStatic& card);
    static std::string GetPathToRaritySprite(const PlayerInfoStatic& card);

    /// The experiment "hideNameText" takes the name off the usual look too.
    bool ShowsName() const;
    bool Shines(const PlayerInfoStatic& card) const;
    void ShowPictures(const PlayerInfoStatic& card, engine::Image& frame, engine::Image& art) const;
    /// The label stands on a plate, which grows for the longer text.
    void ShowLevel(engine::Label& label, int displayLevel) const;
};

/// On a grid of tiles: spaces its rows as their look wants it.
class InventoryStyleSpacing : public engine::Component {
public:
    void OnCreate() override;
};
