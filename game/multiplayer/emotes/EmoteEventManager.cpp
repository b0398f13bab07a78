#include "game/multiplayer/emotes/EmoteEventManager.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchReports.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/multiplayer/RemoteCalls.h"

namespace {

void Show(int emoteId, bool isPlayer) {
    if (const EmoteCosmetic* emote = CosmeticResources::GetEmote(emoteId)) EmoteEventManager::OnEmote(*emote, isPlayer);
}

void OnEvent(const Sender& sender, int emoteId) { Show(emoteId, sender.OwnSide()); }
const RemoteCall<&OnEvent> emoteEvent{NetworkGameEvent::Emote, From::Anyone};

void ReportUse(int emoteId) {
    PlayerStat stat;
    stat.counter = "use_emote";
    stat.type = std::to_string(emoteId);
    stat.gameMode = Report::MatchTypeName();
    stat.price = static_cast<float>(GameController::match.player.arena);
    stat.SendEvent(StatConsts::tutorialComplete);
}

} // namespace

void EmoteEventManager::SendEmote(int emoteId, bool isPlayer) {
    if (!isPlayer) return Show(emoteId, false);
    emoteEvent.ToAll(emoteId);
    if (GameController::CountsForPlayer()) ReportUse(emoteId);
}
