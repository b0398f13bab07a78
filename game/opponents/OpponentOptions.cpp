/*
 * Offers test switches for the bots and for the recordings they play from. BotSwitch binds a flag
 * of the user data and ShelfSwitch binds a setting that decides where recordings come from, and
 * both yield entries for the one `options` table.
 */
#include "game/core/testers/Option.h"
#include "game/opponents/library/CassetteFinder.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/opponents/library/SeedRecordings.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "game/persistence/record/UserData.h"

namespace OpponentOptions {
namespace {

// Looks up `UserData` anew at each read and write, because a member pointer names only the field
// and not an object. `needs` ties the option to `UserData::Available`.
testers::Option BotSwitch(const char* name, bool UserData::*flag, const char* announced) {
    return {"Overrides",
            name,
            [flag] { return (*UserData::Instance()).*flag; },
            [flag](bool on) { (*UserData::Instance()).*flag = on; },
            {.announced = announced, .needs = &UserData::Available}};
}

/// An option that decides where recordings come from. It clears the cached list, which came from another place.
template <class T> testers::Option ShelfSwitch(const char* name, T& value) {
    // Both lambdas hold a reference, so `value` must outlive the option.
    return {"Recordings", name, [&value] { return value; },
            [&value](const T& newValue) {
                // Stores the value before the reset, so that a list loaded afterwards comes from
                // the new place.
                value = newValue;
                CassetteFirebase::Instance()->ResetMetadataCache();
            }};
}

const testers::Option options[] = {
    BotSwitch("ForceUsingNewAIOnAllTowers", &UserData::ForceUsingHeuristicAIOnAllTowers,
              "EnableHeuristicAIOnAllTowers"),
    BotSwitch("ForceUsingHerusiticAI", &UserData::ForceUsingHeuristicAI, "EnableHeuristicAI"),
    BotSwitch("HeuristicAITakesOverRecording", &UserData::HeuristicAITakesOverRecording, "EnableHeuristicAI"),
    {"AI", "ForceGoap", &CassetteFinder::forceGoap},
    {"Recordings", "FaceRecordingIds", &CassetteFinder::wantedIds},
    {"Recordings", "FaceDifficulty", &CassetteFinder::wantedDifficulty},
    {"Recordings", "KeepLocalRecordings", &CassetteRecorder::keepsLocalCopies},
    ShelfSwitch("ReadPlayersUploads", CassetteShelf::readsUploads),
    ShelfSwitch("ReadRecordingsOfVersion", CassetteShelf::readsVersion),
    ShelfSwitch("UseProductionRecordings", CassetteShelf::ProdURL),
    ShelfSwitch("OfferShippedRecordings", SeedRecordings::areOffered),
};

} // namespace
} // namespace OpponentOptions
