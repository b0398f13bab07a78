/*
 * Takes the player from the menu into a duel. A press on play checks the deck, then gives way to a
 * forced match type or a queued tutorial, and otherwise leads, perhaps through a popup, to
 * StartGameWithCurrentArena. That may ask one more question before the card in the menu starts the
 * match. The screen with all arenas is filled with cards from the catalog whenever it is opened.
 * ArenaCatalog also decides which buttons and popups appear, and trophy changes refresh the card
 * in the menu.
 */
#include "game/multiplayer/screens/Arena.h"
#include "engine/ui/Image.h"
#include "game/battle/match/GameController.h"
#include "game/core/bundles/AssetManager.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Experiments.h"
#include "game/multiplayer/screens/ArenaPrefab.h"
#include "game/multiplayer/screens/CustomMatchForm.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/road/screens/ArenaRoad.h"
#include "game/progression/road/screens/ArenaRoadDisplay.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<Arena> registeredArena;

// The arena is looked up when the event fires, not when the subscription is made, so both
// subscriptions can outlive a menu scene. An Arena has to exist at that moment.
static const engine::PermanentSubscription playsFromRoad(ArenaRoad::onPlay, [] { Arena::Instance()->StartGame(); });
static const engine::PermanentSubscription showsArenasFromRoad(ArenaRoadDisplay::onArenasRequested,
                                                               [] { Arena::Instance()->ShowArenaScreen(); });

static bool heartLimitReminderShown = false; // shown once per run of the game

void Arena::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("currentArena", currentArena)("playButton", playButton)("friendButton", friendButton)("arenaPrefab", arenaPrefab);
    f.Method("StartGame", this, &Arena::StartGame);
    f.Method("PlayWithFriend", this, &Arena::PlayWithFriend);
    f.Method("ShowArenaScreen", this, &Arena::ShowArenaScreen);
}

static void DressPlayButton(const engine::SceneObject& button, const ArenaCatalog& catalog) {
    engine::SceneObject& label = *button.FindDeep("Label");
    // The catalog may hold a localization key or finished text. A key that exists is translated,
    // and anything else is shown as written. An empty text keeps the label from the layout.
    if (const std::string& text = catalog.playButtonText; !text.empty())
        label.GetComponent<LocalizedTMPro>()->Show(LocalizationManager::HasText(text) ? LocText(text)
                                                                                      : LocText::Final(text));
    // An empty name, or a sprite that can't be found, leaves the icon from the layout in place.
    if (catalog.overridePlayButtonImg.empty()) return;
    if (const engine::Picture icon = AssetManager::GetSprite("Icons/" + catalog.overridePlayButtonImg); !icon.IsEmpty())
        label.Find("Icon")->GetComponent<engine::Image>()->SetPicture(icon);
}

void Arena::OnStart() {
    DressPlayButton(*playButton, ArenaCatalog::Current());
    playButton->SetActive(!ArenaCatalog::Current().hidePlayButton);
    // The friend button stays only beside a visible play button and with showMatchPopup on. It is
    // deactivated, not destroyed, so StartGame still finds the reference and starts without the
    // popup.
    if (friendButton && !(playButton->IsActiveSelf() && ArenaCatalog::Current().showMatchPopup))
        friendButton->SetActive(false);
    UserData::OnTrophyChange.Subscribe(this, [this](auto&&...) { PopulateMainMenuSlot(); });
    PopulateMainMenuSlot();
}

void Arena::PopulateMainMenuSlot() {
    const ArenaCatalog& catalog = ArenaCatalog::Current();
    // Without a player record or any arenas there is nothing to describe, so the card stays as it
    // was.
    if (!UserData::Available() || catalog.arena.empty()) return;
    currentArena->SetArenaPrefabInfo(UserData::Instance()->GetArenaInfo(UserData::Instance()->Arena()));
    currentArena->object->SetActive(catalog.korvaneArenaScreen && catalog.showMainMenuSlot);
}

void Arena::ShowArenaScreen() {
    const ArenaCatalog& catalog = ArenaCatalog::Current();
    UserData::Instance()->CheckCurrentArena();
    const int highest = UserData::Instance()->GetHighestPlayableArenaId();
    // Without the screen the player can't choose, so the highest playable arena is stored for the
    // match before matchmaking starts.
    if (catalog.skipArenaScreen) {
        GameController::match.arena = UserData::Instance()->GetArenaInfo(highest);
        return MatchStart::StartMatchmaking(MatchType::New);
    }
    arenaScreen = StandardUIController::Instance()->OpenWindow("arenas/ArenaScreen");
    engine::SceneObject& list = *arenaScreen->FindDeep("Arenas")->Find("Content");
    for (const ArenaInfo& arena : catalog.arena) {
        // The addresses can be compared because the loop variable is a reference into the catalog.
        // With a copy the test would never be true, and the end marker would get a card too.
        if (&arena == &catalog.arena.back()) break; // the last entry only marks the end of the arena before it
        engine::SceneObject& card = *engine::Instantiate(*arenaPrefab, &list);
        card.name = "Arena" + std::to_string(arena.id);
        card.GetComponent<ArenaPrefab>()->SetArenaPrefabInfo(arena);
    }
    // Scrolling needs the positions of the new cards, so the layout is arranged here and not left
    // for later.
    engine::LayoutQueue::ArrangeNow(*arenaScreen);
    // An arena id serves as a child position here. That works as long as the ids count from 0 in
    // catalog order and the list has no other children before the first card.
    ExtensionMethods::ScrollToCenter(*list.GetComponentInParent<engine::ScrollView>(),
                                     engine::RectTransform::Of(*list.Child(highest)), 1);
    onArenasShown(*list.Child(0));
}

// ---------------------------------------------------------------- the play button

std::optional<LocText> Arena::GetBannedPlayersInRosterMsg(std::span<const PlayerInfoStatic* const> deck,
                                                          std::span<const int> disabledCardIds) {
    // The order of the disabled ids decides which card is named: with 7 and 3 disabled and both in
    // the deck, the message is about 7. Empty places in the deck are null and are skipped.
    for (const int id : disabledCardIds)
        for (const PlayerInfoStatic* card : deck)
            if (card != nullptr && card->id == id) return LocText("txtTowerDisabled", {card->Name()});
    return {};
}

bool Arena::CheckDeck() {
    // Until the inventory has loaded, the selected cards aren't read at all, and the deck is
    // refused with a general message.
    const std::optional<LocText> refusal =
        Inventory::FinishedLoading() ? GetBannedPlayersInRosterMsg(Inventory::Instance()->SelectedCards(),
                                                                   NbGameManager::settings.disabledPlayerStaticInfoIDs)
                                     : LocText("txtFailedToStartGame");
    if (refusal) ToasterManager::Toast(*refusal);
    return !refusal;
}

void Arena::StartGame() {
    if (!CheckDeck()) return;
    if (const auto forced = NextMatchOverrides::Instance().forcedMatchType)
        return MatchStart::StartMatchmaking(*forced);
    if (MatchStart::StartQueuedTutorial(false)) return;
    if (friendButton || !ArenaCatalog::Current().showMatchPopup) return StartGameWithCurrentArena();
    MatchStart::OpenQuickMatchPopup(MatchType::Multiplayer, "txtPvpMode", [this] { StartGameWithCurrentArena(); });
}

void Arena::PlayWithFriend() {
    if (CheckDeck()) CustomMatchForm::Open(MatchType::Multiplayer);
}

/// Asks a question. Taps beside it are ignored.
static void AskBeforeMatch(PopupContent question, std::function<void()> start) {
    question.okText = "txtYes";
    question.onOk = std::move(start);
    question.titleColour = TitleColours::Red;
    question.manualCloseOnly = true;
    StandardUIController::ShowGenericPopup(std::move(question));
}

void Arena::StartGameWithCurrentArena() {
    const auto start = [this] { currentArena->StartGame(); };
    // The exchange stands last in the condition, so the reminder is used up only when it is really
    // about to be shown. Its yes button starts the match directly, so the question about the heart
    // limit isn't asked after the same press.
    if (ArenaCatalog::Current().showChests && Experiments::Value("showChestFullPopup") == 1 &&
        ChestSaveContainer::Instance()->SlotsFull() && !std::exchange(Chests::chestsFullReminderShown, true))
        return AskBeforeMatch({.title = "ChestSlotsFull", .messages = {{"ChestSlotsFullMsg"}}, .cancelText = "txtNo"},
                              start);
    if (heartLimitReminderShown || Experiments::Value("showHeartLimitReachPopup") != 1 ||
        !UserData::Instance()->HasHitBattlePassDailyLimit())
        return start();
    // Set before the player answers, so declining counts as having seen the reminder too. The
    // cancel button opens the purchase popup and starts no match.
    heartLimitReminderShown = true;
    AskBeforeMatch({.title = "HeartLimitReached",
                    .messages = {{"HeartLimitReachedMsg"}},
                    .cancelText = "txtKorvanePass",
                    .onCancel = [] { StandardUIController::Instance()->OpenWindow("pass/PurchasePopup"); },
                    .cancelColour = TitleColours::Yellow},
                   start);
}
