#pragma once

#include "game/battle/match/MatchResult.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/opponents/recordings/Cassette.h"

/// Records what the player's side does, so that it can be replayed for other players. If it was one of the player's own
/// matches and good enough, the recording is uploaded when the match ends.
class CassetteRecorder : public SceneSingleton<CassetteRecorder> {
public:
    static constexpr int minWaveToSave = 2;
    static constexpr float secondsBetweenRefills = 1;
    /// For testers: if true, uploaded recordings are also written to "recordings" in the player's folder.
    inline static bool keepsLocalCopies = false;

    /// Records an action, if anything is being recorded. `Recorded::Parse` reads the actions. Three others go into the
    /// sections at the end of a recording: "Boss roll:", "Boss target node:" and "Preboss HP:".
    static void RecordAction(std::string_view action);
    inline static engine::Event<std::string_view /*action*/> onActionE;
    /// Call this if the recording can't be complete. Nothing more is recorded, and nothing is saved.
    static void AbortRecording();
    /// Returns the text for a flag in a recorded line.
    static const char* Text(bool flag) { return flag ? "True" : "False"; }

    /// Returns false after `AbortRecording`, and after a creep has come close to the end of the other side's path in
    /// the first boss round.
    bool ShouldRecord() const;
    /// Returns the recording so far, with its waves, its result and a name.
    Cassette Finish(MatchResult result, const std::string& uuid) const;

    void OnCreate() override;
    void OnStart() override;

private:
    void Write(std::string_view action);
    void SaveBoardState();
    void SaveGame(MatchResult result);

    Cassette cassette;
    bool abortRecording = false;
    float lastRefillTime = 0;
};
