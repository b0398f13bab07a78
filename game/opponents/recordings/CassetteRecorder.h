#pragma once

#include "game/battle/match/MatchResult.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/opponents/recordings/Cassette.h"

/// Writes down what the player's side does, so that others can meet him as an opponent. A match of his own that was
/// worth it goes to the cloud when it ends.
class CassetteRecorder : public SceneSingleton<CassetteRecorder> {
public:
    static constexpr int minWaveToSave = 2;
    static constexpr float secondsBetweenRefills = 1;
    /// For testers: what goes to the cloud is also written to "recordings" in the player's folder.
    inline static bool keepsLocalCopies = false;

    /// To be called whether or not anything is being recorded. `Recorded::Parse` has the actions, and three more go
    /// into the sections at the end: "Boss roll:", "Boss target node:" and "Preboss HP:".
    static void RecordAction(std::string_view action);
    inline static engine::Event<std::string_view /*action*/> onActionE;
    /// Something has happened that no line can say: nothing more is recorded, and nothing saved.
    static void AbortRecording();
    /// How a line writes a flag.
    static const char* Text(bool flag) { return flag ? "True" : "False"; }

    /// No longer once the opponent has nearly let a creep through in the first round: so weak a one sends too few of
    /// them over.
    bool ShouldRecord() const;
    /// The recording so far, with its waves, its result and a name.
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
