#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <deque>

struct Goods;

/// The menu's fly-in animations. Each is a child object named after its `Kind`. Coins and gems fly in automatically
/// when the player receives some, unless `skipParticles` is set.
class CollectRewardsParticles : public SceneSingleton<CollectRewardsParticles> {
public:
    enum class Kind { Premium, Freemium, Experience, GoalChest, BattlePass, BonusBank, TrophyRoad };

    /// Set by screens that cover the header, or that animate their rewards themselves.
    inline static bool skipParticles = false;

    /// Plays a fly-in, unless it is already playing. Does nothing outside the menu, if the kind has no fly-in, or if
    /// `skipParticles` is set.
    static void EnqueueRewardParticle(Kind kind);
    /// Plays the fly-ins for the coins and gems in `goods`.
    static void EnqueueRewardParticles(const Goods& goods);

    static bool ArePlaying();

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine BringHome(Kind kind);
    void OnPremiumChange(int gems);
    void OnFreemiumChange(int coins);
    void PlayOldest();

    std::deque<Kind> queue; ///< Only fills up while this object is inactive.
    int lastPremiumCurrency = 0, lastFreemiumCurrency = 0;
};
