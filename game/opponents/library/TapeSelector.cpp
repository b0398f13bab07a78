/*
 * Narrows a shelf down to one recording in two separate steps. `PruneMetadatas` drops what the
 * player may not meet, and `SelectTape` chooses from what it is given without checking those rules
 * again, so prune first. `SelectTape` sorts once, and the later steps only erase or partition in a
 * stable way, because `Draw` takes the hardest from the front and the easiest from the back.
 */
#include "game/opponents/library/TapeSelector.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/battle/match/levels/DeckLevels.h"

#include <span>

static bool Holds(const auto& range, const auto& value) { return std::ranges::find(range, value) != range.end(); }

// The result refers to `range` without copying it, so it must not outlive it.
static auto In(const auto& range) {
    return [&range](const auto& value) { return Holds(range, value); };
}

bool TapeSelector::IsFarStrongerThanBot(const CassetteMetadata& tape) const {
    constexpr int levelsAbove = 4; // how far a recording's cards may be above the bot's lowest card
    constexpr float critAbove = 1.5f;
    if (bot.deck.empty()) return false;
    const MatchSide player{.deck = tape.Deck()};
    // If the bot's lowest level is 3, the limit is 7, and a recording with a card at level 8 is
    // skipped. For the critical multiplier, a bot with 1.2 allows up to about 1.8.
    const int highest = DeckLevels::GetMinTowerLevel(bot) + levelsAbove;
    // Levels up to `levelsAbove` are always allowed: rare cards begin above the levels of bots in the first arenas.
    return tape.critical_mul > critAbove * bot.critMultiplier ||
           std::ranges::any_of(player.deck, [&](const MatchCard& card) {
               return card.level > levelsAbove && DeckLevels::GetIndividualTowerLevel(player, card.id) > highest;
           });
}

// The first rule that applies decides, so the order matters: `ids` comes before the rules it
// overrides, and recordings that come with the game leave before the checks of strength and
// results.
const char* TapeSelector::ReasonToSkip(const CassetteMetadata& tape) const {
    using namespace engine::text;
    if (tape.path.empty()) return "having null data";
    if (!ids.empty()) {
        // A path or a uuid matches, and spaces around the commas don't matter.
        const auto names = [&](std::string_view id) { return Trim(id) == tape.path || Trim(id) == tape.uuid; };
        return std::ranges::any_of(Split(ids, ','), names) ? nullptr : "not matching specified path IDs";
    }
    if (tape.is_dev_mode) return "being a dev cassette";
    if (!nickname.empty() && EqualsIgnoreCase(tape.player_name, nickname)) return "same player name";
    if (std::ranges::any_of(tape.CardIds, In(disabledCards))) return "disabled cards";
    if (allowedCards && !std::ranges::all_of(tape.CardIds, In(*allowedCards)))
        return "not matching cards in Mirror event";
    // An empty `requiredCards` lets every recording pass, as does an empty `disabledCards` above.
    // `allowedCards` differs: an empty list that is set rejects any recording with cards.
    if (!std::ranges::all_of(requiredCards, In(tape.CardIds)))
        return "not having required locked towers in Feature event";
    if (version && tape.version != *version) return "its version being different than ours";
    if (tape.isSeed) return nullptr;
    // Anybody can upload anything. Cheating that the cards don't reveal shows in the results.
    constexpr int playsToJudge = 10, minWinPercentage = 15;
    if (IsFarStrongerThanBot(tape)) return "being far stronger than such a match allows";
    // A recording needs 10 plays before its results count. With 14 percent wins for the player it
    // is skipped after 10 plays, but kept after 9.
    if (tape.Plays() >= playsToJudge && tape.PlayerWinPercentage() < minWinPercentage) return "hardly being beaten";
    return nullptr;
}

TapeSelector::Tapes TapeSelector::PruneMetadatas(Tapes tapes) const {
    std::erase_if(tapes, [&](const CassetteMetadata& tape) {
        const char* reason = ReasonToSkip(tape);
        if (reason != nullptr) engine::Log::Info("Skipped {} due to {}", tape.path, reason);
        return reason != nullptr;
    });
    return tapes;
}

TapeSelector::Tapes TapeSelector::SortTapes(Tapes tapes, bool useWavesForDifficulty) {
    // More waves mean a harder opponent, so they sort downwards, while the player's win ratio
    // sorts upwards. Equal recordings keep their order.
    if (useWavesForDifficulty) std::ranges::stable_sort(tapes, std::greater(), &CassetteMetadata::wave_reached);
    else std::ranges::stable_sort(tapes, {}, &CassetteMetadata::PlayerWinRatio100);
    return tapes;
}

/// Returns whether to use only recordings that come with the game. A stranger with many accounts could own most of a
/// shelf, and make their recordings seem easy.
bool TapeSelector::MeetsOnlyShipped(const Tapes& tapes, engine::Random& chance) const {
    constexpr int playersAreOneIn = 3;
    // Needs at least one shipped recording, or else erasing the others would leave nothing.
    // `Range` excludes its upper end, so it gives 0, 1 or 2, and players' recordings stay in one
    // of three cases. An easy match never includes them.
    return !onlyFaceUserCassettes && std::ranges::any_of(tapes, &CassetteMetadata::isSeed) &&
           (difficulty == CassetteDifficulty::Easy || chance.Range(0, playersAreOneIn) > 0);
}

TapeSelector::Selection TapeSelector::SelectTape(Tapes tapes, engine::Random& chance) const {
    Tapes all = SortTapes(std::move(tapes), useWavesForDifficulty);
    // The last opponent is removed even if no other is left. Then the selection has no recording.
    std::erase_if(all, [&](const CassetteMetadata& tape) { return tape.path == previousMatchupRecordingID; });
    if (MeetsOnlyShipped(all, chance)) std::erase_if(all, std::not_fn(&CassetteMetadata::isSeed));
    Tapes unmet = all;
    std::erase_if(unmet, [&](const CassetteMetadata& tape) { return Holds(recordingIdHistory, tape.path); });
    // Starts over when fewer than a tenth are unmet: of 50 recordings, 4 unmet ones give 40 < 50,
    // but 5 don't. An empty list gives 0 < 0, so it doesn't reset the history.
    const bool startsOver = unmet.size() * 10 < all.size();
    return {Draw(std::move(startsOver ? all : unmet), chance), startsOver};
}

std::optional<CassetteMetadata> TapeSelector::Draw(Tapes sorted, engine::Random& chance) const {
    constexpr int playsToKnowIt = 5;
    const auto anyOf = [&](std::span<const CassetteMetadata> tapes) -> std::optional<CassetteMetadata> {
        if (tapes.empty()) return std::nullopt;
        return tapes[chance.Range(0, static_cast<int>(tapes.size()))];
    };
    // Takes the hardest recording with fewer than 5 plays, whatever the difficulty. If all have
    // enough plays, the usual choice follows.
    if (onlyFaceUserCassettes)
        for (const CassetteMetadata& tape : sorted)
            if (tape.Plays() < playsToKnowIt) return tape;

    // Moves the pinch recordings behind the others, and keeps both groups sorted. The plain ones
    // never include them, so if only pinch recordings remain and none are wanted, nothing is
    // drawn.
    const auto pinch = std::ranges::stable_partition(sorted, [](const CassetteMetadata& tape) { return !tape.pinch; });
    if (difficulty == CassetteDifficulty::Pinch && usePinchTapes && !pinch.empty()) return anyOf(pinch);

    const std::span<const CassetteMetadata> plain(sorted.begin(), pinch.begin());
    const std::size_t top = std::max(topEasyOrHardTapes, 1);
    if (!streakModifiesCassetteSelection || difficulty == CassetteDifficulty::Normal || plain.size() < top)
        return anyOf(plain);
    // With 20 plain recordings and `top` 5, an easy match draws from the last 5 and a hard one
    // from the first 5. `Pinch` without a usable pinch recording also ends here and gets one of
    // the hardest.
    return anyOf(difficulty == CassetteDifficulty::Easy ? plain.last(top) : plain.first(top));
}
