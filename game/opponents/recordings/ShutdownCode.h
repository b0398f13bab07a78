#pragma once

/// Why the opponent doesn't repeat a recording, or no longer does. Reports carry the numbers.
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

/// The first reason stands.
inline void KeepFirst(ShutdownCode& held, ShutdownCode given) {
    if (held == ShutdownCode::NoShutdown) held = given;
}
