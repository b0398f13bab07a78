/*
 * Keeps a flag for each card in `NbPrefs`. An upgrade sets it if one of the card's skills unlocks
 * at exactly the displayed level, so skills from earlier levels don't set it again, and viewing
 * the card clears it.
 */
#include "game/battle/perks/NewSkills.h"

#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/CardUpgrades.h"
#include "game/persistence/prefs/NbPrefs.h"

#include <fmt/core.h>

namespace {

std::string Key(const PlayerInfoStatic& card) { return fmt::format("NewPerk-{}", card.id); }

void NoteNewSkill(const PlayerInfoStatic& card) {
    for (const TDCore::LevelPerk* perk : TDCore::LevelPerk_DB::GetListForTower(card.id))
        if (perk->unlockLevel == card.DisplayLevel()) NbPrefs::SetInt(Key(card), 1);
}
const engine::PermanentSubscription newSkillsAreNoted(CardUpgrades::onUpgraded, &NoteNewSkill);

} // namespace

bool NewSkills::Has(const PlayerInfoStatic& card) { return NbPrefs::GetInt(Key(card)) == 1; }

void NewSkills::OnViewed(const PlayerInfoStatic& card) {
    // Cards without the flag cause no write.
    if (Has(card)) NbPrefs::SetInt(Key(card), 0);
}
