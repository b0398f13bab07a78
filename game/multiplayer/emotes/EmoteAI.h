#pragma once

#include "engine/scene/Component.h"
#include "game/cosmetics/CosmeticResources.h"

#include <deque>

/// Sends a bot's emotes, one at a time. The bot has only a few, and responds to the player's as its `playerType` says.
class EmoteAI : public engine::Component {
public:
    static constexpr std::size_t emoteCount = 4;
    static constexpr float leastGap = 2.4f; ///< Minimum number of seconds between two emotes.

    enum class PlayerType { Quiet, Equal, Spammy, Disabled };
    PlayerType playerType = PlayerType::Quiet;
    std::vector<EmoteCosmetic> AIEmotes;

    /// With this probability, queues an emote of this type if the bot has one. `waitTime` also delays later emotes.
    void QueueEmote(EmoteType type, float odds = 1, float waitTime = 0);
    /// Queues a random one of these emotes, if there are any.
    void QueueEmote(const std::vector<EmoteCosmetic>& emotes, float odds = 1, float waitTime = 0);
    // Queues this emote, even if the bot doesn't have it.
    void QueueEmote(const EmoteCosmetic& emote, float odds = 1, float waitTime = 0) {
        QueueEmote(emote.id, odds, waitTime);
    }
    void QueueEmote(int emoteId, float odds = 1, float waitTime = 0);
    engine::Routine GetMad(int madcount);

    void OnUpdate() override;

protected:
    void InitEmoteAI();
    static PlayerType DrawPlayerType();
    // What a bot displays must not use the random numbers that decide the match.
    static bool Happens(float odds);
    static int Draw(int min, int max);
    static float Draw(float min, float max);

private:
    void OnPlayerEmote(const EmoteCosmetic& emote, bool isPlayer);
    engine::Routine AIEmoteAction(EmoteType playersMood, float waitTime);

    struct Queued {
        double due;
        int emoteId;
    };
    std::deque<Queued> EmoteQueue;
};
