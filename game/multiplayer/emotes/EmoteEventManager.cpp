#include "game/multiplayer/emotes/EmoteEventManager.h"

#include "game/battle/match/GameController.h"
#include "game/cosmetics/CosmeticReports.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/cosmetics/CosmeticResources.h"

namespace {

void Show(int emoteId, bool isPlayer) {
    if (const EmoteCosmetic* emote = CosmeticResources::GetEmote(emoteId)) EmoteEventManager::OnEmote(*emote, isPlayer);
}

void OnEvent(const Sender& sender, int emoteId) { Show(emoteId, sender.OwnSide()); }
const RemoteCall<&OnEvent> emoteEvent{NetworkGameEvent::Emote, From::Anyone};

} // namespace

void EmoteEventManager::SendEmote(int emoteId, bool isPlayer) {
    if (!isPlayer) return Show(emoteId, false);
    emoteEvent.ToAll(emoteId);
    if (GameController::IsPlayersOwn()) Report::EmoteUsed(emoteId);
}
