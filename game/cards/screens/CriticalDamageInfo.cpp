/*
 * Builds the popups that explain critical damage, attack level and experience level, and the
 * breakdown of the deck's level. Each one gathers its values when it is opened and passes finished
 * content to `StandardUIController::ShowGenericPopup`. The attack level and the breakdown share
 * `CardsOfDeck` and `LoadoutLevel`, so both show the same level. Only the breakdown can be closed
 * from here, and it is tracked through `breakdownInPopup`.
 */
#include "game/cards/screens/CriticalDamageInfo.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<CriticalDamageInfo> registeredCriticalDamageInfo;

void CriticalDamageInfo::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("ShowCriticalMultiplierInfoWindow", this, &CriticalDamageInfo::ShowCriticalMultiplierInfoWindow);
}

void CriticalDamageInfo::ShowCriticalMultiplierInfoWindow() {
    const std::string percent = PercentText(UserData::Instance()->CurrentCriticalMultiplier());
    StandardUIController::ShowGenericPopup(
        {.title = "txtCriticalDamage",
         .messages = {{{"CriticalMessage0", {percent}}, engine::Picture("Icons/damage")},
                      {"CriticalMessage1", engine::Picture("Icons/special")},
                      {"CriticalMessage2", engine::Picture("Icons/upgrade")}},
         .okText = "txtGotItBtn",
         .callCancelOnTapOff = false});
}

// ---------------------------------------------------------------- levels

static std::vector<const PlayerInfoStatic*> CardsOfDeck() {
    // Empty places of the deck are null and left out, so callers can use each pointer directly and
    // the size counts real cards only.
    std::vector<const PlayerInfoStatic*> cards;
    for (const PlayerInfoStatic* card : Inventory::Instance()->SelectedCards())
        if (card != nullptr) cards.push_back(card);
    return cards;
}

static int LoadoutLevel() {
    int sum = 0;
    for (const PlayerInfoStatic* card : CardsOfDeck()) sum += card->DisplayLevel();
    // The average is rounded down: levels 3, 4 and 4 give 11 / 3 = 3. The inner maximum avoids a
    // division by 0 for an empty deck, and the outer one makes its level 1.
    return std::max(sum / std::max(static_cast<int>(CardsOfDeck().size()), 1), 1);
}

// The title is also the label in front of the number, as in "Attack Level: 7".
static void ExplainLevel(const char* title, int level, const char* effect, const char* reminder, TitleColours colour) {
    StandardUIController::ShowGenericPopup({.title = LocText::Final(title),
                                            .messages = {{LocText::Final(fmt::format("{}: {}", title, level))},
                                                         {LocText::Final(effect)},
                                                         {LocText::Final(reminder)}},
                                            .okText = "txtGotItBtn",
                                            .titleColour = colour});
}

void CriticalDamageInfo::ShowDamageLevelInfoWindow() {
    ExplainLevel("Attack Level", LoadoutLevel(),
                 "Your towers deal additional bonus damage % based on your lowest level card.",
                 "Remember Attack Level is only based on your current Roster!", TitleColours::Yellow);
}

void CriticalDamageInfo::ShowExperienceLevelInfoWindow() {
    ExplainLevel("Experience Level", UserData::Instance()->CurrentExperienceLevel(),
                 "Send creeps to your opponent's path with additional HP. HP is based on your experience level.",
                 "Remember to upgrade your cards even if you don't always use them to increase your experience level!",
                 TitleColours::Blue);
}

/// Returns the damage factor of a deck's level from the catalog, since `UnitLevel` doesn't exist in the menu. Levels
/// beyond the table use its last entry.
static float DamageOfLoadoutLevel(int level) {
    TDCore::UnitLevel::Modifiers mods;
    // If the data can't be loaded, `mods` keeps its initial values.
    if (const auto text = AssetManager::LoadExpMods()) engine::FromJson(*text, mods);
    const std::vector<float>& table = mods.damageLevelBuffs;
    // Level 1 uses the first entry, and level 12 in a table of 10 uses the tenth. The level must
    // be at least 1, which `LoadoutLevel` ensures, or the index would wrap around. An empty table
    // means a factor of 1.
    return table.empty() ? 1 : table[std::min<std::size_t>(level, table.size()) - 1];
}

/// Points at an object that the popup's content owns, so it expires as soon as the popup shows something else.
static std::weak_ptr<bool> breakdownInPopup;

void CriticalDamageInfo::EnableLoadoutBreakdown() {
    std::string text = "Attack level is based on your card levels:\n";
    // Each card is compared with the rounded average. In a deck with levels 3 and 6 the level is
    // 4, so the first card is marked as too low and the second isn't.
    for (const PlayerInfoStatic* card : CardsOfDeck())
        text += fmt::format("<color={}>{} - Level {}</color>\n",
                            card->DisplayLevel() < LoadoutLevel() ? "dangerLight" : "successLight", card->Name(),
                            card->DisplayLevel());
    // The factor is shown as a percentage of the base damage, so 1.25 becomes "125%".
    const std::string damage = fmt::format("Damage: {:g}%", DamageOfLoadoutLevel(LoadoutLevel()) * 100);
    // Only the lifetime of this object matters, its value is never read. When this function
    // returns, the copies of the `onOk` callback are its only owners, which is why an otherwise
    // empty callback captures it.
    const auto mark = std::make_shared<bool>();
    breakdownInPopup = mark;
    StandardUIController::ShowGenericPopup(
        {.title = LocText::Final(fmt::format("Level {}", LoadoutLevel())),
         .messages = {{LocText::Final(damage), engine::Picture("Icons/damage")}, {LocText::Final(text)}},
         .okText = "txtGotItBtn",
         .onOk = [mark] {}});
}

void CriticalDamageInfo::DisableLoadoutBreakdown() {
    // Without this test, a late call would close whatever popup has replaced the breakdown.
    if (breakdownInPopup.expired()) return;
    // The popup is looked up in the scene, and there may be none.
    if (auto* popup = engine::SceneManager::FindFirst<GenericPopup>()) popup->GenericPopupCloseWindow();
}
