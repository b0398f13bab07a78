#pragma once

#include "game/core/Enums.h"
#include "game/core/texts/LocText.h"
#include "game/goods/GrantedReward.h"

#include <functional>
#include <optional>

/// How a line of goods looks on a tile.
struct RewardLook {
    RewardType type = RewardType::Gold;
    std::string picture; ///< Empty for cards, which bring their own frame.
    LocText name;
    /// The icon's tag for rich texts. Only countable things have one. Their caption is the amount and this icon, not
    /// the name.
    std::string icon;
    std::string rarity; ///< Only for cards.

    /// Returns nothing for an unknown kind or chest.
    static std::optional<RewardLook> Of(const RewardLine& line);
    /// Returns the text under the picture: "250 <sprite=1>", "Gold Chest".
    LocText Caption(int amount) const;
};

/// A kind of reward. Each one is registered in the file that owns it:
///
///     const RegisteredReward registeredChests({.names = {"Chest"}, .prepare = &PrepareChest, .look = &LookOfChest});
struct RewardKind {
    /// Gives the goods of a prepared line, and returns what the player got.
    using Give = std::function<Goods()>;

    std::vector<std::string> names; ///< The names used in catalogs.
    /// Prepares a line without changing anything yet. Returns nothing if it can't be given, such as an unknown card.
    std::function<Give(const RewardLine&, RewardSource)> prepare;
    std::function<std::optional<RewardLook>(const RewardLine&)> look;
    LocText popupTitle, popupHint;
    bool revealsItself = false; ///< Set if no popup is needed.

    /// Returns nullptr if there is no kind with this name.
    static const RewardKind* Named(std::string_view name);
    /// Returns whether the line can be given.
    static bool CanGive(const RewardLine& line);
    /// Prepares a line with its kind's `prepare`. If the line can't be given, logs an error and returns nothing.
    static Give Prepare(const RewardLine& line, RewardSource source);
};

struct RegisteredReward {
    explicit RegisteredReward(RewardKind kind);
};
