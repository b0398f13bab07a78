#pragma once

#include "engine/scene/Component.h"
#include "game/cosmetics/CosmeticResources.h"

#include <deque>

/// A bot's emotes: it has a few, answers the player's as its temper says, and never sends two at once.
class EmoteAI : public engine::Component {
public:
    static constexpr std::size_t emoteCount = 4;
    static constexpr float leastGap = 2.4f; ///< Seconds.

    enum class PlayerType { Quiet, Equal, Spammy, Disabled };
    PlayerType playerType = PlayerType::Quiet;
    std::vector<EmoteCosmetic> AIEmotes;

    /// With these odds, and if it has one of that mood. The wait also holds back those that follow.
    void QueueEmote(EmoteType type, float odds = 1, float waitTime = 0);
    /// Any of these; nothing when there are none.
    void QueueEmote(const std::vector<EmoteCosmetic>& emotes, float odds = 1, float waitTime = 0);
    // This one, whether or not it has it.
    void QueueEmote(const EmoteCosmetic& emote, float odds = 1, float waitTime = 0) {
        QueueEmote(emote.id, odds, waitTime);
    }
    void QueueEmote(int emoteId, float odds = 1, float waitTime = 0);
    engine::Routine GetMad(int madcount);

    void OnUpdate() override;

protected:
    void InitEmoteAI();
    static PlayerType DrawPlayerType();
    // Nothing that a bot shows may draw on the chance that decides the match.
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
