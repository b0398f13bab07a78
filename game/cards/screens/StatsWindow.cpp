/*
 * Runs the window of a single card: its stats, previews of other levels, a comparison with a card
 * of the deck, and the buttons for upgrading and selecting. Open creates the window and Initialize
 * sets the card and the parts that don't change; ShowCard then redraws the rest, also when the
 * inventory reports a change. The preview levels are shared state: the preview buttons step them,
 * and the rows and button captions are drawn from them. While isUpgrading is set, redraws, preview
 * steps, further purchases and card selection are held off until UpgradeAnimation ends.
 */
#include "game/cards/screens/StatsWindow.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Motions.h"
#include "game/battle/perks/NewSkills.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/CardReports.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/KeyLook.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/RosterSwapWindow.h"
#include "game/cards/skills/screens/LevelPerkWindow.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/device/AudioManager.h"
#include "game/persistence/record/UserData.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/PriceButton.h"

#include <fmt/core.h>

using TDCore::LevelPerk_DB;

static const engine::Registered<StatsWindow> registeredStatsWindow;

// Opens the first card of the selected deck in a different window layout. That layout needs a
// StatsWindow component too, because Open looks for one. The deck must not be empty.
static const testers::Action detailedStatsAction{
    "Screens",
    "OpenCardWithBars",
    [] { StatsWindow::Open(*Inventory::Instance()->SelectedCards().at(0), "cards/DetailedStatsWindow"); },
    {.needs = &StandardUIController::MainMenuActive, .closes = true}};

namespace {

// The copies and the counting have to finish within secondsOfUpgrade, because the window is
// unlocked and may be redrawn after that time.
constexpr float secondsOfUpgrade = 1.5f, secondsOfCopies = 0.8f, secondsOfCounting = 1.2f;

std::string Text(const std::string& tag, const LocText::Values& values = {}) {
    return LocalizationManager::GetTextWithTag(tag, values);
}

/// Looks for these words in the title of a special stat, in this order, and returns the icon of the first match.
const char* IconOf(const std::string& title) {
    // The order decides when several words match. "DamageReduction" gets the shield because
    // "Reduction" comes before "Damage", and "SpeedDuration" gets the clock. The search is
    // case-sensitive, so "damage" finds nothing and gets the default icon.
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

/// A number of the card that the window shows.
struct Row {
    // An index into the card's stats.
    int stat;
    bool exists;
    std::string title;
    const char* icon;
    StatUnit unit;
    CardStat::Merging merging = CardStat::Merging::Divides;
};

// Returns the rows in the fixed order in which ShowStats assigns them to the window's groups. Rows
// that don't apply are marked instead of left out, so positions stay the same for each card.
std::array<Row, 4> RowsOf(const PlayerInfoStatic& card) {
    // An empty title or a dash means that the card doesn't use that stat.
    const auto isTitle = [](const std::string& builtIn) { return !builtIn.empty() && builtIn != "-"; };
    // Both are judged at the card's current level. A card without damage can still have an
    // interval, which then gets a different title.
    const bool attacks = card.stats[6].At(card.Level()) > 0, acts = card.stats[9].At(card.Level()) > 0;
    return {{{6, attacks, Text("txtStatDamage"), "damage", StatUnit::None, CardStat::Merging::Multiplies},
             {9, acts, Text(attacks ? "txtStatInterval" : "txtStatWorkInterval"), "clock", StatUnit::Seconds},
             {10, isTitle(card.description1), card.Description1(), IconOf(card.description1), card.category3},
             {11, isTitle(card.description2), card.Description2(), IconOf(card.description2), card.category4}}};
}

/// Returns the largest value among all cards of that type, at any level.
float LargestStat(const std::string& type, int stat) {
    // Stays 0 if no card of the type has a positive value; ShowBars then draws empty bars.
    float largest = 0;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (card->type == type)
            for (const float value : card->stats[stat].levels) largest = std::max(largest, value);
    return largest;
}

// An active key is one that currently previews something. On the last step, the caption says that
// the maximum is reached instead of giving the number.
void ShowPreviewKey(engine::Button& key, bool isActive, const char* tag, int number, bool isLast) {
    SetKeyLook(key, isActive ? "button_secondary" : "button_quiet");
    key.object->GetComponentInChildren<LocalizedTMPro>(true)->Show(
        {tag, {isLast ? Text("txtMax") : std::to_string(number)}});
}

} // namespace

void StatsWindow::Open(const PlayerInfoStatic& card, const std::string& window) {
    // Does nothing if windows are held back or the UI controller isn't available, so callers can't
    // rely on a window being open afterwards.
    if (isHeldBack || !StandardUIController::Available()) return;
    if (engine::SceneObject* opened = StandardUIController::Instance()->OpenWindow(window))
        opened->GetComponent<StatsWindow>()->Initialize(card);
}

/// Describes the card's range with a word, since a number would mean little to players.
static const char* RangeWord(const PlayerInfoStatic& card) {
    // Reads the range at level 0, so the word stays the same when the card is upgraded.
    const float reach = card.stats[12].At(0);
    if (reach <= 0) return "txtRangeNone";
    // The upper bounds are exclusive: 3.2 is short, 4.5 is already long, and 8 counts as
    // everything.
    return reach < 3.3f   ? "txtRangeShort"
           : reach < 4.5f ? "txtRangeMedium"
           : reach < 8    ? "txtRangeLong"
                          : "txtRangeAll";
}

void StatsWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tile", tile)("nameText", nameText)("descriptionText", descriptionText)("rarityText", rarityText);
    f("cardStatus", cardStatus)("rows", rows)("category1", category1)("category2", category2)("stat12", stat12);
    f("comparisonCardPanel", comparisonCardPanel)("comparisonCard", comparisonCard);
    f("celebration", celebration)("flash", flash)("statBars", statBars);
    f("upgradeButton", upgradeButton)("selectButton", selectButton)("exitButton", exitButton);
    f("priceText", priceText)("selectedText", selectedText);
    f("perkSelectButton", perkSelectButton)("newPerkNotification", newPerkNotification);
    f("activePerkTitle", activePerkTitle)("activePerkIcon", activePerkIcon);
    f("previewUpgradeButton", previewUpgradeButton)("previewMergeButton", previewMergeButton);
    f("previewPerkButton", previewPerkButton)("previewMergeLevelStars", previewMergeLevelStars);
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
void StatsWindow::PageChanged(StandardMenuPage) {
    NbWindow& window = *GetComponent<NbWindow>();
    // UpgradeAnimation clears this flag, so it has to be set again before the window is closed.
    window.allowedToClose = true; // even in the middle of an upgrade
    window.CloseWindow();
}

// ---------------------------------------------------------------- what it shows

void StatsWindow::Initialize(const PlayerInfoStatic& newCard) {
    card = &newCard;
    tile->Initialize(newCard);
    nameText->SetText(newCard.Name());
    descriptionText->SetText(newCard.Description3());
    rarityText->SetText(fmt::format("<color={}>{}</color>", engine::text::Lower(RarityInfo::Of(newCard.rarity).word),
                                    newCard.Rarity()));
    // Cards without any skills don't get the button for choosing one.
    perkSelectButton->SetActive(!LevelPerk_DB::GetListForTower(card->id).empty());
    category1->ShowWord(Text("txtStatKind"), Icon("tower"),
                        Text(fmt::format("txtTowerKind{}", static_cast<int>(card->category1))));
    stat12->ShowWord(Text("txtStatRange"), Icon("range"), Text(RangeWord(*card)));
    category2->ShowWord(Text("txtStatTarget"), Icon("creep"),
                        Text(fmt::format("txtTargetKind{}", static_cast<int>(card->category2))));
    // Merge levels start at 0, and level 0 already has a star, so there is one star more than the
    // highest level. Stars are added on each call, so Initialize should run once per window.
    for (int star = 0; star <= MAX_MERGE_LEVEL; ++star)
        engine::Instantiate(engine::Layout::Template("cards/MergeStar"), previewMergeLevelStars.Get());
    ShowCard();
    Inventory::Instance()->ViewedNewCard(newCard);
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::CardSelected, object);
}

void StatsWindow::OnPlayerChange(const PlayerInfoStatic* changed) {
    // The card is null until Initialize has run. During an upgrade, a redraw would replace the
    // texts that the animation is moving.
    if (!isUpgrading && card != nullptr && (changed == nullptr || changed == card)) ShowCard();
}

void StatsWindow::ShowCard() {
    // Starts with a preview of the next level if the player owns the card.
    preview = {.card = card->IsLocked() ? 0 : std::min(card->Level() + 1, card->TopLevel())};
    // ShowStats, which ShowPreviews calls, takes the values from the card, while the changes next
    // to them come from the preview set above. The preview must therefore be reset before anything
    // is drawn.
    ShowStatus();
    ShowKeys();
    ShowSkill();
    ShowPreviews();
    ShowComparison();
}

void StatsWindow::ShowStats() {
    // Pairs the rows with the window's groups by position. at() throws if the layout has fewer
    // than four groups.
    for (std::size_t i = 0; const Row& row : RowsOf(*card)) {
        StatsGroup& group = *rows.at(i++);
        group.Owner().SetActive(row.exists);
        // A group without a stat is only hidden, so it isn't given new values and AnimateUpgrade
        // later passes over it as inactive.
        if (!row.exists) continue;
        group.ShowStat(row.title, Icon(row.icon), card->stats[row.stat], card->Level(), row.unit, row.merging);
        if (statBars) group.ShowBars(statBars, LargestStat(card->type, row.stat));
    }
    if (statBars) ShowFurtherStats();
}

/// Shows further stats, labelled with their names in the catalog.
void StatsWindow::ShowFurtherStats() {
    // The further rows are added next to the regular ones, under the same parent.
    engine::SceneObject& list = *rows.at(0)->Owner().Parent();
    // Leaves out 6, 9, 10 and 11, which RowsOf already covers.
    for (const int stat : {0, 1, 2, 3, 4, 5, 7, 8, 12, 13}) {
        if (card->stats[stat].levels.empty()) continue;
        const std::string name = stat == 0 ? "overall" : fmt::format("stat{}", stat);
        // Looks for the row by name first. This method runs again on each preview step, and
        // without the search each step would add the same rows once more.
        engine::SceneObject* row = list.Find(name);
        if (row == nullptr)
            (row = engine::Instantiate(engine::Layout::Template("cards/StatsGroup"), &list))->name = name;
        auto& group = *row->GetComponent<StatsGroup>();
        group.ShowStat(name, Icon("info"), card->stats[stat], card->Level(), StatUnit::None,
                       CardStat::Merging::Divides);
        group.ShowBars(statBars, LargestStat(card->type, stat));
        // These groups aren't in rows, so the loop in ShowPreviews doesn't reach them and the
        // preview has to be shown here.
        group.ShowPreview(preview);
    }
}

const PlayerInfoStatic* StatsWindow::FindComparison() const {
    if (!card->allowCompare) return nullptr;
    // Takes the first match in the order of the deck, so a deck with several cards of the type is
    // still compared by one card only.
    for (const PlayerInfoStatic* other : Inventory::Instance()->SelectedCards())
        if (other != nullptr && other != card && other->type == card->type) return other;
    return nullptr;
}

void StatsWindow::ShowComparison() {
    const PlayerInfoStatic* other = FindComparison();
    comparisonCardPanel->SetActive(other != nullptr);
    if (other == nullptr) {
        // Clears the texts, since a comparison card may have been there before, for example until
        // the player changed the deck.
        for (const auto& row : rows) row->HideComparison();
        return;
    }
    comparisonCard->Show(*other, other->DisplayLevel());
    const auto ours = RowsOf(*card), theirs = RowsOf(*other);
    for (std::size_t i = 0; i < ours.size(); ++i) {
        // Matches rows by title and unit, not by position, because the last two rows differ
        // between cards. If our third row is the other card's fourth, its value still appears
        // beside ours. Rows that the other card lacks get the dash.
        const auto same = std::ranges::find_if(theirs, [&](const Row& row) {
            return row.exists && row.title == ours[i].title && row.unit == ours[i].unit;
        });
        rows.at(i)->ShowComparison(same != theirs.end()
                                       ? std::optional(other->stats[same->stat].At(other->Level(), 0, 0, same->merging))
                                       : std::nullopt);
    }
}

void StatsWindow::ShowStatus() {
    // With a cost of 20 and 14 copies, 6 are missing. The number is used only after the branches
    // for locked, level-less and fully upgraded cards have been passed, so their order matters.
    const int missing = card->GetUpgradeCardCost() - card->CardCount();
    if (card->IsLocked()) cardStatus->Show(LockedStatus());
    else if (!card->HasLevels()) cardStatus->Show("txtStarterCard");
    else if (card->IsMaxLevel()) cardStatus->Show("txtMaxLevel");
    else if (missing > 0)
        cardStatus->Show(LocText::Final(fmt::format(
            "{}  <sprite=0>+{}", Text("txtCollectMore", {std::to_string(missing)}), card->GetExperienceGains())));
    else cardStatus->Show({"txtExperienceGain", {std::to_string(card->GetExperienceGains())}});
}

void StatsWindow::ShowKeys() {
    const bool isOwned = !card->IsLocked();
    // Hides the whole group around the upgrade button for a card that the player doesn't own.
    upgradeButton->Owner().Parent()->SetActive(isOwned);
    upgradeButton->Owner().SetActive(card->HasLevels());
    selectButton->Owner().SetActive(!card->IsSelected());
    selectedText->SetActive(card->IsSelected());

    // The grey look doesn't block the button. A tap still reaches BuyUpgrade, which then tells the
    // player what is missing.
    SetKeyLook(*upgradeButton, card->IsUpgradeable() && !isUpgrading ? "button_price" : "button_disabled");
    priceText->SetText(card->IsMaxLevel() ? Text("txtMax")
                                          : PriceButton::TextOf(Price::Coins(card->GetUpgradeCurrencyCost())));
}

LocText StatsWindow::LockedStatus() const {
    if (card->NonDiscoverable() && !card->VipNonDiscoverable()) return "txtOnlyWithPass";
    if (UserData::Instance()->Arena() < card->Arena()) return {"txtFoundInArena", {std::to_string(card->Arena() + 1)}};
    return "txtTowerNotAcquired";
}

void StatsWindow::OnPerkSelected(int changedCard, const TDCore::LevelPerk*) {
    // The event can be about any card, so other ids are ignored. It can also arrive before
    // Initialize has set the card.
    if (card != nullptr && card->id == changedCard) ShowSkill();
}

void StatsWindow::ShowSkill() {
    // The result is null if no skill is chosen; the title and the icon then fall back to a neutral
    // text and picture.
    const TDCore::LevelPerk* chosen = LevelPerk_DB::GetSelectedPerk(card->id, true);
    activePerkTitle->Show({"txtCurrentSkill", {chosen != nullptr ? chosen->PerkName() : Text("txtNone")}});
    activePerkIcon->SetPicture(chosen != nullptr ? chosen->perkIcon : Icon("special"));
    newPerkNotification->SetActive(NewSkills::Has(*card));
}

// ---------------------------------------------------------------- previews of other levels

void StatsWindow::ShowPreviews() {
    // ShowStats comes first because ShowPreview computes from the stat and level that ShowStat
    // stores in each group.
    ShowStats();
    for (const auto& row : rows) row->ShowPreview(preview);
    ShowPreviewKeys();
}

void StatsWindow::ShowPreviewKeys() {
    // The preview counts internal levels, so the difference is added to the displayed one. At
    // level 3, displayed as 4, a preview of 5 is captioned 6.
    ShowPreviewKey(*previewUpgradeButton, preview.card > card->Level(), "txtPreviewLevel",
                   card->DisplayLevel() + preview.card - card->Level(), preview.card == card->TopLevel());
    // Merge and perk previews start at 0 and are captioned from 1.
    ShowPreviewKey(*previewMergeButton, preview.merge > 0, "txtPreviewMerge", preview.merge + 1, false);
    ShowPreviewKey(*previewPerkButton, preview.perk > 0, "txtPreviewUpgrade", preview.perk + 1,
                   preview.perk == MAX_PERK_LEVEL);
    previewUpgradeButton->Owner().SetActive(!card->IsMaxLevel());
    for (int star = 0; auto* image : previewMergeLevelStars->GetComponentsInChildren<engine::Image>(true))
        image->SetPicture(star++ <= preview.merge ? "Icons/star_full" : "Icons/star_empty");
}

// Steps through first to last and then wraps around. For a card at level 3 with a top level of 5,
// a preview of 4 goes to 5, then to 3, which previews no change, and then to 4 again.
void StatsWindow::StepPreview(int& level, int first, int last) {
    if (isUpgrading) return;
    level = level >= last ? first : level + 1;
    // After an upgrade, the status may still show the level that was reached, so it is set again
    // along with the values.
    ShowStatus();
    ShowPreviews();
}

void StatsWindow::IncrementUpgradePreviewLevel() { StepPreview(preview.card, card->Level(), card->TopLevel()); }

void StatsWindow::IncrementMergePreviewLevel() { StepPreview(preview.merge, 0, MAX_MERGE_LEVEL); }

void StatsWindow::IncrementPerkPreviewLevel() { StepPreview(preview.perk, 0, MAX_PERK_LEVEL); }

// ---------------------------------------------------------------- buttons

void StatsWindow::BuyUpgrade() {
    if (isUpgrading || !NbGameManager::ConnectionCheck()) return;
    // Read before UpgradePlayer, since the upgrade changes the card and the animation needs the
    // old numbers.
    const int cost = card->GetUpgradeCardCost(), copies = card->CardCount(), level = card->Level();
    if (!card->IsUpgradeable()) {
        ToasterManager::Toast(card->IsMaxLevel() ? LocText("txtMaxLevel")
                                                 : LocText("txtCollectMore", {std::to_string(cost - copies)}));
        return;
    }
    isUpgrading = true; // `OnPlayerChange` then leaves the update to the animation
    // The result replaces the flag: it stays set for the animation on success and is cleared again
    // on refusal.
    isUpgrading = Inventory::Instance()->UpgradePlayer(*card);
    if (isUpgrading) {
        StartRoutine(UpgradeAnimation(level, cost, copies));
        MenuTutorialController::CheckContinueAction(MenuTutorialStep::CardUpgraded, object);
        return;
    }

    // The card itself was ready for the upgrade, so a refusal by the inventory is treated as a
    // lack of currency.
    Report::UpgradeUnaffordable(*card);
    StandardUIController::Instance()->ShowPinchPopup(false);
    GetComponent<NbWindow>()->CloseWindow();
}

// Runs after the inventory has already upgraded the card. The card therefore gives the new level,
// and the old level, cost and copies come in as parameters.
engine::Routine StatsWindow::UpgradeAnimation(int fromLevel, int cardCost, int cardCount) {
    NbWindow& window = *GetComponent<NbWindow>();
    // Keeps the window open until the animation has ended; PageChanged overrides this.
    window.allowedToClose = false;
    exitButton->SetInteractable(false);
    // Previews the level just reached, which means no change, so the preview keys go back to their
    // quiet look.
    preview = {.card = card->Level()};
    ShowPreviewKeys();
    // isUpgrading is still set, so this gives the upgrade button its disabled look.
    ShowKeys();
    ShowSkill();
    cardStatus->Show({"txtLevelReached",
                      {std::to_string(card->DisplayLevel()), std::to_string(card->GetExperienceGains(fromLevel))}});
    Celebrate();
    // The tile was free to redraw itself during the purchase, so it already shows the new level;
    // this replays only the copies being used up.
    tile->UpgradeAnimation(secondsOfCopies, cardCost, cardCount);
    for (const auto& row : rows) row->AnimateUpgrade(secondsOfCounting, fromLevel);

    co_await engine::RealSeconds(secondsOfUpgrade);
    // Cleared before the redraw below, because ShowKeys reads it to choose the look of the upgrade
    // button.
    isUpgrading = false;
    window.allowedToClose = true;
    exitButton->SetInteractable(true);
    // If the next upgrade is possible at once, the window moves on to its preview.
    if (card->IsUpgradeable()) ShowCard();
    else ShowKeys(); // keep showing what the upgrade has improved
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::CardUpgradeFinished, object);
}

void StatsWindow::Celebrate() {
    using engine::Ease;
    AudioManager::PlaySFX("Chest_DuplicateCardUpgradeAvailable");
    celebration->Play(RarityInfo::Of(card->rarity));
    cardStatus->GetComponent<Pulse>()->Play();

    engine::RectTransform& place = engine::RectTransform::Of(tile->Owner());
    // The resting place and size are taken from the tile before it moves, so that the second half
    // can return it exactly. The motion takes 0.18 + 0.35 = 0.53 seconds, less than
    // secondsOfUpgrade, so another upgrade doesn't start from a displaced tile.
    const glm::vec2 rest = place.AnchoredPosition();
    const float scale = tile->Transform().LocalScale().x;
    flash->color.a = 1;
    engine::Tween::Start(this, engine::AlphaTo(*flash, 0, 0.5f).With(Ease::OutQuad));
    // The tile rises 70 units and grows by 15 percent together, then both return together.
    engine::Tween::Start(this, engine::AnchorTo(place, rest + glm::vec2(0, 70), 0.18f).With(Ease::OutQuad))
        .Join(engine::ScaleTo(tile->Owner(), scale * 1.15f, 0.18f).With(Ease::OutQuad))
        .Append(engine::AnchorTo(place, rest, 0.35f).With(Ease::OutBack))
        .Join(engine::ScaleTo(tile->Owner(), scale, 0.35f).With(Ease::OutBack));
}

void StatsWindow::OpenPerkSelect() {
    TDCore::LevelPerkWindow::Open(*card);
    ShowSkill(); // hides the mark for new skills, which the player has now seen
}

void StatsWindow::SelectCard() {
    // Closing the window is not allowed during an upgrade, so the swap window isn't opened then
    // either.
    if (isUpgrading) return;
    // Opened before this window closes, while the card pointer held here is still at hand.
    RosterSwapWindow::Open(*card);
    GetComponent<NbWindow>()->CloseWindow();
}
