#include "game/opponents/matchups/Matchups.h"

#include "game/battle/units/stats/Rounding.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/utilities/NbRandom.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/persistence/record/UserData.h"
#include "game/opponents/matchups/OpponentProfile.h"

namespace {

const std::vector<const PlayerInfoStatic*>& Cards() { return Inventory::Instance()->playerInfoStatic; }

/// A published catalog may name cards that this version doesn't have.
bool IsPlayable(const TrophyMatchmakingLoadout& loadout) {
    const std::set<int> ids(loadout.cardID.begin(), loadout.cardID.end());
    return ids.size() == MatchSide::deckSize && loadout.cardID.size() == ids.size() &&
           loadout.aiGoal.size() == ids.size() && *ids.begin() >= 0 && *ids.rbegin() < std::ssize(Cards());
}

const TrophyMatchmakingLoadout* Draw(std::vector<const TrophyMatchmakingLoadout*> candidates, engine::Random& chance) {
    std::erase_if(candidates, [](const TrophyMatchmakingLoadout* loadout) { return !IsPlayable(*loadout); });
    float total = 0, sum = 0;
    for (const TrophyMatchmakingLoadout* loadout : candidates) total += loadout->probability;
    const float drawn = static_cast<float>(chance.NextDouble()) * total;
    for (const TrophyMatchmakingLoadout* loadout : candidates)
        if (drawn <= (sum += loadout->probability)) return loadout;
    return nullptr;
}

void TakeLoadout(MatchSide& bot, const TrophyMatchmakingLoadout& loadout, engine::Random& chance) {
    for (int slot = 0; slot < MatchSide::deckSize; ++slot) {
        const PlayerInfoStatic& card = *Cards()[loadout.cardID[slot]];
        const auto [min, max] = loadout.LevelsOf(card.rarity);
        const int lowest = std::clamp(min, 0, card.TopLevel()), highest = std::clamp(max, lowest, card.TopLevel());
        bot.deck.push_back(
            {.id = card.id, .level = chance.Range(lowest, highest + 1), .aiLogic = loadout.aiGoal[slot]});
    }
    bot.damageFactor = loadout.statSuppressor;
    bot.trophyDeviation = loadout.enemyTrophyDeviation;
    const float jitter = chance.Range(loadout.critMultiplier <= 1.05f ? 0.0f : -0.05f, 0.05f);
    bot.critMultiplier = loadout.critMultiplier + Rounding::HalfToEven(jitter * 100) / 100;
}

} // namespace

MatchSide Matchups::GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, int trophies,
                                                      engine::Random& chance) {
    MatchSide bot{.driver = "GoapManager"};
    if (const TrophyMatchmakingLoadout* loadout = Draw(catalog.For(trophies), chance)) {
        TakeLoadout(bot, *loadout, chance);
    } else {
        engine::Log::Error("BROKEN MATCH");
        for (const PlayerInfoStatic* card : Cards())
            if (card->starter && bot.deck.size() < MatchSide::deckSize) bot.deck.push_back({.id = card->id});
    }
    const auto size = static_cast<int>(bot.deck.size());
    for (int i = 0; i < size; ++i) std::swap(bot.deck[i], bot.deck[chance.Range(i, size)]);
    return bot;
}

MatchSide Matchups::DrawBot(MatchType type, EventID event) {
    MatchSide bot =
        GenerateMatchupLevelUsingTrophies(TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(type, event),
                                          UserData::Instance()->TotalTrophies(), NbRandom::GetCurrentRandomInstance());
    if (type == MatchType::Tutorial2) OpponentProfile::Instance().SetTutorialProfile(bot);
    else OpponentProfile::Instance().SetProfile(bot, {.specialEvent = type == MatchType::SpecialEvent});
    return bot;
}
