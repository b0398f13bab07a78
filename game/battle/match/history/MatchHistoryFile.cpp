/*
 * Keeps finished matches in a file as JSON records, oldest first, each ended by a separator.
 * `AddWithNextSave` first puts a match into the prefs, so that it is saved along with them; after
 * a save, `AppendSavedMatches` moves it to the file. `ReadNewest` combines both places, so a match
 * is visible before it has moved. `AppendMatchHistory` writes to the file directly.
 */
#include "game/battle/match/history/MatchHistoryFile.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Prefs.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileType.h"

#include <cstring>
#include <fstream>
#include <utility>

namespace {

constexpr char separator = '~';
constexpr std::uintmax_t bytesPerRecord = 4096; ///< More than a usual record needs.

/// Returns 0 if there is no file.
std::uintmax_t SizeOf(const std::filesystem::path& path) {
    std::error_code failed;
    const std::uintmax_t size = std::filesystem::file_size(path, failed);
    return failed ? 0 : size;
}

std::string ReadTail(const std::filesystem::path& path, std::uintmax_t bytes) {
    const std::uintmax_t size = SizeOf(path);
    // Filled with separators, so that a failed read looks like empty records, which `ReadNewest`
    // skips. Without a file, the text is empty.
    std::string tail(std::min(size, bytes), separator);
    std::ifstream file(path, std::ios::binary);
    file.seekg(static_cast<std::streamoff>(size - tail.size())).read(tail.data(), std::ssize(tail));
    return tail;
}

std::string TextOf(const MatchData& record) {
    // Escapes the separator, which a player's name may contain.
    return engine::text::Replace(engine::ToJson(record), std::string(1, separator), "\\u007e") + separator;
}

bool Append(const std::string& records) {
    const std::filesystem::path path = FileTypes::Path(FileType::History);
    const std::uintmax_t oldSize = SizeOf(path);
    const bool wasCutShort = oldSize > 0 && ReadTail(path, 1).back() != separator; // the game was killed while writing

    std::ofstream file(path, std::ios::binary | std::ios::app);
    // Ends the incomplete record, so that it doesn't make the first new one unreadable too.
    if (wasCutShort) file << separator;
    file << records;
    // Closed before the check, because buffered text may not be written until now, and only then
    // can an error show.
    file.close();
    if (file) return true;

    engine::Log::Warning("Error writing to match history file: {}", std::strerror(errno));
    std::error_code ignored;
    // Removes what was written of the failed records, so that the file ends as it did before.
    if (SizeOf(path) > oldSize) std::filesystem::resize_file(path, oldSize, ignored);
    return false;
}

constexpr const char* unfiledKey = "UnfiledMatches";
bool mayHaveUnfiled = true, hasFailedToFile = false;

/// Returns the matches that are in the prefs but not in the file yet. The last run may have written some of them to the
/// file, but ended before it could delete them from the prefs.
std::string Unfiled() {
    const std::string waiting = engine::Prefs::GetText(unfiledKey);
    const std::string tail = ReadTail(FileTypes::Path(FileType::History), waiting.size());
    // Finds the longest run of whole records at the start of `waiting` with which the file ends.
    // If `A~B~` is waiting and the file ends in `A~`, only `B~` is returned; if it ends in `A~B~`,
    // nothing is.
    for (std::size_t end = waiting.size(); end > 0; --end)
        if (waiting[end - 1] == separator && tail.ends_with(std::string_view(waiting).substr(0, end)))
            return waiting.substr(end);
    return waiting;
}

void AppendSavedMatches() {
    // Waits until the prefs have no unsaved changes and the writer is idle. The flag spares the
    // lookup after saves without a new match; it starts as true because the last run may have left
    // some.
    if (!mayHaveUnfiled || engine::Prefs::HasChanges() || DiskWriter::IsBusy()) return;
    mayHaveUnfiled = false;
    if (!engine::Prefs::Has(unfiledKey)) return;
    hasFailedToFile |= !Append(Unfiled());
    // Deleted only after the append. If the game ends between the two, `Unfiled` recognises the
    // records in the file, whereas the opposite order could lose them.
    engine::Prefs::Delete(unfiledKey);
}

const engine::PermanentSubscription filesAfterEachSave(PendingSaves::OnCollect, &AppendSavedMatches);

} // namespace

// Extends the waiting text, so that several matches can wait for the same save.
void MatchHistoryFile::AddWithNextSave(const MatchData& record) {
    engine::Prefs::SetText(unfiledKey, engine::Prefs::GetText(unfiledKey) + TextOf(record));
    mayHaveUnfiled = true;
}

bool MatchHistoryFile::TakeFailure() { return std::exchange(hasFailedToFile, false); }

bool MatchHistoryFile::AppendMatchHistory(const MatchData& record) { return Append(TextOf(record)); }

std::vector<MatchData> MatchHistoryFile::ReadNewest(std::size_t atMost) {
    const std::string tail =
        ReadTail(FileTypes::Path(FileType::History), atMost * bytesPerRecord) + separator + Unfiled();
    std::vector<MatchData> records;
    // Goes from the end to the start, so the newest match comes first. The tail may begin in the
    // middle of a record: `c~D~~E~` yields E, then D, and the fragment c is skipped as unreadable.
    for (std::string_view rest = tail; !rest.empty() && records.size() < atMost;) {
        const std::size_t cut = rest.rfind(separator);
        const std::string_view piece = cut == rest.npos ? rest : rest.substr(cut + 1);
        rest = rest.substr(0, cut == rest.npos ? 0 : cut);
        try {
            if (!piece.empty()) records.push_back(engine::FromJson<MatchData>(piece));
        } catch (const std::exception& failure) {
            engine::Log::Warning("Skipped an unreadable match in the history: {}", failure.what());
        }
    }
    return records;
}
