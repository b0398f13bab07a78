#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Draft.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Paths.h"

/// A recording is a row, plus a file with its text. Players submit theirs below `cassettes_user`. From there they are
/// copied to the shelves below `cassettes`, where games look for them. However many recordings an address submits,
/// each shelf shows only one of them per day.
namespace services::backend::Recordings {

constexpr const char *uploads = "cassettes_user", *shelves = "cassettes";
/// Replaces both folders in games that only use players' recordings.
constexpr const char* uploadsAndShelves = "user_recordings";
constexpr const char* count = "cassetteCount";

/// Puts a new recording of the draft into its lists, and removes what exceeds their limits.
void Submit(Context& context, Draft& draft, const std::string& path);
/// Keeps the shelf of a new row within its limit. Recordings that come with the game have only their counters there,
/// and are limited separately.
void TrimShelf(Draft& draft, const std::string& path);
/// Removes a recording's row. Also removes its text if no other row refers to it.
void Remove(Draft& draft, const std::string& path);
/// Returns the path of the file with the recording's text, or an empty string if the row's writer hasn't uploaded one.
std::string TextOf(Draft& draft, const std::string& path, const Row& row);
std::string WithoutCounters(json::Text recording);

/// Returns the number of a version's uploads, or nothing if this isn't the path of such a number. It isn't stored,
/// because all uploads would have to wait for each other to change it.
std::optional<std::int64_t> CountAt(Context& context, const Keys& keys);

/// Tidies up recordings from before there were limits, keeping each player's newest.
void TidyOld(Store& store);

} // namespace services::backend::Recordings
