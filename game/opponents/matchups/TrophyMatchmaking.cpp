/*
 * Reads the tables that tie numbers of trophies to the strength and the decks of bots, and
 * searches them. The Describe methods bind the fields to their keys in the JSON data. The brackets
 * are shared through one static catalog, while LoadLoadoutCatalog builds a new deck catalog for
 * each call, falling back from special decks to the usual ones. Both searches return pointers into
 * the catalog's own vector, so the catalog must outlive them and stay unchanged.
 */
#include "game/opponents/matchups/TrophyMatchmaking.h"

#include "game/battle/match/GameController.h"
#include "game/core/bundles/Catalog.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

TrophyBracket::Levels TrophyBracket::LevelsOf(std::string_view rarity) const {
    const auto found = std::ranges::find(rarities, rarity);
    // `levels` has the same order as `rarities`, so the position of the name is also the index. An
    // unknown rarity gives the range 0 to 0.
    return found != rarities.end() ? levels[found - rarities.begin()] : Levels();
}

void TrophyBracket::Describe(engine::Fields& f) {
    f("expectedArenaMin", expectedArenaMin)("expectedArenaMax", expectedArenaMax);
    f("trophyBracketMin", trophyBracketMin)("trophyBracketMax", trophyBracketMax);
    f("enemyTrophyDeviation", enemyTrophyDeviation)("statSuppressor", statSuppressor);
    // The indices must follow the order of `rarities`, because LevelsOf relies on it.
    f("commonLevelMin", levels[0].min)("commonLevelMax", levels[0].max);
    f("rareLevelMin", levels[1].min)("rareLevelMax", levels[1].max);
    f("epicLevelMin", levels[2].min)("epicLevelMax", levels[2].max);
    f("legendaryLevelMin", levels[3].min)("legendaryLevelMax", levels[3].max);
}

void TrophyMatchmakingInfo::Describe(engine::Fields& f) {
    TrophyBracket::Describe(f);
    f("id", id)("tuningVersion", tuningVersion)("cardArenaMin", cardArenaMin)("cardArenaMax", cardArenaMax);
    f("startersAllowed", startersAllowed)("startersOnly", startersOnly)("maxRarity", maxRarity);
}

void TrophyMatchmakingLoadout::Describe(engine::Fields& f) {
    TrophyBracket::Describe(f);
    f("Id", Id)("probability", probability)("recordingIDs", recordingIDs)("cardName", cardName)("cardID", cardID);
    f("aiGoal", aiGoal)("enemyDisplayTrophy", enemyDisplayTrophy)("critMultiplier", critMultiplier);
}

// ---------------------------------------------------------------- brackets

void TrophyMatchmakingCatalog::Describe(engine::Fields& f) { f("trophyMatchmaking", trophyMatchmaking); }

const TrophyMatchmakingInfo* TrophyMatchmakingCatalog::Find(int trophies) const {
    // Searching from the back lets a later bracket override an earlier one where they overlap:
    // with 0 to 500 followed by 400 to 900, 450 trophies give the second.
    for (const TrophyMatchmakingInfo& bracket : trophyMatchmaking | std::views::reverse)
        if (bracket.Holds(trophies)) return &bracket;
    return nullptr;
}

void TrophyMatchmakingCatalog::Check(CatalogCheck& check) const {
    check.That(!trophyMatchmaking.empty(), "there are no brackets");
}

static Catalog<TrophyMatchmakingCatalog> bracketCatalog("data/trophyMatchmaking",
                                                        &AssetManager::LoadTrophyMatchmakingData);

const TrophyMatchmakingCatalog& TrophyMatchmakingCatalog::Current() { return bracketCatalog.Get(); }

// ---------------------------------------------------------------- decks

void TrophyMatchmakingLoadoutCatalog::Describe(engine::Fields& f) { f("trophyLoadout", trophyLoadout); }

std::vector<const TrophyMatchmakingLoadout*> TrophyMatchmakingLoadoutCatalog::For(int trophies) const {
    // A deck must fit twice, by the arena that belongs to the trophies and by its own range of
    // trophies.
    const int arena = ArenaCatalog::Current().GetCurrentArenaLevel(trophies);
    std::vector<const TrophyMatchmakingLoadout*> found;
    for (const TrophyMatchmakingLoadout& loadout : trophyLoadout)
        if (loadout.expectedArenaMin <= arena && arena <= loadout.expectedArenaMax && loadout.Holds(trophies))
            found.push_back(&loadout);
    return found;
}

void TrophyMatchmakingLoadoutCatalog::SetGoals(std::vector<MatchCard>& deck) const {
    for (const TrophyMatchmakingLoadout& loadout : trophyLoadout) {
        // The order of the cards doesn't matter here. Both checks together make `cardID` and
        // `aiGoal` as long as the deck, which keeps the index below in range.
        if (loadout.aiGoal.size() != deck.size() ||
            !std::ranges::is_permutation(loadout.cardID, deck, {}, {}, &MatchCard::id))
            continue;
        // Goals are matched by card and not by place: with `cardID` 7, 3, 9 and `aiGoal` 2, 5, 1,
        // card 9 gets 1 wherever it is in the deck.
        for (MatchCard& card : deck)
            card.aiLogic = loadout.aiGoal[std::ranges::find(loadout.cardID, card.id) - loadout.cardID.begin()];
        return;
    }
}

std::optional<int> TrophyMatchmakingLoadoutCatalog::FirstGap() const {
    // A gap can only begin where an arena begins or a bracket has ended.
    std::set<int> suspects{0};
    for (const ArenaInfo& arena : ArenaCatalog::Current().arena) suspects.insert(arena.trophyMin);
    // A bracket without an upper end is left out, since adding 1 to the largest int would
    // overflow.
    for (const TrophyMatchmakingLoadout& loadout : trophyLoadout)
        if (loadout.trophyBracketMax < std::numeric_limits<int>::max()) suspects.insert(loadout.trophyBracketMax + 1);
    // The set is sorted, so the first hit is the lowest gap. For decks from 0 to 99 and from 150
    // up, 100 is a suspect and is returned.
    for (const int trophies : suspects)
        if (For(trophies).empty()) return trophies;
    return std::nullopt;
}

/// Returns the decks of the player's running event. If it has none of its own, returns those for events of this type.
static AssetManager::Text LoadEventDecks(EventID event) {
    const int type = static_cast<int>(event);
    // Without user data or a record of the event, `run` is null and the decks for the event's type
    // are used.
    const UserSpecialEventsData* run = UserData::Available() ? UserData::Instance()->SpecialEvent(event) : nullptr;
    AssetManager::Text text;
    if (run != nullptr) text = AssetManager::LoadSpecialEventLoadout(type, run->uniqueEventID);
    return text ? text : AssetManager::LoadSpecialEventLoadout(type);
}

TrophyMatchmakingLoadoutCatalog TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(MatchType type, EventID event) {
    AssetManager::Text text;
    if (type == MatchType::SpecialEvent) text = LoadEventDecks(event);
    else if (GameController::MatchIsCoop(type)) text = AssetManager::LoadTrophyMatchmakingLoadoutCoop();
    // An event without its own decks uses the usual ones.
    if (!text) text = AssetManager::LoadTrophyMatchmakingLoadout();

    TrophyMatchmakingLoadoutCatalog catalog;
    // If parsing throws, the assignment doesn't happen and `catalog` stays empty, so the caller
    // gets a usable object.
    try {
        if (text) catalog = engine::FromJson<TrophyMatchmakingLoadoutCatalog>(*text);
    } catch (...) {
        engine::Log::CurrentException("Loading the bots' decks");
    }
    if (type == MatchType::SpecialEvent) return catalog; // events count wins, not trophies
    // An empty catalog is reported too, as a gap at 0 trophies.
    if (const std::optional<int> gap = catalog.FirstGap())
        engine::Log::Warning("The bots of a match of type {} have no deck for {} trophies", engine::NameOf(type), *gap);
    return catalog;
}
