#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// How hard the recordings of one bucket of a mode should be, and the wave that a match must reach for its recording to
/// be uploaded. A bucket is an arena or a number of wins.
struct UserCassetteRow {
    std::string mode;
    std::string bucketKey; ///< What `bucketValue` means: "Arena", or "Wins" in special events.
    int bucketValue = 0;
    float targetPlayerWinPercentage = 0;
    int wavesReachedToRecord = 0;

    std::string ToString() const;
    void Describe(engine::Fields& f);
};

class UserCassetteConfig {
public:
    std::vector<UserCassetteRow> userCassetteRows;

    // These are for the player's current bucket of a mode, or for `bucketValue`. They return 0 if there is no such row.
    float GetTargetPlayerWinPercentage(const std::string& mode) const;
    float GetTargetPlayerWinPercentage(const std::string& mode, int bucketValue) const;
    int GetWavesReachedToRecord(const std::string& mode) const;
    int GetWavesReachedToRecord(const std::string& mode, int bucketValue) const;

    std::string ToString() const;
    void Describe(engine::Fields& f);

private:
    const UserCassetteRow* Find(const std::string& mode, int bucketValue) const;
    const UserCassetteRow* FindForPlayer(const std::string& mode) const;
};
