/*
 * Builds one row for each skill of a card and keeps the rows and the header in step with the
 * selected skill. Open asks for the window and passes it the card; DisplayForInfoStatic then
 * stores the card, creates the rows and calls Show. While the window is enabled, selection events
 * for the same card call Show again, which refreshes the existing rows instead of creating new
 * ones.
 */
#include "game/cards/skills/screens/LevelPerkWindow.h"

#include "engine/ui/Image.h"
#include "game/battle/perks/NewSkills.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/skills/screens/LevelPerkDisplay.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"

namespace TDCore {

static const engine::Registered<LevelPerkWindow> registeredLevelPerkWindow;

void LevelPerkWindow::Open(const PlayerInfoStatic& card) {
    // OpenWindow can return null, and then nothing is displayed.
    if (engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("cards/LevelPerkWindow"))
        window->GetComponent<LevelPerkWindow>()->DisplayForInfoStatic(card);
}

void LevelPerkWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("perkPrefab", perkPrefab)("perkContainer", perkContainer)("WindowTitle", WindowTitle);
    f("SelectedSkillTitle", SelectedSkillTitle)("SelectedSkillIcon", SelectedSkillIcon)("removeButton", removeButton);
    f.Method("DeselectPerk", this, &LevelPerkWindow::DeselectPerk);
}

void LevelPerkWindow::OnEnable() { LevelPerk_DB::onPerkSelected.Subscribe(this, &LevelPerkWindow::OnPerkSelected); }
void LevelPerkWindow::OnDisable() { LevelPerk_DB::onPerkSelected.Unsubscribe(this); }

void LevelPerkWindow::DisplayForInfoStatic(const PlayerInfoStatic& card) {
    thisInfoStatic = &card;
    NewSkills::OnViewed(card);
    WindowTitle->Show({"txtSkillsOf", {card.Name()}});
    perks = LevelPerk_DB::GetListForTower(card.id);
    // Show pairs perks[i] with child i of the container, so the rows must keep the order of the
    // list.
    for (std::size_t i = 0; i < perks.size(); ++i) engine::Instantiate(*perkPrefab, perkContainer.Get());
    Show();
}

void LevelPerkWindow::OnPerkSelected(int card, const LevelPerk*) {
    // The subscription starts when the window is enabled, which can be before a card is set.
    if (thisInfoStatic != nullptr && thisInfoStatic->id == card) Show();
}

void LevelPerkWindow::Show() {
    const LevelPerk* selected = LevelPerk_DB::GetSelectedPerk(thisInfoStatic->id, true);
    SelectedSkillTitle->SetText(selected != nullptr ? selected->PerkName() : LocText("txtNoSkill").Get());
    SelectedSkillIcon->Owner().SetActive(selected != nullptr);
    if (selected != nullptr) SelectedSkillIcon->SetPicture(selected->perkIcon);
    removeButton->SetActive(selected != nullptr);

    // The selected skill is recognised by its address, so the list and GetSelectedPerk must refer
    // to the same objects. If none is selected, the null pointer matches no skill in the list and
    // no row is marked.
    for (std::size_t i = 0; i < perks.size(); ++i)
        perkContainer->Child(i)->GetComponent<LevelPerkDisplay>()->Display(*perks[i], thisInfoStatic->DisplayLevel(),
                                                                           perks[i] == selected);
}

void LevelPerkWindow::DeselectPerk() {
    LevelPerk_DB::DeselectPerk(thisInfoStatic->id);
    UserData::Instance()->SaveUserData(true);
}

} // namespace TDCore
