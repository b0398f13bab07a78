/*
 * Shows or hides a perk icon on a card. Updating it for a card stores the card's id and side, then
 * looks up the selected perk; while the badge is enabled, OnPerkSelected compares later changes
 * with those stored values. The update by perk id stores nothing, so it doesn't alter which card
 * the badge follows. All of these paths end in Show.
 */
#include "game/cards/skills/screens/LevelPerkBadge.h"

#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/catalog/PlayerInfoStatic.h"

namespace TDCore {

static const engine::Registered<LevelPerkBadge> registeredLevelPerkBadge;

void LevelPerkBadge::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("badgeIconContainer", badgeIconContainer)("badgeIcon", badgeIcon);
}

void LevelPerkBadge::OnEnable() { LevelPerk_DB::onPerkSelected.Subscribe(this, &LevelPerkBadge::OnPerkSelected); }
void LevelPerkBadge::OnDisable() { LevelPerk_DB::onPerkSelected.Unsubscribe(this); }

void LevelPerkBadge::UpdateVisuals(const PlayerInfoStatic& newCard, bool ofPlayer) {
    card = newCard.id;
    isPlayer = ofPlayer;
    Show(LevelPerk_DB::GetSelectedPerk(card, isPlayer));
}

void LevelPerkBadge::UpdateVisuals(int perkId) {
    if (perkId != -1) Show(LevelPerk_DB::GetByStaticPerkId(perkId));
}

void LevelPerkBadge::OnPerkSelected(int changedCard, const LevelPerk* perk) {
    if (isPlayer && changedCard == card) Show(perk);
}

void LevelPerkBadge::Show(const LevelPerk* perk) {
    // Without a perk the whole container is hidden, so the previous picture can stay in badgeIcon
    // unseen.
    badgeIconContainer->SetActive(perk != nullptr);
    if (perk != nullptr) badgeIcon->SetPicture(perk->perkIcon);
}

} // namespace TDCore
