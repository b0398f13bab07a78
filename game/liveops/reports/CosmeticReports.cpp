#include "game/liveops/reports/CosmeticReports.h"

#include "game/battle/match/GameController.h"
#include "game/liveops/EventNames.h"
#include "game/liveops/PlayerStat.h"

void Report::AvatarUnlocked(int avatar, int arena) {
    PlayerStat stat;
    stat.counter = "avatar";
    stat.type = "unlock_avatar";
    stat.type2 = std::to_string(avatar);
    stat.price = static_cast<float>(arena);
    stat.SendEvent(StatConsts::achievement);
}

void Report::EmoteUsed(int emote) {
    PlayerStat stat;
    stat.counter = "use_emote";
    stat.type = std::to_string(emote);
    stat.gameMode = GameController::GetGameMode();
    stat.price = static_cast<float>(GameController::match.player.arena);
    stat.SendEvent(StatConsts::tutorialComplete);
}
