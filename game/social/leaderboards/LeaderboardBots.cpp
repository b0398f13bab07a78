#include "game/social/leaderboards/LeaderboardBots.h"

#include "engine/core/Text.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/persistence/record/UserData.h"

#include <ranges>

namespace {

/// Returns the decks for bots. The strongest ones that the settings allow come first.
std::vector<TrophyMatchmakingLoadout> LoadoutsForBots() {
    auto loadouts = TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(MatchType::New).trophyLoadout;
    std::ranges::stable_sort(loadouts, {}, [](const TrophyMatchmakingLoadout& loadout) {
        const bool isAllowed = loadout.trophyBracketMax <= NbGameManager::settings.leaderboardBotMaxTrophyLoadoutToUse;
        return isAllowed ? loadout.trophyBracketMax : 0;
    });
    std::ranges::reverse(loadouts);
    return loadouts;
}

int BotCardLevel(int cardId, const std::string& name, const TrophyMatchmakingLoadout& loadout) {
    const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(cardId);
    if (card == nullptr) return 0;
    const auto [min, max] = loadout.LevelsOf(card->rarity);
    const int level = max > min ? NbRandom::Range(min, max, {fmt::format("{}{}", cardId, name)}) : min;
    return card->DisplayLevelAt(level);
}

LeaderboardEntryData BotBehind(int trophies, const std::string& name, const TrophyMatchmakingLoadout& loadout) {
    const float behind = static_cast<float>(trophies) * NbGameManager::settings.leaderboardBotTrophyMultiplier;
    LeaderboardEntryData bot{.nickname = name,
                             .trophies = static_cast<int>(std::clamp(behind, 0.0f, 1e9f)),
                             .isVip = NameGenerator::AiNameIsVip(name, OpponentProfile::vipChance)};
    for (std::size_t slot = 0; slot < LeaderboardDeck::size; ++slot) {
        bot.deck.cards[slot] = loadout.cardID[slot];
        bot.deck.levels[slot] = BotCardLevel(loadout.cardID[slot], name, loadout);
    }
    return bot;
}

} // namespace

std::vector<LeaderboardEntryData> AddBotsToLeaderboard(const std::vector<LeaderboardEntryData>& players) {
    std::vector<LeaderboardEntryData> all = players;
    if (players.empty()) return all;
    const auto& names = NbGameManager::settings.leaderboardBotNames;
    const std::vector<TrophyMatchmakingLoadout> loadouts = LoadoutsForBots();
    std::size_t next = 0;
    for (const LeaderboardEntryData& player : players | std::views::reverse) {
        if (next >= std::min(names.size(), loadouts.size())) break;
        if (player.trophies > NbGameManager::settings.leaderboardBotMaxTrophyToMimic) continue;
        const auto isTaken = [&](const std::string& name) { return engine::text::EqualsIgnoreCase(name, names[next]); };
        if (loadouts[next].cardID.size() >= LeaderboardDeck::size && !isTaken(UserData::Instance()->Nickname()) &&
            std::ranges::none_of(all, isTaken, &LeaderboardEntryData::nickname))
            all.push_back(BotBehind(player.trophies, names[next], loadouts[next]));
        ++next;
    }
    std::ranges::stable_sort(all, {}, &LeaderboardEntryData::trophies);
    return all;
}
