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
    std::string icon;   ///< For rich texts. Only what is counted has one, and shows its amount in place of its name.
    std::string rarity; ///< Only of cards.

    /// None for a line of no known kind, or of a thing that doesn't exist.
    static std::optional<RewardLook> Of(const RewardLine& line);
    /// What stands under the picture: "250 <sprite=1>", "Gold Chest".
    LocText Caption(int amount) const;
};

/// All that the game knows of one kind of reward. It registers itself, in the one file that owns it:
///
///     const RegisteredReward registeredChests({.names = {"Chest"}, .prepare = &PrepareChest, .look = &LookOfChest});
struct RewardKind {
    /// Gives one line that was worked out, and answers what it became.
    using Give = std::function<Goods()>;

    std::vector<std::string> names; ///< In catalogs.
    /// Works a line out and changes nothing yet. Answers none when it can't be given: no such chest, no such card.
    std::function<Give(const RewardLine&, RewardSource)> prepare;
    std::function<std::optional<RewardLook>(const RewardLine&)> look;
    LocText popupTitle, popupHint;
    bool revealsItself = false; ///< It needs no popup.

    /// None when there is no kind of that name.
    static const RewardKind* Named(std::string_view name);
    /// Gives nothing and logs nothing: for catalogs that look for their broken rows.
    static bool CanGive(const RewardLine& line);
    /// For a claim, which is recorded between working out and giving. None, with an error in the log, when the line
    /// can't be given.
    static Give WorkOut(const RewardLine& line, RewardSource source);
};

struct RegisteredReward {
    explicit RegisteredReward(RewardKind kind);
};
