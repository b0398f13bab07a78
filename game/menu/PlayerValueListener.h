#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Keeps the label, bar or picture on its object in step with a value of the player's record. Amounts count up to what
/// is new.
///
///     <object name="Coins"> <Label/> <PlayerValueListener value="Coins"/> </object>
class PlayerValueListener : public engine::Component {
public:
    enum class Value {
        Coins,
        Gems,
        Trophies,
        Nickname,
        ExperienceLevel,
        LevelBadge, ///< The experience level, or the number of the arena where the catalog wants that.
        ExperienceTotal,
        ExperienceBonus,
        CriticalDamage,
        ArenaName,
        ArenaNumber,
        ExperienceProgress,
        ArenaProgress, ///< For bars; a label shows them in words.
        Avatar,
        ArenaPicture, ///< For images.
        LoadoutLevel  ///< Of the units of a match, on both sides. Empty before the first match.
    };
    Value value = Value::Coins;
    /// For trophies: what they were before the start of the match took those of a loss.
    bool undoGameStartDeduction = false;

    /// For layouts and animations: the label shows another level's number or bonus, until the player's own changes.
    void OverrideExperienceInfo(int level);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Refresh();
    void CountTo(int amount);
    void ShowAmount(float amount);

    float shownAmount = -1; ///< Below 0: nothing was shown yet.
    engine::Tween counting;
};
