#include "game/battle/match/stakes/MatchSetup.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Boosts.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/library/CassetteFinder.h"
#include "game/opponents/matchups/Matchups.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/SkillFields.h"

static MatchDescription& match = GameController::match;

/// The other side's driver and damage factor as drawn. A match may replace them, but a rematch starts from these.
static std::pair<std::string, float> drawnDriver;

void MatchSetup::SetArena(int arenaId) { match.arena = UserData::Instance()->GetArenaInfo(arenaId); }

static void SetStakes() {
    constexpr int tutorialTrophyWin = 30;
    if (match.type == MatchType::Tutorial) match.arena = {};
    else if (match.type == MatchType::Tutorial2)
        match.arena = {.trophyWin = tutorialTrophyWin, .trophyLose = -2, .betAmount = 50};
    else if (match.arena.name.empty()) MatchSetup::SetArena(UserData::Instance()->GetHighestPlayableArenaId());
}

void MatchSetup::CreateOpponent(MatchType type, EventID eventId, bool isSearching) {
    CassetteFinder::Cancel();
    GameController::MatchupsLocked = false;
    GameController::SetMatchType(type, eventId);
    Matchmaking::TotalMatchSearchTime = -1;
    match.eventWins =
        GameController::IsSpecialEventGame() ? std::max(UserData::Instance()->SpecialEventWins(eventId), 0) : 0;
    match.isHost = true;
    match.isCustom = false;
    match.player = {.deck = std::move(match.player.deck)}; // the last match may have had other values
    match.pinchRecordingMode = CassetteFinder::wantedDifficulty == CassetteDifficulty::Pinch;
    SetStakes();
    if (!GameController::IsSpecialEventGame()) SetUserRoster(); // an event's run has its own deck
    match.opponent.recording.reset();                           // a rematch doesn't repeat the recorded moves
    if (type == MatchType::Rematch) {
        std::tie(match.opponent.driver, match.opponent.damageFactor) = drawnDriver;
        return;
    }
    match.opponent = Matchups::DrawBot(type, eventId);
    if (scriptOpponent && scriptOpponent()) return;

    if (!NbGameManager::settings.enableReplayAsAI || GameController::IsTutorialGame()) return;
    DescribePlayer();
    if (isSearching || GameController::IsMultiplayerGame()) CassetteFinder::Prepare();
    else CassetteFinder::SetCassetteFromCloud();
}

void MatchSetup::PlayWithoutStake() {
    match.arena = {};
    match.isCustom = true;
}

void MatchSetup::SetUserRoster() {
    std::vector<MatchCard> deck;
    for (const PlayerInfoStatic* card : Inventory::Instance()->SelectedCards())
        if (card != nullptr) deck.push_back({.id = card->id, .level = card->Level()});
    GameController::SetDeck(true, std::move(deck));
}

void MatchSetup::SetEventOverrides(float critMultiplier, int startingHammers) {
    eventCriticalDamage = critMultiplier;
    eventStartingResources = startingHammers;
}

static int ChosenSkill(int cardId) {
    for (const int id : UserData::Instance()->userDataInfo.skills.selectedPerksNew)
        if (const auto* perk = TDCore::LevelPerk_DB::GetByStaticPerkId(id); perk && perk->towerStaticId == cardId)
            return id;
    return -1;
}

void MatchSetup::DescribePlayer() {
    MatchSide& side = match.player;
    const UserData& player = *UserData::Instance();
    for (MatchCard& card : side.deck) card.skill = ChosenSkill(card.id);
    side.critMultiplier = player.CurrentCriticalMultiplier();
    if (GameController::IsSpecialEventGame()) side.critMultiplier = match.opponent.critMultiplier = eventCriticalDamage;
    side.name = Nicknames::isNameLost ? Nicknames::GenerateGuestName() : player.Nickname();
    side.trophies = player.TotalTrophies();
    side.arena = player.Arena();
    side.expLevel = player.CurrentExperienceLevel();
    side.avatar = player.CurrentAvatar();
    side.isVip = player.IsBattlePassUnlocked();
}

/// Applies the critical multiplier that a tester has set, in percent. Matches with other players ignore it.
static void OverrideCrit(MatchSide& side, int percent) {
    if (percent < 1 || GameController::IsMultiplayerGame()) return;
    side.critMultiplier = static_cast<float>(percent) * 0.01f;
    MatchSetup::wasOverridden = true;
}

/// Returns how many seconds a bot pretends to be loading. Usually 0.
static float DrawStartDelay() {
    const int lastPlace = OpponentProfile::lastPlaceTrophies;
    if (NbRandom::NextFloat() <= 0.75f || (lastPlace > 0 && match.opponent.trophies > lastPlace)) return 0;
    return NbRandom::Range(2.0f, NbRandom::NextFloat() > 0.95f ? 6.0f : 4.0f);
}

bool MatchSetup::IsBoosted(MatchType type) {
    return Boosts::GetGameModeBoosted(GameController::MatchIsCoop(type) ? Boosts::BoostMode::Coop
                                                                        : Boosts::BoostMode::PVP);
}

void MatchSetup::Complete() {
    CassetteFinder::Cancel();
    DescribePlayer();
    match.opponent.critMultiplier = std::max(match.opponent.critMultiplier, 1.0f);
    wasOverridden = false;
    OverrideCrit(match.player, UserData::Instance()->playerAtkOverride);
    if (!match.opponent.recording)
        OverrideCrit(match.opponent, UserData::Instance()->AIAtkOverride); // a replay keeps the recorded multiplier

    const bool isEvent = GameController::IsSpecialEventGame();
    if (isEvent) match.player.critMultiplier = match.opponent.critMultiplier = eventCriticalDamage;
    match.startingHammers = isEvent ? eventStartingResources : MatchDescription::defaultStartingHammers;
    match.isBoosted = IsBoosted(match.type);
    match.seed = static_cast<std::uint32_t>(NbRandom::NextInt());

    drawnDriver = {match.opponent.driver, match.opponent.damageFactor};
    if (GameController::IsMultiplayerGame()) {
        match.opponent.driver.clear();
        match.opponent.damageFactor = 1;
    } else {
        match.isHost = true;
        match.isCustom = false;
        match.startDelay = DrawStartDelay();
        AiManager::ChooseDriver(match.opponent);
    }
    onCompleted();
}
