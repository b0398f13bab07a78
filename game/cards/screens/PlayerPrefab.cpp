/*
 * Draws one card tile from the card's current state and redraws it on inventory events. Initialize
 * stores a pointer to the card and calls Show, which sets the pictures, texts and badges and ends
 * with ShowProgress for the copies bar. While the tile is enabled, inventory events lead back to
 * Show, except while an upgrade countdown runs. The tile doesn't own the card, so the card has to
 * outlive it.
 */
#include "game/cards/screens/PlayerPrefab.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/skills/screens/LevelPerkBadge.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/utilities/PublishedColor.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/cards/CardStyle.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/effects/Shine.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/widgets/ArenaIconDisplay.h"

#include <algorithm>

static const engine::Registered<PlayerPrefab> registeredPlayerPrefab;

static constexpr engine::Color dimmed{0.64f, 0.62f, 0.7f};

void PlayerPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("button", button)("frame", frame)("playerImage", playerImage);
    f("nameText", nameText)("levelText", levelText)("progressText", progressText)("arenaText", arenaText);
    f("levelPlate", levelPlate)("newCardBadge", newCardBadge)("selectedImage", selectedImage);
    f("lockedImage", lockedImage)("upgradeImage", upgradeImage)("shineObject", shineObject);
    f("showsOrigin", showsOrigin)("namesMissing", namesMissing)("battlepassLock", battlepassLock)("arenaIcon",
                                                                                                  arenaIcon);
    f("levelProgressBar", levelProgressBar)("progressFill", progressFill)("perkBadge", perkBadge);
}

// Events that fire while the tile is disabled are missed, so enabling it also redraws it. A tile
// that has no card yet skips this, and Initialize draws it later.
void PlayerPrefab::OnEnable() {
    Inventory::OnPlayerChange.Subscribe(this, &PlayerPrefab::OnPlayerChange);
    Inventory::OnPlayerChangeLight.Subscribe(this, &PlayerPrefab::OnPlayerChange);
    Inventory::OnNumNewCardChange.Subscribe(this, &PlayerPrefab::OnNumNewCardChange);
    if (card != nullptr) Show();
}

void PlayerPrefab::OnDisable() {
    Inventory::OnPlayerChange.Unsubscribe(this);
    Inventory::OnPlayerChangeLight.Unsubscribe(this);
    Inventory::OnNumNewCardChange.Unsubscribe(this);
}

void PlayerPrefab::Initialize(const PlayerInfoStatic& newCard, bool isInInventory) {
    card = &newCard;
    inInventory = isInInventory;
    Show();
}

// The caller still has to call Initialize and activate the tile. Either order works, because
// OnEnable draws nothing without a card and Initialize draws by itself.
PlayerPrefab* PlayerPrefab::MakeFor(engine::SceneObject& place, const engine::TemplateName& playerPrefab) {
    engine::SceneObject* tile = engine::InstantiateInactive(*playerPrefab, &place);
    engine::RectTransform::Of(*tile).Fill();
    return tile->GetComponent<PlayerPrefab>();
}

void PlayerPrefab::SetTap(std::function<void()> onTap) {
    // Drops the handler of an earlier call first. RosterSection calls SetTap again when a tile
    // gets another card, and without this a tap would act for the old card too.
    button->onClick.Unsubscribe(this);
    button->onClick.Subscribe(this, std::move(onTap));
    button->SetEnabled(true);
}

void PlayerPrefab::Show() {
    // Only inventory tiles are dimmed. A locked card elsewhere keeps its full colours, even if
    // showsOrigin makes the tile tell where the card comes from.
    const bool isMissing = inInventory && card->IsLocked();
    const CardStyle& style = CardStyle::Current();
    style.ShowPictures(*card, *frame, *playerImage);
    frame->color = playerImage->color = isMissing ? dimmed : engine::Color();
    shineObject->SetActive(style.Shines(*card));
    TakePublishedColor(shineObject->GetComponent<Shine>()->color, card->baseColor);

    nameText->SetText(card->Name());
    nameText->Owner().SetActive((!isMissing || namesMissing) && style.ShowsName());
    style.ShowLevel(*levelText, card->DisplayLevel());
    lockedImage->SetActive(isMissing);
    // Without user data the player counts as being in arena 0, so a locked inventory card from a
    // later arena still shows its arena.
    const int arena = UserData::Instance() ? UserData::Instance()->Arena() : 0;
    arenaText->Owner().SetActive(isMissing && arena < card->Arena());
    // Arenas are counted from 0 but shown from 1, so Arena() == 2 is shown as 3.
    arenaText->SetText(LocalizationManager::GetTextWithTag("txtArenaNumber", {std::to_string(card->Arena() + 1)}));

    const bool tellsOrigin = card->IsLocked() && (inInventory || showsOrigin);
    battlepassLock->SetActive(tellsOrigin && card->VIPExclusive());
    arenaIcon->object->SetActive(tellsOrigin && arena < card->Arena());
    if (arenaIcon->object->IsActiveSelf()) arenaIcon->SetArena(card->Arena());
    // The pass's lock and the arena's icon are in the same corner as the level, so they replace it.
    levelPlate->SetActive(!battlepassLock->IsActiveSelf() && !arenaIcon->object->IsActiveSelf());
    newCardBadge->SetActive(inInventory && card->IsNew());
    selectedImage->SetActive(inInventory && card->IsSelected());
    perkBadge->UpdateVisuals(*card, true);
    ShowProgress();
}

void PlayerPrefab::ShowProgress() {
    const bool hasProgress = !card->IsLocked() && card->HasLevels();
    levelProgressBar->Owner().SetActive(hasProgress);
    if (!hasProgress) return;
    const int copies = card->CardCount(), needed = card->GetUpgradeCardCost();
    const bool isReady = card->IsUpgradeable();
    upgradeImage->SetActive(isReady);
    progressFill->SetPicture(card->IsMaxLevel() ? "UI/bar_gold" : isReady ? "UI/bar_green" : "UI/bar_blue");
    // Spare copies don't overfill the bar: 5 of 20 gives 0.25, and 30 of 20 would give 1.5 but is
    // cut to 1.
    levelProgressBar->SetValueSilently(card->IsMaxLevel() ? 1 : std::min(1.0f, static_cast<float>(copies) / needed));
    progressText->SetText(card->IsMaxLevel() ? LocalizationManager::GetTextWithTag("txtMaxLevel")
                                             : GroupedText(copies) + "/" + GroupedText(needed));
}

// A null card means that any card may have changed. During the countdown a redraw would overwrite
// the moving numbers. Nothing is lost by skipping it, since CountDown ends with Show.
void PlayerPrefab::OnPlayerChange(const PlayerInfoStatic* changed) {
    if (card != nullptr && (changed == nullptr || changed == card) && !countDown.IsRunning()) Show();
}

void PlayerPrefab::OnNumNewCardChange(int) {
    if (card != nullptr) newCardBadge->SetActive(inInventory && card->IsNew());
}

void PlayerPrefab::UpgradeAnimation(float duration, int upgradeCost, int cardCount) {
    levelPlate->GetComponent<Pulse>()->Play();
    // The handle is kept so that OnPlayerChange can tell that the countdown is running.
    countDown = StartRoutine(CountDown(duration, upgradeCost, cardCount));
}

// Expects the number of copies from before the upgrade. With 1 second, a cost of 50 and 70 copies,
// the text after 0.4 seconds is 45/50 and the bar is at 0.6. From 0.8 seconds on the text stays at
// 20/50 while the bar empties.
engine::Routine PlayerPrefab::CountDown(float duration, int upgradeCost, int cardCount) {
    for (float time = 0; time < duration; time += engine::Time::UnscaledDelta()) {
        const float paid = std::min(1.0f, time / (0.8f * duration)); // the bar keeps moving for a moment afterwards
        progressText->SetText(GroupedText(cardCount - static_cast<int>(paid * upgradeCost)) + "/" +
                              GroupedText(upgradeCost));
        levelProgressBar->SetValueSilently(1 - time / duration);
        co_await engine::NextFrame();
    }
    Show();
}
