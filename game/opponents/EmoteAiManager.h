#pragma once

#include "game/multiplayer/emotes/EmoteAI.h"

namespace TDCore {

struct Boss;

/// Watches both boards for the bot, and lets it show what a person would feel: anger when the match turns, sorrow over
/// a ruined board, a last word at the last life.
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
        float own, rival; ///< What the boards are worth.
        float Ratio() const { return own / rival; }
    };
    std::deque<Evaluation> evaluationOverTime; ///< The latest last.
    bool sentgg = false, sentsob = false, gotmad = false, taunted = false;
    int ragecount = 0;
    double nextrage = std::numeric_limits<double>::infinity(); ///< After this it has calmed down for good.
};

} // namespace TDCore
