#pragma once

#include "engine/core/Event.h"

struct EmoteCosmetic;

/// Passes the emotes of a match to everything that shows or answers them, on both devices.
namespace EmoteEventManager {

inline engine::Event<const EmoteCosmetic&, bool /*isPlayer*/> OnEmote;

/// Sends an emote from the player, or from the match's bot. Nothing is shown for an unknown id.
void SendEmote(int emoteId, bool isPlayer);

} // namespace EmoteEventManager
