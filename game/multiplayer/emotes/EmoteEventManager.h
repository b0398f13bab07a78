#pragma once

#include "engine/core/Event.h"

struct EmoteCosmetic;

/// Carries the emotes of a match to whoever shows or answers them, on both devices.
namespace EmoteEventManager {

inline engine::Event<const EmoteCosmetic&, bool /*isPlayer*/> OnEmote;

/// The player's, or his bot's. An id that the database lacks is ignored.
void SendEmote(int emoteId, bool isPlayer);

} // namespace EmoteEventManager
