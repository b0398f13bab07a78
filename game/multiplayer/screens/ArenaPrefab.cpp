/*
 * Fills the card of an arena and starts matches from it. The card keeps its own copy of the arena
 * and is redrawn when that is set, when it is enabled, and when the trophies or the freemium
 * currency change. A press checks the deck and the fee, then StartGameWithArenaInfo stores the
 * arena for the match, closes the arena screen and chooses the way to an opponent. The fee is only
 * compared here, not deducted.
 */
#include "game/multiplayer/screens/ArenaPrefab.h"
#include "game/battle/match/GameController.h"
#include "game/core/texts/AmountText.h"

#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/time/NetworkInfo.h"
#include "game/core/utilities/PublishedColor.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/screens/Arena.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/ArenaReports.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/arenas/screens/ArenaConditionsContainer.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

#include <fmt/core.h>

static const engine::Registered<ArenaPrefab> registeredArenaPrefab;

void ArenaPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("nameText", nameText)("numberText", numberText)("trophyWinText", trophyWinText)("trophyLoseText", trophyLoseText);
    f("entryFeeText", entryFeeText)("trophyMinText", trophyMinText)("trophyProgressText", trophyProgressText);
    f("leftToUnlockText", leftToUnlockText)("lockedMarker", lockedMarker)("openContent", openContent);
    f("progressBar", progressBar)("picture", picture)("rankIcon", rankIcon)("arenaContainer", arenaContainer);
    f("displayNameText", displayNameText);
    f("mainColorComponents", mainColorComponents)("accentColorComponents", accentColorComponents);
    f.Method("StartGame", this, &ArenaPrefab::StartGame);
}

void ArenaPrefab::OnEnable() {
    const auto refresh = [this](auto&&...) { UpdateInfo(); };
    UserData::OnTrophyChange.Subscribe(this, refresh);
    UserData::OnFreemiumChange.Subscribe(this, refresh);
    // Changes that happened while the card was disabled didn't reach it, so it is redrawn now. If
    // no arena has been set yet, this does nothing, and SetArenaPrefabInfo draws the card later.
    UpdateInfo();
}

void ArenaPrefab::OnDisable() {
    UserData::OnTrophyChange.Unsubscribe(this);
    UserData::OnFreemiumChange.Unsubscribe(this);
}

void ArenaPrefab::SetArenaPrefabInfo(const ArenaInfo& arena) {
    arenaInfo = arena;
    UpdateInfo();
}

void ArenaPrefab::UpdateInfo() {
    if (!arenaInfo) return;
    const ArenaInfo& arena = *arenaInfo;
    const UserData& player = *UserData::Instance();
    const bool isOpen = player.Arena() >= arena.id;
    const auto& arenas = ArenaCatalog::Current().arena;
    // With 11 entries the ids run from 0 to 10, and id 9 is the highest arena because 9 + 2 >= 11.
    // The test also keeps arenas[arena.id + 1] below from reading past the end. It relies on ids
    // being positions in the catalog.
    const bool isHighest = arena.id + 2 >= std::ssize(arenas); // the last entry only marks the end of the highest arena
    // Trophies between the start of this arena and the next. From 400 to 600 the band is 200, so a
    // player with 450 has done 50, and the bar stands at 0.25. The minimum of 1 prevents a
    // division by zero if two arenas start at the same count. The highest arena counts as 1 of 1,
    // which gives a full bar.
    const int band = isHighest ? 1 : std::max(arenas[arena.id + 1].trophyMin - arena.trophyMin, 1);
    // The clamp gives 0 to players who haven't reached the arena, and a full band to those who are
    // already beyond it.
    const int done = isHighest ? band : std::clamp(player.TotalTrophies() - arena.trophyMin, 0, band);

    const auto write = [](const engine::Ref<engine::Label>& label, std::string text) {
        if (label) label->SetText(std::move(text));
    };
    write(nameText, arena.Name());
    write(numberText, LocText("txtArenaNumber", {std::to_string(arena.id + 1)}).Get());
    // The format adds the plus sign, so 30 is shown as +30. The trophies for a defeat are written
    // just as they are stored.
    write(trophyWinText, fmt::format("{:+}", arena.trophyWin));
    write(trophyLoseText, std::to_string(arena.trophyLose));
    write(trophyMinText, GroupedText(arena.trophyMin) + "+");
    write(trophyProgressText, isHighest ? LocText("txtMax").Get() : GroupedText(done) + "/" + GroupedText(band));
    write(displayNameText, arena.displayName);
    write(leftToUnlockText, LocText("txtWinMore", {GroupedText(arena.trophyMin - player.TotalTrophies())}).Get());
    if (entryFeeText) {
        // The text receives the fee and twice the fee, so 50 and 100 for a bet of 50. An arena
        // without a bet shows no text.
        const LocText fee("txtEntryFee", {GroupedText(arena.betAmount), GroupedText(2 * arena.betAmount)});
        entryFeeText->SetText(arena.betAmount > 0 ? fee.Get() : "");
        // Uses the same limit as StartGame: a player who has exactly the fee can pay it and sees
        // the normal colour.
        entryFeeText->color =
            engine::Look::ColorNamed(player.FreemiumCurrency() < arena.betAmount ? "dangerLight" : "text");
    }

    if (lockedMarker) lockedMarker->SetActive(!isOpen);
    if (openContent) openContent->SetActive(isOpen);
    if (progressBar) progressBar->SetValue(static_cast<float>(done) / static_cast<float>(band));
    if (arenaContainer && isOpen) arenaContainer->InitContainer(arena);
    if (rankIcon) rankIcon->SetPicture(ArenaCatalog::GetArenaIcon(arena.id));
    if (picture) {
        picture->SetPicture(ArenaCatalog::Current().GetArenaPicture(arena.id));
        picture->color =
            isOpen ? engine::Color() : engine::Color{0.8f, 0.78f, 0.92f, 1}; // darker, but still attractive
    }
    for (const auto& graphic : mainColorComponents) TakePublishedColor(graphic->color, arena.arenaColorMain);
    for (const auto& graphic : accentColorComponents) TakePublishedColor(graphic->color, arena.arenaColorAccent);
}

void ArenaPrefab::StartGame() {
    // CheckDeck has already shown a toast if it refuses, so nothing more is reported here.
    if (!arenaInfo || !Arena::CheckDeck()) return;
    if (UserData::Instance()->FreemiumCurrency() >= arenaInfo->betAmount)
        return StartGameWithArenaInfo(*arenaInfo, MatchType::Multiplayer);
    StandardUIController::Instance()->ShowPinchPopup(false);
    Report::EntryFeeUnaffordable(arenaInfo->id);
}

// The arena is taken by value because it may belong to a card on the arena screen, which
// HideArenaScreen destroys.
void ArenaPrefab::StartGameWithArenaInfo(ArenaInfo arena, MatchType type) {
    GameController::match.arena = arena;
    if (Arena::Available()) Arena::Instance()->HideArenaScreen();
    MenuTutorialController::Raise(TriggerTiming::StartMatchmaking, {{std::string(engine::NameOf(type))}});
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::GameStarted);
    // This case has to come before the general one for a missing connection, which would return
    // with a toast and leave the lesson where it is.
    if (!NetworkInfo::InternetReachable() && MenuTutorialController::TutorialRunning())
        // The lesson would wait for a match that can't begin.
        return MenuTutorialController::Instance()->SkipCurrentStep();
    if (!NetworkInfo::InternetReachable()) return ToasterManager::Toast("txtNoInternet");
    // Queued recordings take precedence over a search for a real player. The type becomes New or
    // Coop, the same types the search window falls back to when nobody is found.
    if (GameController::IsMultiplayerMatchtype(type) && !NextMatchOverrides::Instance().recordingQueue.empty())
        return MatchStart::StartMatchmaking(GameController::MatchIsCoop(type) ? MatchType::Coop : MatchType::New);
    MatchStart::StartFindingOpponent(type); // uses a bot if no other player is found
    // If the catalog has multiplayer switched off, the search is still shown, but no random match
    // is requested.
    if (ArenaCatalog::Current().multiplayer)
        Matchmaking::RequestRandomMatch(type, ArenaCatalog::Current().GetMatchMakingRange(arena.id));
}
