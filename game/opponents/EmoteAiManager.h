#pragma once

#include "game/multiplayer/emotes/EmoteAI.h"

namespace TDCore {

struct Boss;

/// Watches both boards for the bot and lets it send emotes like a person: anger when the match turns, sadness over a
/// ruined board, a last word at the last life.
class EmoteAiManager : public EmoteAI {
public:
    void OnCreate() override;

private:
    void OnMatchReady();
    engine::Routine RunEmoteAI();
    void EvaluatePosition();
    void SendEmotes();
    void RageWhenOvertaken();
    void SulkOverRuins();
    void SayLastWord();
    void ShowOff();
    void OnBossRollFinish(int index, const Boss& boss);

    struct Evaluation {
        float own, rival; ///< The values of the two boards.
        float Ratio() const { return own / rival; }
    };
    std::deque<Evaluation> evaluationOverTime; ///< The latest is at the end.
    bool sentgg = false, sentsob = false, gotmad = false, taunted = false;
    int ragecount = 0;
    /// After this time, the bot no longer gets angry when its board is overtaken.
    double nextrage = std::numeric_limits<double>::infinity();
};

} // namespace TDCore
