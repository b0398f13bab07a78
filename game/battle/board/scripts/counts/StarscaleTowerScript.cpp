#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/perks/skills/markers/CometDecreasePerk.h"

namespace TDCore {

/// Sleeps while the towers have too few stars in total. Each further star adds more damage than the one before.
class StarscaleTowerScript : public DamageBonusScript {
public:
    static constexpr int ACTIVATION_THRESHOLD = 30;
    static constexpr int SUPER_THRESHOLD = 6; ///< Tower level from which `SUPER_DAMAGE` applies.
    static constexpr float SUPER_DAMAGE = 2.4f;
    bool countAllTowerStarsInCoop = false;

    void Describe(engine::Fields& f) override {
        DamageBonusScript::Describe(f);
        f("countAllTowerStarsInCoop", countAllTowerStarsInCoop);
    }

    void OnAwake() override { tower->cooldown = never; }

    void OnBoardChanged() override {
        const bool bothBoards = countAllTowerStarsInCoop && GameControl::IsCoopMode();
        int stars = 0;
        for (const UnitTower* each : TowerManager::GetActiveTowerList())
            if (bothBoards || each->IsPlayer == tower->IsPlayer) stars += each->level + 1;
        const auto* skill = Skill<CometDecreasePerk>();
        const int threshold = skill != nullptr ? skill->newActivation : ACTIVATION_THRESHOLD;
        surplus = stars - threshold;
        SetSkillActs(surplus >= 0);
        MergeGameStatTracker::CometStars(tower->IsPlayer, stars);
        SleepOrWake();

        using enum TowerSign::State;
        tower->showUniqueShootObject = IsSuper();
        Sign() = {.state = surplus < 0 ? Asleep : IsSuper() ? Blazing : Lit, .count = stars};
        if (surplus < 0) Sign().SetProgress(static_cast<float>(stars), static_cast<float>(threshold));
    }

    /// Checks in every step whether the tower may attack, since a rebuilt tower may have inherited a cooldown.
    void OnStep() override { SleepOrWake(); }

    float GetBonusDamage(float, Unit&) override {
        if (surplus < 0) return 0;
        return CustomStat() * static_cast<float>((surplus + 1) * (surplus + 2) / 2) * (IsSuper() ? SUPER_DAMAGE : 1);
    }

private:
    static constexpr float never = std::numeric_limits<float>::infinity();

    bool IsSuper() const { return tower->level >= SUPER_THRESHOLD; }
    void SleepOrWake() {
        if (surplus < 0) tower->cooldown = never;
        else if (tower->cooldown == never) tower->cooldown = 0;
    }

    int surplus = -1; ///< Stars above the required number. Below 0 while the tower sleeps.
};

static const engine::Registered<StarscaleTowerScript> registeredStarscaleTowerScript;

} // namespace TDCore
