/*
 * Draws one avatar tile and handles taps on it. Init stores the record and the look, picks the
 * trophies for the rank border and passes them to UpdateAvatar, which sets everything that can
 * change later: lock, check mark, progress and border. While the tile is enabled, the avatar event
 * calls UpdateAvatar again with its own trophies. SelectAvatar either equips the avatar or shows a
 * hint, depending on whether it's unlocked at the time of the tap.
 */
#include "game/cosmetics/screens/AvatarPrefab.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/GameController.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/notices/ToasterManager.h"

static const engine::Registered<AvatarPrefab> registeredAvatarPrefab;

void AvatarPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("skipAvatarUpdate", skipAvatarUpdate)("UseRankBorder", UseRankBorder);
    f("avatarImage", avatarImage)("checkmark", checkmark)("lock", lock)("button", button);
    f("DefaultBorder", DefaultBorder)("rankBorderImage", rankBorderImage);
    f("goalProgress", goalProgress)("goalProgressText", goalProgressText);
    f.Method("SelectAvatar", this, &AvatarPrefab::SelectAvatar);
}

void AvatarPrefab::OnEnable() {
    // An update puts the event's trophies into the rank border in place of those that Init chose,
    // so a tile for another player needs `skipAvatarUpdate`.
    if (!skipAvatarUpdate) UserData::OnAvatarChange.Subscribe(this, &AvatarPrefab::UpdateAvatar);
}
void AvatarPrefab::OnDisable() { UserData::OnAvatarChange.Unsubscribe(this); }

void AvatarPrefab::Init(int avatarId, const Look& newLook) {
    const AvatarCosmetic* known = CosmeticResources::GetAvatar(avatarId);
    Init(known != nullptr ? known : CosmeticResources::GetAvatar(0), newLook);
}

void AvatarPrefab::Init(const AvatarCosmetic* record, const Look& newLook) {
    // The tile keeps what it showed before. The overload with an id also ends here if even avatar
    // 0 is missing.
    if (record == nullptr) return engine::Log::Warning("Not initing null avatar");
    avatar = record;
    look = newLook;
    avatarImage->SetPicture(avatar->picture);
    // The assignment inside the call gives the image and the button the same state. The button is
    // optional, and without one the image isn't made touchable here.
    if (button) button->SetEnabled(avatarImage->touchable = look.interactable);

    const MatchSide& opponent = GameController::match.opponent;
    // An opponent without a name means that there is no match to take trophies from, so the
    // player's own are used even if `isPlayer` is off.
    const bool isOwn = isPlayer || opponent.name.empty();
    UpdateAvatar(look.trophies != -1 ? look.trophies
                 : isOwn             ? UserData::Instance()->TotalTrophies()
                                     : opponent.trophies);
}

void AvatarPrefab::UpdateAvatar(int trophies) {
    // The tile subscribes when it's enabled, so an event can arrive before Init has set an avatar.
    if (avatar == nullptr) return;
    const bool isLocked = look.showLocked && !CosmeticResources::AvatarIsUnlocked(avatar->id);
    checkmark->SetActive(look.showIsCurrent && UserData::Instance()->CurrentAvatar() == avatar->id);
    avatarImage->greyscale = isLocked;
    lock->SetActive(isLocked);

    // Progress is only of interest while the avatar is locked, and only some kinds of condition
    // have a goal. In all other cases the bar is hidden.
    const auto goal = isLocked ? avatar->unlockCondition.GetGoal() : std::nullopt;
    goalProgress->object->SetActive(goal.has_value());
    if (goal) {
        // The casts avoid an integer division: 3 of 5 defeats fill the bar to 0.6 instead of 0.
        goalProgress->SetValue(static_cast<float>(goal->current) / static_cast<float>(goal->target));
        goalProgressText->SetText(fmt::format("{}/{}", goal->current, goal->target));
    }

    DefaultBorder->SetActive(!UseRankBorder);
    rankBorderImage->object->SetActive(UseRankBorder);
    if (UseRankBorder)
        rankBorderImage->SetPicture(GetRankBorderSprite(ArenaCatalog::Current().GetCurrentArenaLevel(trophies)));
}

void AvatarPrefab::SelectAvatar() {
    if (avatar == nullptr) return;
    if (CosmeticResources::AvatarIsUnlocked(avatar->id)) return UserData::Instance()->SetCurrentAvatar(avatar->id);
    if (const LocText how = avatar->unlockCondition.GetUnlockInfoString("txtAvatar"); !how.IsEmpty())
        ToasterManager::Toast(how);
}

engine::Picture AvatarPrefab::GetRankBorderSprite(int arenaLevel) {
    // Border pictures are numbered one higher than arena levels, so level 0 uses border 1.
    return CosmeticResources::RankBorder(arenaLevel + 1);
}
