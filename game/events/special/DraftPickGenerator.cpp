/*
 * Turns catalog data into drafts and bots for special events. For a draft, one playable profile is
 * chosen and its pairs are shuffled into a queue, and AsDrafted gives cards their level by rarity.
 * For an opponent, the most specific list of loadouts that can be read is reduced in steps:
 * invalid ones go first, then those further from the run's wins, then the less suitable ones, and
 * chance decides among the rest. Each reduction by rank leaves at least one candidate, so only an
 * empty list of valid loadouts yields no opponent.
 */
#include "game/events/special/DraftPickGenerator.h"

#include "engine/core/Fields.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/events/special/EventRoster.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"

// Only for ids that have been checked, such as by IsPlayable or IsDeck, because an unknown id has
// no card to refer to.
static const PlayerInfoStatic& CardOfId(int id) { return *Inventory::Instance()->playerInfoStatic.at(id); }

// ---------------------------------------------------------------- the drafting data

void DraftsData::DraftPair::Describe(engine::Fields& f) { f("towerID1", towerID1)("towerID2", towerID2); }
void DraftsData::DraftProfile::Describe(engine::Fields& f) { f("draftId", draftId)("draftPairs", draftPairs); }

void DraftsData::Describe(engine::Fields& f) {
    f("drafts", drafts)("commonLevel", commonLevel)("rareLevel", rareLevel)("epicLevel", epicLevel);
    f("legendaryLevel", legendaryLevel);
}

// Each side of the pairs must be a full deck of different known cards, and no card may be on both
// sides. Two valid sides with a card in common would still offer that card twice.
bool DraftsData::DraftProfile::IsPlayable() const {
    std::vector<int> left, right;
    for (const DraftPair& pair : draftPairs) {
        left.push_back(pair.towerID1);
        right.push_back(pair.towerID2);
    }
    return EventRoster::IsDeck(left) && EventRoster::IsDeck(right) &&
           std::ranges::find_first_of(left, right) == left.end();
}

void DraftsData::Audit(CatalogCheck& check) const {
    constexpr int minFighters = 2;
    for (const DraftProfile& profile : drafts) {
        // The check below looks up each card, which is only possible if all ids are known, so a
        // bad profile is skipped after its report.
        if (!check.That(profile.IsPlayable(), "draft {} isn't ten different known cards", profile.draftId)) continue;
        const auto bothFight = [&](const DraftPair& pair) {
            return CardOfId(pair.towerID1).Fights() && CardOfId(pair.towerID2).Fights();
        };
        // Only a pair in which both cards fight is sure to give a fighter, whichever card is
        // picked. Two such pairs guarantee two fighters in every possible deck.
        check.That(std::ranges::count_if(profile.draftPairs, bothFight) >= minFighters,
                   "draft {} can end in a deck that doesn't fight", profile.draftId);
    }
}

static Catalog<DraftsData> draftsCatalog("specialevent/DraftingEventPairs", &AssetManager::LoadDraftEventPairs);

const DraftsData& DraftsData::Current() { return draftsCatalog.Get(); }

// ---------------------------------------------------------------- a draft

bool DraftPickGenerator::CanDraft() {
    return std::ranges::any_of(DraftsData::Current().drafts, &DraftsData::DraftProfile::IsPlayable);
}

// Filters the profiles again, so a bad one in the catalog is never dealt. The caller must expect
// an empty queue.
std::vector<DraftPickGenerator::Pair> DraftPickGenerator::GenerateDraftQueue(engine::Random& chance) {
    std::vector<const DraftsData::DraftProfile*> profiles;
    for (const auto& profile : DraftsData::Current().drafts)
        if (profile.IsPlayable()) profiles.push_back(&profile);
    if (profiles.empty()) return {};

    std::vector<Pair> queue;
    for (const auto& pair : profiles[chance.Range(0, static_cast<int>(profiles.size()))]->draftPairs) {
        // The upper end of Range is exclusive, so the added 1 allows a place at the very end. With
        // two pairs in the queue, the third can go to 0, 1 or 2, which makes all orders equally
        // likely.
        const int place = chance.Range(0, static_cast<int>(queue.size()) + 1);
        queue.insert(queue.begin() + place, Pair{&CardOfId(pair.towerID1), &CardOfId(pair.towerID2)});
    }
    return queue;
}

RosterCard DraftPickGenerator::AsDrafted(const PlayerInfoStatic& card) {
    const DraftsData& data = DraftsData::Current();
    // A rarity other than these four gets level 1. The clamp then keeps the level within what the
    // card has.
    const int level = card.rarity == "Common"      ? data.commonLevel
                      : card.rarity == "Rare"      ? data.rareLevel
                      : card.rarity == "Epic"      ? data.epicLevel
                      : card.rarity == "Legendary" ? data.legendaryLevel
                                                   : 1;
    return {card.id, std::clamp(level, 0, card.TopLevel())};
}

// ---------------------------------------------------------------- opponents

std::vector<TrophyMatchmakingLoadout> DraftPickGenerator::GetEventLoadouts(EventID type, int slot) {
    const int number = static_cast<int>(type);
    // Goes from the most specific list to the most general. Type 4 with slot 7 tries (4, 7), then
    // (4, -1), then (-1, -1). A list that is absent or can't be parsed is passed over, but one
    // that can be parsed ends the search even if it is empty.
    for (const auto& [ofType, ofSlot] : {std::pair(number, slot), std::pair(number, -1), std::pair(-1, -1)}) try {
            if (const auto text = AssetManager::LoadSpecialEventLoadout(ofType, ofSlot))
                return engine::FromJson<TrophyMatchmakingLoadoutCatalog>(*text).trophyLoadout;
        } catch (...) {
            engine::Log::CurrentException("The opponents of an event");
        }
    NbNetworkUtils::YeetMessageToAlertsChannel(fmt::format("Assetbundle for event {} not found - AssetBundlesReady? {}",
                                                           number, AssetManager::AssetBundlesReady()));
    engine::Log::Info("No AI profiles for Draft-pick : {}", number);
    return {};
}

namespace {

// Compares slot by slot, so the same cards in another order don't match. Levels are ignored.
bool CheckMirrorMatchProfile(const TrophyMatchmakingLoadout& loadout, const UserSpecialEventsData& run) {
    return std::ranges::equal(loadout.cardID, run.playerRosterAndLevel, {}, {}, &RosterCard::card);
}

/// Keeps only the entries with the lowest rank.
void KeepBest(std::vector<TrophyMatchmakingLoadout>& loadouts, auto rank) {
    // The list must not be empty here, because the minimum of an empty range is undefined.
    const auto best = std::ranges::min(loadouts | std::views::transform(rank));
    std::erase_if(loadouts, [&](const TrophyMatchmakingLoadout& each) { return rank(each) != best; });
}

} // namespace

std::optional<DraftPickGenerator::Opponent> DraftPickGenerator::DrawOpponent(const UserSpecialEventsData& run,
                                                                             engine::Random& chance) {
    const auto type = static_cast<EventID>(run.eventID);
    std::vector<TrophyMatchmakingLoadout> candidates = GetEventLoadouts(type, run.uniqueEventID);
    // The slots below index both lists without checks, so a loadout needs a full deck of known
    // cards and a goal for each of them.
    std::erase_if(candidates, [](const TrophyMatchmakingLoadout& each) {
        return !EventRoster::IsDeck(each.cardID) || each.aiGoal.size() < each.cardID.size();
    });
    if (candidates.empty()) return std::nullopt;

    // If no bracket contains the number of wins, the nearest one is used.
    KeepBest(candidates, [&](const TrophyMatchmakingLoadout& each) {
        // The rank is the distance to the bracket. For a bracket from 3 to 5, 4 wins give 0, while
        // 1 win and 7 wins both give 2. The wider type keeps the subtractions from overflowing.
        const std::int64_t wins = run.totalWin;
        return std::max<std::int64_t>({each.trophyBracketMin - wins, wins - each.trophyBracketMax, 0});
    });
    // False ranks below true, so this prefers a matching deck or an opponent not met yet. If all
    // candidates rank the same, all stay, so opponents can repeat once every one has been met.
    KeepBest(candidates, [&](const TrophyMatchmakingLoadout& each) {
        return type == EventID::Mirror ? !CheckMirrorMatchProfile(each, run)
                                       : std::ranges::count(run.aiOpponentProfileID, each.Id) > 0;
    });
    const TrophyMatchmakingLoadout& loadout = candidates[chance.Range(0, static_cast<int>(candidates.size()))];

    Opponent opponent{{.damageFactor = loadout.statSuppressor, .driver = "GoapManager"}, loadout.Id};
    for (int slot = 0; slot < MatchSide::deckSize; ++slot) {
        const PlayerInfoStatic& card = CardOfId(loadout.cardID[slot]);
        const auto [min, max] = loadout.LevelsOf(card.rarity);
        // Limits both ends to the card's levels and raises the upper end if it is below the lower
        // one, so the range is never empty. Levels 3 to 9 for a card with top level 7 draw from 3
        // to 7.
        const int lowest = std::clamp(min, 0, card.TopLevel()), highest = std::clamp(max, lowest, card.TopLevel());
        opponent.side.deck.push_back(
            {.id = card.id, .level = chance.Range(lowest, highest + 1), .aiLogic = loadout.aiGoal[slot]});
    }
    return opponent;
}
