/*
 * Fills one row with a perk's icon, texts and state, and turns a press of its button into a saved
 * selection. Display must run before Select, because Select acts on the perk that Display stored.
 * Only a pointer is kept, so the perk must outlive the row's use of it.
 */
#include "game/cards/skills/screens/LevelPerkDisplay.h"

#include "engine/ui/Image.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbButton.h"

namespace TDCore {

static const engine::Registered<LevelPerkDisplay> registeredLevelPerkDisplay;

void LevelPerkDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("PerkIcon", PerkIcon)("PerkTitle", PerkTitle)("PerkDescription", PerkDescription)("PerkUnlockLevel",
                                                                                        PerkUnlockLevel);
    f("PerkLockedVisuals", PerkLockedVisuals)("PerkSelectedVisuals", PerkSelectedVisuals);
    f("PerkSelectButton", PerkSelectButton);
    f.Method("Select", this, &LevelPerkDisplay::Select);
}

void LevelPerkDisplay::Display(const LevelPerk& perk, int cardLevel, bool isSelected) {
    thisPerk = &perk;
    // A card at exactly the unlock level has the perk: with unlockLevel 5, level 4 is locked and
    // level 5 is not.
    const bool isLocked = cardLevel < perk.unlockLevel;
    PerkIcon->SetPicture(perk.perkIcon);
    PerkTitle->SetText(perk.PerkName());
    PerkDescription->SetText(perk.PerkDescription());
    PerkUnlockLevel->Show({"txtPreviewLevel", {std::to_string(perk.unlockLevel)}});
    PerkLockedVisuals->SetActive(isLocked);
    PerkSelectedVisuals->SetActive(isSelected);
    PerkSelectButton->Owner().SetActive(!isLocked && !isSelected);
}

void LevelPerkDisplay::Select() {
    // The selection changes first, so that the save that follows runs after the new choice is in
    // place.
    LevelPerk_DB::SelectPerk(*thisPerk);
    UserData::Instance()->SaveUserData(true);
    MergeGameStatTracker::PerkEquipped(thisPerk->towerStaticId, thisPerk->StaticPerkId);
}

} // namespace TDCore
