/*
 * Keeps a field of rivals whose scores creep towards random goals, and ranks the player among
 * them. `Init` fills `botList`, `SetGoalScore` then hands out the goals, and `UpdateBot` moves the
 * scores and stores the list after each step so that it can be loaded again. The static methods do
 * the arithmetic on whatever list they are given.
 */
#include "game/rush/LeaderboardBotHandler.h"

#include "engine/core/Json.h"
#include "game/core/utilities/NbRandom.h"
#include "game/rush/RivalNames.h"
#include "game/rush/RushLog.h"
#include "game/rush/RushModePrefs.h"

#include <algorithm>
#include <cmath>

namespace {

using Rival = LeaderboardBotHandler::BotInfo;

constexpr float ranksPerMissingPoint = 2.3456788f;

/// Sorts the rivals, best first, and returns how many of them have at least this score.
int CountRivalsAhead(std::vector<Rival>& rivals, float score) {
    // Because the list is sorted here, the count below is also the index at which the player
    // belongs.
    std::ranges::stable_sort(rivals, std::greater(), &Rival::botScore);
    return static_cast<int>(std::ranges::count_if(rivals, [&](const Rival& rival) { return rival.botScore >= score; }));
}

} // namespace

void LeaderboardBotHandler::BotInfo::Describe(engine::Fields& f) {
    f("botname", botname)("botScore", botScore)("botGoalScore", botGoalScore)("botRank", botRank)("isPlayer", isPlayer);
}

void LeaderboardBotHandler::Init(bool loadBotState) {
    // The new list is complete before it is assigned, so an exception leaves `botList` and
    // `enabled` as they were.
    botList = loadBotState ? LoadList() : MakeField();
    enabled = true;
}

LeaderboardBotHandler::Field LeaderboardBotHandler::MakeField() {
    std::vector<std::string> unused = RivalNames::Current().botNames;
    const int size = NbRandom::Range(minBots, maxBots + 1);
    Field bots;
    for (int rank = 0; rank < size && !unused.empty(); ++rank) {
        // Swapping the drawn name to the end makes removal cheap and prevents drawing it twice.
        std::swap(unused[NbRandom::Next(static_cast<int>(unused.size()))], unused.back());
        bots.push_back({.botname = std::move(unused.back()), .botRank = rank});
        unused.pop_back();
    }
    return bots;
}

void LeaderboardBotHandler::SetGoalScore(int score) {
    RushModePrefs::BotGoalScore = score;
    SetBotGoalScore(score, botList);
    std::ranges::stable_sort(botList, std::greater(), &BotInfo::botGoalScore);
    SaveBotState();
}

void LeaderboardBotHandler::SetBotGoalScore(int score, Field& bots) {
    // With a score of 300, the first goals are about 300, 150 and 100, each shifted by -3 to +2.
    // From around place 30, the minimum takes over.
    float place = 1;
    for (BotInfo& bot : bots)
        bot.botGoalScore = std::max(static_cast<float>(score) / place++ - NbRandom::Range(-2.0f, 3.0f), MIN_BOT_SCORE);
}

void LeaderboardBotHandler::UpdateBot(int timeLeftSec) {
    if (!enabled || !RushModePrefs::HasRushModeStarted) return;
    UpdateBotScore(timeLeftSec, botList);
    SaveBotState();
    RushLog::Info("{}", RushModePrefs::BotState.Get());
    RushLog::Info("leader bot updating done");
}

void LeaderboardBotHandler::UpdateBotScore(int timeLeftSec, Field& bots) {
    // At least 1, so that an expired time neither divides by zero nor reverses the movement. With
    // 50 seconds left, a gap of 100 shrinks by 1 to 4 points.
    const auto steps = static_cast<float>(std::max(timeLeftSec, 1));
    for (BotInfo& bot : bots) bot.botScore += NbRandom::Range(0.5f, 2.0f) * (bot.botGoalScore - bot.botScore) / steps;
}

int LeaderboardBotHandler::FindPlayerRank(int playerScore, Field& bots) {
    const auto score = static_cast<float>(playerScore);
    const int ahead = CountRivalsAhead(bots, score);
    if (bots.empty() || ahead < std::ssize(bots)) return ahead;
    // If the last of 80 rivals has 100 points and the player 0, this gives 234, which beats 80.
    // The cap keeps the conversion to int in range.
    const float beyond = (std::nearbyint(bots.back().botScore) - score) * ranksPerMissingPoint;
    return std::max(ahead, static_cast<int>(std::min(beyond, 1e9f)));
}

LeaderboardBotHandler::Field LeaderboardBotHandler::GetAllLeaderboardList(Field& bots, const BotInfo& player) {
    const int ahead = CountRivalsAhead(bots, player.botScore);
    Field all = bots;
    if (ahead < std::ssize(all)) all.insert(all.begin() + ahead, player);
    return all;
}

LeaderboardBotHandler::Field LeaderboardBotHandler::LoadList() {
    Field bots = engine::FromJson<Field>(RushModePrefs::BotState.Get());
    // The difference is also not finite if either score is NaN, which would break the sorting.
    for (const BotInfo& bot : bots)
        if (!std::isfinite(bot.botGoalScore - bot.botScore)) throw std::out_of_range("a rival's score isn't a number");
    return bots;
}

void LeaderboardBotHandler::SaveBotState() const {
    RushModePrefs::BotState = botList.empty() ? std::string() : engine::ToJson(botList);
}
