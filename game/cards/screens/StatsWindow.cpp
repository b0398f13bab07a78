#include "game/cards/screens/StatsWindow.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/KeyLook.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/RosterSwapWindow.h"
#include "game/cards/skills/screens/LevelPerkWindow.h"
#include "game/cards/skills/NewSkills.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/device/AudioManager.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/framework/ToasterManager.h"
#include "game/ui/menu/StandardUIController.h"
#include "game/liveops/reports/CardReports.h"

#include <fmt/core.h>

using TDCore::LevelPerk_DB;

static const engine::Registered<StatsWindow> registered;

namespace {

constexpr float secondsOfUpgrade = 1.5f, secondsOfCopies = 0.8f;

std::string Text(const std::string& tag, const LocText::Values& values = {}) {
    return LocalizationManager::GetTextWithTag(tag, values);
}

/// The icon of a special stat, by what its title in the catalog speaks of. The first word that is found counts.
const char* IconOf(const std::string& title) {
    static constexpr std::pair<const char*, const char*> icons[] = {
        {"Duration", "clock"},   {"Time", "clock"},     {"Speed", "speed"},   {"Cooldown", "clock"},
        {"Reduction", "shield"}, {"Buff", "upgrade"},   {"Damage", "damage"}, {"Kill", "creep"},
        {"Finish", "creep"},     {"Chance", "special"}, {"Stack", "merge"},   {"Merge", "merge"},
        {"Hammer", "hammer"},    {"Slow", "speed"},     {"Target", "range"}};
    for (const auto& [word, icon] : icons)
        if (title.find(word) != std::string::npos) return icon;
    return "special";
}
engine::Picture Icon(const std::string& name) { return engine::Picture("Icons/" + name); }

} // namespace

void StatsWindow::Open(const PlayerInfoStatic& card) {
    if (!StandardUIController::Available()) return;
    if (engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("cards/StatsWindow"))
        window->GetComponent<StatsWindow>()->Initialize(card);
}

void StatsWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tile", tile)("nameText", nameText)("descriptionText", descriptionText)("rarityText", rarityText);
    f("cardStatus", cardStatus)("rows", rows);
    f("keys", keys)("upgradeButton", upgradeButton)("selectButton", selectButton)("exitButton", exitButton);
    f("priceText", priceText);
    f("perkSelectButton", perkSelectButton)("newPerkNotification", newPerkNotification);
    f("activePerkTitle", activePerkTitle)("activePerkIcon", activePerkIcon);
    f("previewButtons", previewButtons)("previewUpgradeButton", previewUpgradeButton);
    f("previewUpgradeText", previewUpgradeText)("previewMergeText", previewMergeText)("previewPerkText",
                                                                                      previewPerkText);
    f.Method("BuyUpgrade", this, &StatsWindow::BuyUpgrade);
    f.Method("SelectCard", this, &StatsWindow::SelectCard);
    f.Method("OpenPerkSelect", this, &StatsWindow::OpenPerkSelect);
    f.Method("IncrementUpgradePreviewLevel", this, &StatsWindow::IncrementUpgradePreviewLevel);
    f.Method("IncrementMergePreviewLevel", this, &StatsWindow::IncrementMergePreviewLevel);
    f.Method("IncrementPerkPreviewLevel", this, &StatsWindow::IncrementPerkPreviewLevel);
}

void StatsWindow::OnEnable() {
    Inventory::OnPlayerChange.Subscribe(this, &StatsWindow::OnPlayerChange);
    LevelPerk_DB::onPerkSelected.Subscribe(this, &StatsWindow::OnPerkSelected);
    if (StandardUIController::Available())
        StandardUIController::Instance()->OnPageChanged.Subscribe(this, &StatsWindow::PageChanged);
}
void StatsWindow::OnDisable() {
    Inventory::OnPlayerChange.Unsubscribe(this);
    LevelPerk_DB::onPerkSelected.Unsubscribe(this);
    if (StandardUIController::Available()) StandardUIController::Instance()->OnPageChanged.Unsubscribe(this);
}
void StatsWindow::PageChanged(StandardMenuPage) { GetComponent<NbWindow>()->CloseWindow(); }

// ---------------------------------------------------------------- what it shows

void StatsWindow::Initialize(const PlayerInfoStatic& newCard) {
    card = &newCard;
    tile->Initialize(newCard);
    nameText->SetText(newCard.Name());
    descriptionText->SetText(newCard.Description3());
    rarityText->SetText(fmt::format("<color={}>{}</color>", engine::text::Lower(newCard.rarity), newCard.Rarity()));
    perkSelectButton->SetActive(!LevelPerk_DB::GetListForTower(card->id).empty());
    ShowCard();
    Inventory::Instance()->ViewedNewCard(newCard);
}

void StatsWindow::OnPlayerChange(const PlayerInfoStatic* changed) {
    if (!isUpgrading && card != nullptr && (changed == nullptr || changed == card)) ShowCard();
}

void StatsWindow::ShowCard() {
    // It opens with a look at the next level.
    preview = {.card = card->IsLocked() ? 0 : std::min(card->Level() + 1, card->TopLevel())};
    ShowStats();
    ShowStatus();
    keys->SetActive(upgradeButton->Owner().IsActiveSelf() || selectButton->Owner().IsActiveSelf());
    ShowSkill();
    ShowPreviews();
}

void StatsWindow::ShowStats() {
    const int level = card->Level();
    const auto show = [&](int row, bool has, const std::string& title, const char* icon, int stat, StatUnit unit,
                          CardStat::Merging merging = CardStat::Merging::Divides) {
        if (has) rows.at(row)->ShowStat(title, Icon(icon), card->stats[stat], level, unit, merging);
        else rows.at(row)->Owner().SetActive(false);
    };
    const auto isTitle = [](const std::string& builtIn) { return !builtIn.empty() && builtIn != "-"; };
    const bool attacks = card->stats[6].At(level) > 0, acts = card->stats[9].At(level) > 0;
    show(0, attacks, Text("txtStatDamage"), "damage", 6, StatUnit::None, CardStat::Merging::Multiplies);
    show(1, acts, Text(attacks ? "txtStatInterval" : "txtStatWorkInterval"), "clock", 9, StatUnit::Seconds);
    show(2, isTitle(card->description1), card->Description1(), IconOf(card->description1), 10, card->category3);
    show(3, isTitle(card->description2), card->Description2(), IconOf(card->description2), 11, card->category4);
    rows.at(4)->ShowWord(Text("txtStatKind"), Icon("tower"),
                         Text(fmt::format("txtTowerKind{}", static_cast<int>(card->category1))));
    rows.at(5)->ShowWord(Text("txtStatTarget"), Icon("range"),
                         Text(fmt::format("txtTargetKind{}", static_cast<int>(card->category2))));
}

void StatsWindow::ShowStatus() {
    const bool isOwned = !card->IsLocked(), canGrow = isOwned && !card->IsMaxLevel() && !isUpgrading;
    const int missing = card->GetUpgradeCardCost() - card->CardCount();
    if (!isOwned) cardStatus->Show(LockedStatus());
    else if (card->IsMaxLevel()) cardStatus->Show("txtMaxLevel");
    else if (missing > 0) cardStatus->Show({"txtCollectMore", {std::to_string(missing)}});
    else cardStatus->Show({"txtExperienceGain", {std::to_string(card->GetExperienceGains())}});

    upgradeButton->Owner().SetActive(canGrow);
    SetKeyLook(*upgradeButton, missing > 0 ? "button_disabled" : "button_price");
    const int price = card->GetUpgradeCurrencyCost();
    const bool isTooDear = missing <= 0 && UserData::Instance()->FreemiumCurrency() < price;
    priceText->SetText("<sprite=1> " +
                       (isTooDear ? fmt::format("<color=danger>{}</color>", price) : std::to_string(price)));
    selectButton->Owner().SetActive(isOwned && !card->IsSelected() && !isUpgrading);
}

LocText StatsWindow::LockedStatus() const {
    if (card->NonDiscoverable() && !card->VipNonDiscoverable()) return "txtOnlyWithPass";
    if (UserData::Instance()->Arena() < card->Arena()) return {"txtFoundInArena", {std::to_string(card->Arena() + 1)}};
    return "txtTowerNotAcquired";
}

void StatsWindow::OnPerkSelected(int changedCard, const TDCore::LevelPerk*) {
    if (card != nullptr && card->id == changedCard) ShowSkill();
}

void StatsWindow::ShowSkill() {
    const TDCore::LevelPerk* chosen = LevelPerk_DB::GetSelectedPerk(card->id, true);
    activePerkTitle->Show({"txtCurrentSkill", {chosen != nullptr ? chosen->PerkName() : Text("txtNone")}});
    activePerkIcon->SetPicture(chosen != nullptr ? chosen->perkIcon : Icon("special"));
    newPerkNotification->SetActive(NewSkills::Has(*card));
}

// ---------------------------------------------------------------- looking ahead

void StatsWindow::ShowPreviews() {
    previewButtons->SetActive(!isUpgrading);
    previewUpgradeButton->SetActive(!card->IsMaxLevel());
    previewUpgradeText->Show(
        {"txtPreviewLevel", {std::to_string(card->DisplayLevel() + preview.card - card->Level())}});
    previewMergeText->Show({"txtPreviewMerge", {std::to_string(preview.merge + 1)}});
    previewPerkText->Show({"txtPreviewUpgrade", {std::to_string(preview.perk + 1)}});
    for (const auto& row : rows) row->ShowPreview(preview);
}

void StatsWindow::IncrementUpgradePreviewLevel() {
    preview.card = preview.card >= card->TopLevel() ? card->Level() : preview.card + 1;
    ShowPreviews();
}
void StatsWindow::IncrementMergePreviewLevel() {
    preview.merge = (preview.merge + 1) % (MAX_MERGE_LEVEL + 1);
    ShowPreviews();
}
void StatsWindow::IncrementPerkPreviewLevel() {
    preview.perk = (preview.perk + 1) % (MAX_PERK_LEVEL + 1);
    ShowPreviews();
}

// ---------------------------------------------------------------- keys

void StatsWindow::BuyUpgrade() {
    if (isUpgrading || !NbGameManager::ConnectionCheck()) return;
    const int cost = card->GetUpgradeCardCost(), copies = card->CardCount(), level = card->Level();
    if (!card->IsUpgradeable()) {
        ToasterManager::Toast({"txtCollectMore", {std::to_string(cost - copies)}});
        return;
    }
    isUpgrading = Inventory::Instance()->UpgradePlayer(*card);
    if (isUpgrading) {
        StartRoutine(UpgradeAnimation(level, cost, copies));
        return;
    }

    Report::UpgradeUnaffordable(*card);
    StandardUIController::Instance()->ShowPinchPopup(false);
    GetComponent<NbWindow>()->CloseWindow();
}

engine::Routine StatsWindow::UpgradeAnimation(int fromLevel, int cardCost, int cardCount) {
    NbWindow& window = *GetComponent<NbWindow>();
    window.allowedToClose = false;
    exitButton->SetInteractable(false);
    AudioManager::PlaySFX("Chest_DuplicateCardUpgradeAvailable");
    ShowStatus();
    ShowPreviews();
    tile->UpgradeAnimation(secondsOfCopies, cardCost, cardCount);
    for (const auto& row : rows) row->AnimateUpgrade(secondsOfUpgrade, fromLevel);
    co_await engine::RealSeconds(secondsOfUpgrade);

    isUpgrading = false;
    window.allowedToClose = true;
    exitButton->SetInteractable(true);
    ShowCard();
}

void StatsWindow::OpenPerkSelect() {
    TDCore::LevelPerkWindow::Open(*card);
    ShowSkill(); // it has been looked at
}

void StatsWindow::SelectCard() {
    RosterSwapWindow::Open(*card);
    GetComponent<NbWindow>()->CloseWindow();
}
