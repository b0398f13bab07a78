/*
 * Builds the public identity of a bot from its finished deck and the player's own progress.
 * SetProfile works in a fixed order: the name decides the season's pass, the trophies decide the
 * arena, and name, pass and trophies together decide the avatar. Trophies and avatar are also
 * stored by name in the singleton, so a repeated name overwrites its older entry.
 */
#include "game/opponents/matchups/OpponentProfile.h"

#include "engine/core/Text.h"
#include "game/battle/match/MatchDescription.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/LocText.h"
#include "game/core/utilities/NbRandom.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

namespace {

constexpr int maxNameDraws = 10, highestLevel = 13;

const PlayerInfoStatic& CardOf(const MatchCard& card) { return *Inventory::Instance()->playerInfoStatic.at(card.id); }

/// Draws a name. The name decides whether the bot has the season's pass. Draws up to ten names to find one that isn't
/// the player's and, if the bot's cards need the pass, comes with it.
void SetNameAndVIP(MatchSide& bot) {
    const bool needsVip =
        std::ranges::any_of(bot.deck, [](const MatchCard& card) { return CardOf(card).VIPExclusive(); });
    // If no draw fits, the last name stays, together with its own `isVip`. If 15% of the names
    // come with the pass, ten draws find one about 80% of the time.
    for (int draw = 0; draw < maxNameDraws; ++draw) {
        bot.name = NbRandom::Range(0, 3) != 0 ? NameGenerator::GenerateName(NameGenerator::MaxBotNameLen, true)
                                              : NameGenerator::Nickname();
        bot.isVip = NameGenerator::AiNameIsVip(bot.name, OpponentProfile::vipChance);
        const bool isPlayers = engine::text::EqualsIgnoreCase(bot.name, UserData::Instance()->Nickname());
        if (!isPlayers && (bot.isVip || !needsVip)) return;
    }
}

/// Returns the average level of the cards, as it is shown.
int CalculateAvgExpLevel(const MatchSide& side) {
    int sum = 0;
    for (const MatchCard& card : side.deck) sum += CardOf(card).DisplayLevel() - CardOf(card).Level() + card.level;
    // Rounds down. The divisor is at least 1, so an empty deck gives 0 instead of a division by
    // zero.
    return sum / std::max(static_cast<int>(side.deck.size()), 1);
}

// `width` is the whole span, not the distance to each side: for a random number from 0 to 1,
// Near(3000, 100) lies between 2950 and 3050.
int Near(int centre, int width) { return centre + static_cast<int>((NbRandom::NextFloat() - 0.5f) * width); }

} // namespace

void OpponentProfile::SetProfile(MatchSide& bot, Origin origin) {
    SetNameAndVIP(bot);
    countryIcon = countries[NbRandom::Range(0, static_cast<int>(countries.size()))];
    // Trophies that are set in `origin` bypass CalculateTrophies, and with it the limit of
    // `maxTrophy`.
    historicalUsernameTrophies[bot.name] = bot.trophies =
        origin.trophies ? *origin.trophies : CalculateTrophies(origin, UserData::Instance()->TotalTrophies());
    bot.arena = ArenaCatalog::Current().GetCurrentArenaLevel(bot.trophies);
    bot.expLevel = CalculateExpLevel(bot);
    historicalUsernameAvatars[bot.name] = bot.avatar = GetRandomOpponentAvatar(bot);
}

void OpponentProfile::SetTutorialProfile(MatchSide& bot) {
    bot.name = LocText("txtGuideAsOpponent").Get();
    countryIcon = "KV";
    bot.avatar = 1;
    bot.arena = 0;
}

// The first case that fits decides. For a recording above 5000 and a player with 6000, the width
// is 2 * 240, which gives 5760 to 6240.
int OpponentProfile::CalculateTrophies(Origin origin, int playerTrophies) {
    int trophies;
    if (origin.specialEvent) trophies = NbRandom::Range(0, 4000);
    else if (origin.cassetteTrophies > 5000 && playerTrophies > 4000)
        trophies = Near(playerTrophies, 2 * std::max(50, playerTrophies / 25));
    else if (origin.cassetteTrophies > 5000) trophies = NbRandom::Range(3000, 5000);
    else if (origin.cassetteTrophies >= 1) trophies = Near(origin.cassetteTrophies, 100);
    else trophies = std::abs(playerTrophies - static_cast<int>(std::floor(NbRandom::Range(-15.0f, 15.0f))));

    // A `maxTrophy` of 0 means no limit. With a limit of 5200, a result of 5300 becomes 4951 to
    // 5200, so that limited bots don't all show the same number.
    if (origin.maxTrophy != 0 && trophies > origin.maxTrophy) trophies = origin.maxTrophy - NbRandom::Range(0, 250);
    return std::max(trophies, 0);
}

int OpponentProfile::CalculateExpLevel(const MatchSide& opponent) {
    const int nearPlayer =
        std::clamp(UserData::Instance()->CurrentExperienceLevel() - NbRandom::Range(-1, 2), 1, highestLevel);
    // The deck's average is applied after the clamp, so a strong deck can lift the level above
    // `highestLevel`.
    return std::max(nearPlayer, CalculateAvgExpLevel(opponent));
}

int OpponentProfile::GetRandomOpponentAvatar(const MatchSide& bot) {
    const std::vector<AvatarCosmetic> avatars =
        CosmeticResources::GetAiUnlocked(CosmeticResources::AvatarDB(), bot.trophies, bot.isVip);
    return avatars.empty() ? 0 : avatars[NbRandom::Range(0, static_cast<int>(avatars.size()), {bot.name})].id;
}
