/*
 * Gives testers switches and commands for recordings, bots, the Elo division and the level
 * screens. Two tables at the end connect a group and a name to a variable or function, and the
 * small functions above them do the work that needs more than one call. Several of these use
 * singletons or a bot without checking that they exist, so their rows carry a `needs` condition
 * that must stay with them.
 */
#include "game/cards/screens/CriticalDamageInfo.h"
#include "game/core/testers/Option.h"
#include "game/multiplayer/emotes/EmoteAI.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/opponents/matchups/Matchups.h"
#include "game/opponents/rating/EloBracketController.h"
#include "game/opponents/rating/screens/EloWarningPopup.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

using DynamicDifficulty::EloBracketController;

// `ShelfTakesOwnRecording` dereferences the player's record without a check and relies on this
// condition.
bool IsMenuOpen() { return StandardUIController::Available() && UserData::Available(); }

bool ShelfTakesOwnRecording() {
    const UserData& player = *UserData::Instance();
    // Describes a match of type `New` with the player's current trophies and arena, because the
    // shelf is chosen from such a description.
    const MatchDescription duel{.type = MatchType::New,
                                .player = {.trophies = player.TotalTrophies(), .arena = player.Arena()}};
    return CassetteFirebase::Instance()->PassesUserCassettesOnlyRecordConditions(CassetteShelf::Of(duel),
                                                                                 player.Nickname());
}

/// Creates the controller, because no scene of the game has one.
EloBracketController& DivisionTracker() {
    // Later calls find the controller that the first one made, so there is no second. The
    // component must be available as soon as it is added, because the next line dereferences it.
    if (!EloBracketController::Available())
        engine::SceneObject::Create("Divisions")->AddComponent<EloBracketController>();
    return *EloBracketController::Instance();
}

std::string DivisionName() {
    // Only looks for the controller and doesn't create it, so that showing this value doesn't
    // start the tracking. The result is "none" without a controller as well as without a current
    // division.
    const auto division =
        EloBracketController::Available() ? EloBracketController::Instance()->CurrentBracket() : nullptr;
    return division != nullptr ? division->name : "none";
}

void WarnOfEloLoss() {
    DivisionTracker();
    DynamicDifficulty::EloWarningPopup::Open({});
}

// The "BotEmote" option sets this, and "SendBotEmote" sends it.
int emoteOfBot = 0;
// Searches the scene on each call, so the result is never a stale pointer from an earlier match.
// It is null without a bot, which the `needs` conditions of both emote actions rule out.
EmoteAI* EmotingBot() { return engine::SceneManager::FindFirst<EmoteAI>(); }
void SendBotEmote() { EmotingBot()->QueueEmote(emoteOfBot); }
void SendAnyBotEmote() { EmotingBot()->QueueEmote(EmotingBot()->AIEmotes); }

const testers::Option opponentOptions[] = {
    {"Recordings", "ShelfTakesOwnRecording", &ShelfTakesOwnRecording, {.needs = &IsMenuOpen}},
    {"Bots", "DealFromBrackets", &Matchups::dealsFromBrackets},
    {"Bots", "UseJsonToSetTrophies", &Matchups::useJsonToSetTrophies},
    {"Bots", "EloDivision", &DivisionName},
    {"Bots", "BotEmote", &emoteOfBot},
};

const testers::Action opponentActions[] = {
    {"Bots", "SendBotEmote", &SendBotEmote, {.needs = [] { return EmotingBot() != nullptr; }}},
    {"Bots", "SendAnyBotEmote", &SendAnyBotEmote, {.needs = [] { return EmotingBot() != nullptr; }}},
    {"Bots", "TrackEloDivision", [] { DivisionTracker(); }, {.needs = &IsMenuOpen}},
    {"Bots", "ShowEloWarning", &WarnOfEloLoss, {.needs = &IsMenuOpen, .closes = true}},
    {"Levels",
     "ShowDamageLevelInfo",
     &CriticalDamageInfo::ShowDamageLevelInfoWindow,
     {.needs = &IsMenuOpen, .closes = true}},
    {"Levels",
     "ShowExperienceLevelInfo",
     &CriticalDamageInfo::ShowExperienceLevelInfoWindow,
     {.needs = &IsMenuOpen, .closes = true}},
    {"Levels",
     "ShowLoadoutBreakdown",
     &CriticalDamageInfo::EnableLoadoutBreakdown,
     {.needs = &IsMenuOpen, .closes = true}},
    {"Levels",
     "HideLoadoutBreakdown",
     &CriticalDamageInfo::DisableLoadoutBreakdown,
     {.needs = &IsMenuOpen, .closes = true}},
};

} // namespace
