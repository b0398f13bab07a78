#pragma once

/// Why the other side isn't a replay, or no longer is. Reports contain the numbers, so don't change the order.
enum class ShutdownCode : int {
    NoShutdown,
    GenericError,
    GetMetadataError,
    GetRecordingError,
    NoMatchingMetadataFound,
    MissingRecording,
    IsTutorial,
    IsMultiplayer,
    IsRecordMode,
    NotReadyByAiInit,
    NotReadyByBridgeControllerSetAiTowers,
    GenericRemoveCassette,
    WolfEffect,
    NoRecordsLeft,
    NoBossTargetsToDequeue,
    NoBossTitlesToRoll,
    CreateOpponentLoadoutIsMultiplayer,
    WrongBossForArena,
    MatchupMissing5Towers,
    RunningCoopTutorial,
    NoUsableTapesFound,
    NoCassettesInBucket,
    MatchupCancelled,
    GoapIsPlaying,
    WrongTowersForPerkUpgrade,
    CantModifyMatchup,
    CassetteHasDifferentCardsThanAIManager,
    BossTargetingWrongTower,
    StackedRecordingTowers,
    IsSoloMode,
    ActionOutOfRange,
    CouldNotFindBucketForTrophyRange,
    GrabbedWrongRecording,
    NotReadyByHeuristicGetAiTowerDeck,
    HoleSetNotMatching,
    RecordingDidntGetToThisBossRound,
};

/// Stores a reason unless there is one already.
inline void KeepFirst(ShutdownCode& held, ShutdownCode given) {
    if (held == ShutdownCode::NoShutdown) held = given;
}
