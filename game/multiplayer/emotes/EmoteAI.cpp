/*
 * Lets the bot answer the player's emotes once `InitEmoteAI` has chosen its emotes and subscribed.
 * `OnPlayerEmote` decides by the bot's current type whether to react, `AIEmoteAction` waits and
 * picks an emote type, and the `QueueEmote` overloads narrow this down to one emote with a due
 * time. `OnUpdate` then sends the queued emotes in order.
 */
#include "game/multiplayer/emotes/EmoteAI.h"

#include "engine/core/Random.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameController.h"
#include "game/multiplayer/emotes/EmoteEventManager.h"

using TDCore::FightClock;

bool EmoteAI::Happens(float odds) { return engine::Random::Decoration().NextDouble() < odds; }
int EmoteAI::Draw(int min, int max) { return engine::Random::Decoration().Range(min, max); }
float EmoteAI::Draw(float min, float max) { return engine::Random::Decoration().Range(min, max); }
// The upper limit is excluded, as the index draws in this class also require, so this never
// returns `Disabled`.
EmoteAI::PlayerType EmoteAI::DrawPlayerType() {
    return static_cast<PlayerType>(Draw(0, static_cast<int>(PlayerType::Disabled)));
}

void EmoteAI::InitEmoteAI() {
    // The opponent must already be stored in `match`, because its trophies and VIP status decide
    // which emotes are available.
    const MatchSide& bot = GameController::match.opponent;
    AIEmotes = CosmeticResources::GetAiUnlocked(CosmeticResources::EmoteDB(), bot.trophies, bot.isVip);
    while (AIEmotes.size() > emoteCount) AIEmotes.erase(AIEmotes.begin() + Draw(0, static_cast<int>(AIEmotes.size())));
    EmoteEventManager::OnEmote.Subscribe(this, &EmoteAI::OnPlayerEmote);
}

void EmoteAI::OnPlayerEmote(const EmoteCosmetic& emote, bool isPlayer) {
    using enum PlayerType;
    if (!isPlayer || playerType == Disabled || !IsActive()) return;
    // One roll decides all three steps. A `Spammy` bot that rolls 10 starts a reply, rolls again
    // for a further one, and then draws a new type. A `Quiet` bot that rolls 2 replies, but keeps
    // its type.
    const int percent = Draw(0, 100);
    if (percent < (playerType == Spammy ? 100 : playerType == Equal ? 70 : 3))
        StartRoutine(AIEmoteAction(emote.emoteType, Draw(2.7f, 7.5f)));
    // The nested call may change `playerType`, so the next line can already use the new type's
    // limit.
    if (percent < 30 && playerType == Spammy) OnPlayerEmote(emote, isPlayer);
    if (percent < (playerType == Quiet ? 1 : 15)) playerType = DrawPlayerType();
}

/// Responds with an emote of the same type as the player's if the bot has one, otherwise with one of a random type.
engine::Routine EmoteAI::AIEmoteAction(EmoteType playersMood, float waitTime) {
    co_await engine::Seconds(waitTime);
    // A set holds each type once, so a type with many emotes is no likelier to be drawn than one
    // with a single emote.
    std::set<EmoteType> moods;
    for (const EmoteCosmetic& emote : AIEmotes) moods.insert(emote.emoteType);
    if (moods.contains(playersMood)) QueueEmote(playersMood);
    else if (!moods.empty()) QueueEmote(*std::next(moods.begin(), Draw(0, static_cast<int>(moods.size()))));
}

engine::Routine EmoteAI::GetMad(int madcount) {
    co_await engine::Seconds(Draw(1.0f, 2.0f));
    for (int i = 0; i < madcount; ++i) {
        co_await engine::Seconds(Draw(0.2f, 0.4f));
        QueueEmote(EmoteType::Mad);
    }
}

void EmoteAI::QueueEmote(EmoteType type, float odds, float waitTime) {
    std::vector<EmoteCosmetic> fitting;
    std::ranges::copy_if(AIEmotes, std::back_inserter(fitting),
                         [type](const EmoteCosmetic& emote) { return emote.emoteType == type; });
    QueueEmote(fitting, odds, waitTime);
}

void EmoteAI::QueueEmote(const std::vector<EmoteCosmetic>& emotes, float odds, float waitTime) {
    // The bot may have no emote of the wanted type. Then nothing is queued.
    if (!emotes.empty()) QueueEmote(emotes[Draw(0, static_cast<int>(emotes.size()))], odds, waitTime);
}

void EmoteAI::QueueEmote(int emoteId, float odds, float waitTime) {
    if (!Happens(odds)) return;
    // Counts from the last queued emote, not from now, so emotes queued together don't appear at
    // once. If that one is due at 20 and `waitTime` is 2, the new one is due at 22 plus
    // `leastGap`.
    const double after = EmoteQueue.empty() ? FightClock::Now() : EmoteQueue.back().due;
    EmoteQueue.push_back({after + leastGap + waitTime, emoteId});
}

void EmoteAI::OnUpdate() {
    // Looking at the front is enough, because later entries are due later. Each update sends at
    // most one emote.
    if (EmoteQueue.empty() || FightClock::Now() <= EmoteQueue.front().due) return;
    const int emoteId = EmoteQueue.front().emoteId;
    EmoteQueue.pop_front();
    EmoteEventManager::SendEmote(emoteId, false);
}
