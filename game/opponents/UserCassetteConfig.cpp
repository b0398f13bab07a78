/*
 * Looks up how hard recordings should be, and from which wave on they are worth keeping, in a
 * table of modes and buckets. The getters without a bucket go through FindForPlayer, which derives
 * the bucket from the user data. Both kinds end in Find.
 */
#include "game/opponents/UserCassetteConfig.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "game/persistence/record/UserData.h"

#include <fmt/format.h>

std::string UserCassetteRow::ToString() const {
    return fmt::format(
        "mode: {}, bucketKey: {}, bucketValue: {}, targetPlayerWinPercentage: {}, wavesReachedToRecord: {}", mode,
        bucketKey, bucketValue, targetPlayerWinPercentage, wavesReachedToRecord);
}

void UserCassetteRow::Describe(engine::Fields& f) {
    f("mode", mode)("bucketKey", bucketKey)("bucketValue", bucketValue);
    f("targetPlayerWinPercentage", targetPlayerWinPercentage)("wavesReachedToRecord", wavesReachedToRecord);
}

const UserCassetteRow* UserCassetteConfig::Find(const std::string& mode, int bucketValue) const {
    // The match is exact: with four wins in "Mirror", only a row with the value 4 fits, and no
    // lower row stands in. If rows are duplicated, the first one wins. `bucketKey` isn't compared.
    // The result points into `userCassetteRows`, so don't keep it across changes to the vector.
    for (const UserCassetteRow& row : userCassetteRows)
        if (row.mode == mode && row.bucketValue == bucketValue) return &row;
    return nullptr;
}

const UserCassetteRow* UserCassetteConfig::FindForPlayer(const std::string& mode) const {
    const UserData* player = UserData::Instance().Get();
    // Without user data, the player counts as being in bucket 0, here and in the events below.
    if (mode == "PvP" || mode == "Coop") return Find(mode, player != nullptr ? player->Arena() : 0);
    static constexpr std::pair<std::string_view, EventID> events[] = {
        {"Draft", EventID::Draft}, {"Feature", EventID::Feature}, {"Mirror", EventID::Mirror}};
    for (const auto& [name, event] : events)
        if (name == mode) return Find(mode, player != nullptr ? player->SpecialEventWins(event) : 0);
    // Only an unknown mode is logged. A known mode without a row for the bucket returns null
    // silently.
    engine::Log::Error("Unknown mode: {}", mode);
    return nullptr;
}

float UserCassetteConfig::GetTargetPlayerWinPercentage(const std::string& mode, int bucketValue) const {
    const UserCassetteRow* row = Find(mode, bucketValue);
    return row != nullptr ? row->targetPlayerWinPercentage : 0;
}
int UserCassetteConfig::GetWavesReachedToRecord(const std::string& mode, int bucketValue) const {
    const UserCassetteRow* row = Find(mode, bucketValue);
    return row != nullptr ? row->wavesReachedToRecord : 0;
}

float UserCassetteConfig::GetTargetPlayerWinPercentage(const std::string& mode) const {
    const UserCassetteRow* row = FindForPlayer(mode);
    return row != nullptr ? row->targetPlayerWinPercentage : 0;
}
int UserCassetteConfig::GetWavesReachedToRecord(const std::string& mode) const {
    const UserCassetteRow* row = FindForPlayer(mode);
    return row != nullptr ? row->wavesReachedToRecord : 0;
}

std::string UserCassetteConfig::ToString() const {
    std::string text;
    // Puts the line break before each row but the first, so the text doesn't end with one.
    for (const UserCassetteRow& row : userCassetteRows) text += (text.empty() ? "" : "\n") + row.ToString();
    return text;
}

void UserCassetteConfig::Describe(engine::Fields& f) { f("userCassetteRows", userCassetteRows); }
