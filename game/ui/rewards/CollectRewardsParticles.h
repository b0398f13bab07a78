#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <deque>

struct Goods;

/// The menu's fly-ins: each is a child that is named after its kind. Coins and gems fly by themselves whenever the
/// player has more.
class CollectRewardsParticles : public SceneSingleton<CollectRewardsParticles> {
public:
    enum class Kind { Premium, Freemium, Experience, GoalChest, BattlePass, BonusBank, TrophyRoad };

    /// For screens that cover the header, or that show by themselves what is won.
    inline static bool skipParticles = false;

    /// Outside the menu, and for a kind that has no fly-in, it does nothing. One that is under way goes on as it is.
    static void EnqueueRewardParticle(Kind kind);
    /// The coins and gems among them.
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

    std::deque<Kind> queue; ///< Only fills while this is switched off.
    int lastPremiumCurrency = 0, lastFreemiumCurrency = 0;
};
