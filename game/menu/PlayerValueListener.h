#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Shows one of the player's values in the label, bar or picture on this object, and keeps it up to date. Coins, gems
/// and trophies count gradually to their new value.
///
///     <object name="Coins"> <LocalizedTMPro/> <PlayerValueListener value="Coins"/> </object>
class PlayerValueListener : public engine::Component {
public:
    enum class Value {
        Coins,
        Gems,
        Trophies,
        Nickname,
        ExperienceLevel,
        LevelBadge, ///< The experience level or, if the catalog says so, the number of the arena.
        ExperienceTotal,
        ExperienceBonus,
        CriticalDamage,
        ArenaName,
        ArenaNumber,
        ExperienceProgress,
        ArenaProgress, ///< For bars. A label shows the progress in words.
        Avatar,
        ArenaPicture, ///< For images.
        LoadoutLevel  ///< The constant `UnitLevel::towerLevel`. Empty before the first match.
    };
    Value value = Value::Coins;
    /// For trophies: adds back those that the start of a match deducts for a loss.
    bool undoGameStartDeduction = false;

    /// For layouts and animations: shows another level's number or bonus until the next `Refresh`.
    void OverrideExperienceInfo(int level);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Refresh();
    void CountTo(int amount);
    void ShowAmount(float amount);

    float shownAmount = -1; ///< Below 0 if there is no amount to count from.
    engine::Tween counting;
};
