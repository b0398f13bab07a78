#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/goods/ChestOrigin.h"
#include "game/goods/Goods.h"

#include <functional>
#include <optional>

struct Price;

struct TrophyRewardInfo : RewardLine {
    int trophy = 0; ///< Claimable with this many trophies.
    int upgradeLevel = 0;
    void Describe(engine::Fields& f);
};

/// Where a reward comes from: the same places as for chests and cards.
using RewardSource = Chests::ChestOrigin;

/// What a player got for one line, for windows that show it and for reports.
struct GrantedReward {
    RewardSource source{};
    RewardLine line;   ///< As it was promised.
    Goods goods;       ///< What it became: the card that was drawn, all that a chest held, gems for a duplicate.
    std::string title; ///< A tag for the popup, in place of the kind's own.
    /// Where on its track it was claimed: the road's trophies, the pass's tier, the check-in's day, a point event's
    /// points, a special event's `EventID`.
    int step = 0;
};

/// The one way in which goods reach the player. Each call works all lines out first, and gives all of them or none.
class Rewards {
public:
    /// Gives one line that was worked out, and answers what it became.
    using Give = std::function<Goods()>;

    /// Raises `UserData::OnRewardGranted` for each line, which opens the popup. None when a line can't be given.
    static std::optional<Goods> Grant(const Goods& goods, RewardSource source, const std::string& title = {});
    /// The same for a price, which is only taken when all can be given. None also when the player can't pay.
    static std::optional<Goods> Buy(const Price& price, const Goods& goods, RewardSource source,
                                    const std::string& title = {});
    /// Without the event, for whoever shows the goods himself: a match's pay, what a chest holds.
    static std::optional<Goods> GrantQuietly(const Goods& goods, RewardSource source = {});

    /// Gives nothing and logs nothing: for catalogs that look for their broken rows.
    static bool CanGive(const RewardLine& line);
    /// For a claim, which is recorded between working out and giving. None, with an error in the log, when the line
    /// can't be given.
    static Give WorkOut(const RewardLine& line, RewardSource source);

    /// The player has closed the popup of this reward.
    inline static engine::Event<const GrantedReward&> OnSeen;
};
