#include "game/menu/PlayerValueListener.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/core/texts/AmountText.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"

static const engine::Registered<PlayerValueListener> registeredPlayerValueListener;

namespace {

bool HasMatch() { return !GameController::match.player.deck.empty(); }

/// The progress from one threshold to the next.
struct Progress {
    int done = 0, needed = 0;
    float Share() const { return needed > 0 ? static_cast<float>(done) / static_cast<float>(needed) : 1; }
};

Progress ExperienceOf(const UserData& player) {
    const std::vector<int>& levels = player.ExperienceLevels;
    const auto level = static_cast<std::size_t>(player.CurrentExperienceLevel());
    const int reached = levels.at(level - 1);
    return {player.ExperiencePoints() - reached, levels.at(std::min(level, levels.size() - 1)) - reached};
}

LocText ExperienceBonusText(int level) {
    const auto& bonuses = ExperienceProgress::ExperienceBonus;
    return {"txtExperienceBonus", {std::to_string(bonuses[std::clamp<int>(level, 1, std::ssize(bonuses)) - 1])}};
}

Progress ArenaOf(const UserData& player) {
    const auto& arenas = ArenaCatalog::Current().arena;
    const auto current = static_cast<std::size_t>(player.Arena());
    if (current + 2 >= arenas.size()) return {}; // the last entry only marks the end of the arena before it
    return {player.TotalTrophies() - arenas[current].trophyMin,
            arenas[current + 1].trophyMin - arenas[current].trophyMin};
}

LocText ArenaName(std::size_t arena) { return "txtArena" + std::to_string(arena) + "Name"; }

LocText ArenaProgressText(const UserData& player) {
    const auto next = static_cast<std::size_t>(player.Arena()) + 1;
    const Progress progress = ArenaOf(player);
    if (progress.needed == 0) return "txtHighestArena";
    return {"txtNextArena", {GroupedText(progress.needed - progress.done), ArenaName(next).Get()}};
}

} // namespace

void PlayerValueListener::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("value", value)("undoGameStartDeduction", undoGameStartDeduction);
    f.Method("OverrideExperienceInfo", this, &PlayerValueListener::OverrideExperienceInfo);
}

void PlayerValueListener::OnEnable() {
    const auto follow = [this](auto&... events) { (events.Subscribe(this, [this](auto&&...) { Refresh(); }), ...); };
    switch (value) {
    case Value::Coins: follow(UserData::OnFreemiumChange); break;
    case Value::Gems: follow(UserData::OnPremiumChange); break;
    case Value::Nickname: follow(UserData::OnNameChange, UserData::OnVipChange); break;
    case Value::LevelBadge: follow(UserData::OnExperienceChange, UserData::OnTrophyChange); break;
    case Value::ExperienceLevel:
    case Value::ExperienceTotal:
    case Value::ExperienceBonus:
    case Value::CriticalDamage:
    case Value::ExperienceProgress: follow(UserData::OnExperienceChange); break;
    case Value::Avatar: follow(UserData::OnAvatarChange); break;
    default: follow(UserData::OnTrophyChange); break;
    }
    Refresh();
}

void PlayerValueListener::OnDisable() {
    const auto leave = [this](auto&... events) { (events.Unsubscribe(this), ...); };
    leave(UserData::OnFreemiumChange, UserData::OnPremiumChange, UserData::OnNameChange, UserData::OnVipChange,
          UserData::OnExperienceChange, UserData::OnTrophyChange, UserData::OnAvatarChange);
    counting.Kill();
    shownAmount = -1;
}

void PlayerValueListener::Refresh() {
    if (!UserData::Available()) return;
    const UserData& player = *UserData::Instance();
    auto* label = GetComponent<LocalizedTMPro>();
    auto* bar = GetComponent<engine::Slider>();
    switch (value) {
    case Value::Coins: return CountTo(player.FreemiumCurrency());
    case Value::Gems: return CountTo(player.PremiumCurrency());
    case Value::Trophies:
        return CountTo(player.TotalTrophies() -
                       (undoGameStartDeduction && HasMatch() ? std::min(Settlement::TrophiesAtStake().lose, 0) : 0));
    case Value::LoadoutLevel: return label->SetText(HasMatch() ? std::to_string(TDCore::UnitLevel::towerLevel) : "");
    case Value::Nickname: return TextStyles::ShowUsername(*label, player.Nickname(), player.IsBattlePassUnlocked());
    case Value::ExperienceLevel: return label->SetText(std::to_string(player.CurrentExperienceLevel()));
    case Value::LevelBadge:
        return label->SetText(std::to_string(ArenaCatalog::Current().showArenaLevel ? player.Arena() + 1
                                                                                    : player.CurrentExperienceLevel()));
    case Value::ExperienceTotal: return label->SetText(GroupedText(player.ExperiencePoints()));
    case Value::ExperienceBonus: return label->Show(ExperienceBonusText(player.CurrentExperienceLevel()));
    case Value::CriticalDamage: return label->SetText(PercentText(player.CurrentCriticalMultiplier()));
    case Value::ArenaName: return label->Show(ArenaName(player.Arena()));
    case Value::ArenaNumber: return label->Show({"txtArenaNumber", {std::to_string(player.Arena() + 1)}});
    case Value::ExperienceProgress:
        if (bar != nullptr) bar->SetValue(ExperienceOf(player).Share());
        else label->SetText(GroupedText(ExperienceOf(player).done) + "/" + GroupedText(ExperienceOf(player).needed));
        return;
    case Value::ArenaProgress:
        if (bar != nullptr) bar->SetValue(ArenaOf(player).Share());
        else label->Show(ArenaProgressText(player));
        return;
    case Value::Avatar:
        for (const int id : {player.CurrentAvatar(), 0})
            if (const AvatarCosmetic* known = CosmeticResources::GetAvatar(id))
                return GetComponent<engine::Image>()->SetPicture(known->picture);
        return;
    case Value::ArenaPicture:
        return GetComponent<engine::Image>()->SetPicture(ArenaCatalog::Current().GetArenaPicture(player.Arena()));
    }
}

void PlayerValueListener::OverrideExperienceInfo(int level) {
    auto& label = *GetComponent<LocalizedTMPro>();
    if (value == Value::ExperienceLevel) label.SetText(std::to_string(level));
    else if (value == Value::ExperienceBonus) label.Show(ExperienceBonusText(level));
}

void PlayerValueListener::CountTo(int amount) {
    counting.Kill();
    if (shownAmount < 0) return ShowAmount(static_cast<float>(amount));
    constexpr float seconds = 0.7f;
    counting = engine::Tween::Start(this, engine::Motion::Of(
                                              *this, static_cast<float>(amount), seconds,
                                              [](const PlayerValueListener& l) { return l.shownAmount; },
                                              [](PlayerValueListener& l, float shown) { l.ShowAmount(shown); })
                                              .With(engine::Ease::OutCubic));
}

void PlayerValueListener::ShowAmount(float amount) {
    shownAmount = amount;
    const int shown = static_cast<int>(std::lround(amount));
    GetComponent<LocalizedTMPro>()->SetText(value == Value::Trophies ? GroupedText(shown) : AmountText(shown));
}
