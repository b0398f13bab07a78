/*
 * Looks up cards in a side's deck and lists the fields of a match description, by name, for
 * engine::Fields. MatchDescription hands over both sides, and each side its deck, so the three
 * Describe methods nest.
 */
#include "game/battle/match/MatchDescription.h"

#include "engine/core/Fields.h"

#include <algorithm>

void MatchCard::Describe(engine::Fields& f) { f("id", id)("level", level)("skill", skill)("aiLogic", aiLogic); }

const MatchCard* MatchSide::FindCard(int cardId) const {
    const auto found = std::ranges::find(deck, cardId, &MatchCard::id);
    return found != deck.end() ? &*found : nullptr;
}

int MatchSide::SlotOf(int cardId) const {
    const MatchCard* card = FindCard(cardId);
    // FindCard points into the deck's own storage, so the distance from its start is the slot: 2
    // for the third card.
    return card != nullptr ? static_cast<int>(card - deck.data()) : -1;
}

// The recording and shutdownReason aren't listed here, so whatever goes through Fields lacks them.
void MatchSide::Describe(engine::Fields& f) {
    f("deck", deck)("critMultiplier", critMultiplier)("damageFactor", damageFactor)("driver", driver);
    f("name", name)("trophies", trophies)("arena", arena)("expLevel", expLevel)("avatar", avatar)("isVip", isVip);
    f("isFriend", isFriend)("trophyDeviation", trophyDeviation);
}

void MatchDescription::Describe(engine::Fields& f) {
    f("type", type)("eventId", eventId)("eventWins", eventWins)("player", player)("opponent", opponent)("seed", seed);
    f("startingHammers", startingHammers)("startDelay", startDelay)("arena", arena);
    f("isHost", isHost)("isCustom", isCustom)("isBoosted", isBoosted)("pinchRecordingMode", pinchRecordingMode);
}
