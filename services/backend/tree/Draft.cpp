/*
 * Collects the changes of one write in memory, so that they can be inspected and measured before
 * the store sees them. `RowAt` and `FileAt` load an entry on first use, with the stored state in
 * `before` and the drafted state in `after`, and the other methods work on the two maps that this
 * fills. `Apply` takes all locks first, and then writes the entries marked as changed.
 */
#include "services/backend/tree/Draft.h"

#include "services/backend/RefusedRequest.h"
#include "services/backend/tree/Rules.h"

#include <algorithm>

namespace services::backend {
namespace {

/// Returns the number of added entries minus the number of removed ones.
std::int64_t MoreBeginning(const auto& entries, const std::string& start) {
    std::int64_t more = 0;
    for (auto each = entries.lower_bound(start); each != entries.end() && each->first.starts_with(start); ++each)
        more += int{each->second.after.has_value()} - int{each->second.before.has_value()};
    return more;
}

std::vector<std::string> ChangedOf(const auto& entries) {
    std::vector<std::string> paths;
    for (const auto& [path, entry] : entries)
        if (entry.isChanged) paths.push_back(path);
    return paths;
}

} // namespace

Draft::Entry<Row>& Draft::RowAt(const std::string& path) {
    if (const auto known = rows.find(path); known != rows.end()) return known->second;
    const std::optional<Row> row = store.Get(path);
    return rows[path] = {row, row};
}

Draft::FileEntry& Draft::FileAt(const std::string& path) {
    if (const auto known = files.find(path); known != files.end()) return known->second;
    const std::optional<File> file = store.GetFile(path, Store::Bytes::Without);
    return files[path] = {{file, file}};
}

void Draft::PutRow(const std::string& path, Row row) {
    Entry<Row>& entry = RowAt(path);
    entry.after = std::move(row);
    entry.isChanged = true;
}

void Draft::RemoveRow(const std::string& path) {
    Entry<Row>& entry = RowAt(path);
    // The entry stays in the map without `after`. If it were erased instead, `Below` would load
    // the stored row again, and `CountBelow` would still count it.
    entry.after.reset();
    entry.isChanged = true;
}

void Draft::RemoveFile(const std::string& path) {
    FileEntry& entry = FileAt(path);
    entry.after.reset();
    entry.isChanged = true;
}

std::vector<std::string> Draft::Below(const std::string& path) {
    // `try_emplace` leaves known entries alone, so a stored row can't overwrite its drafted
    // change.
    for (const auto& [each, row] : store.Below(path)) rows.try_emplace(each, Entry<Row>{row, row});
    // The slash keeps siblings out: `a/b/c` is below `a/b`, but `a/bc` isn't.
    const std::string start = path + '/';
    std::vector<std::string> paths;
    for (auto each = rows.lower_bound(start); each != rows.end() && each->first.starts_with(start); ++each)
        if (each->second.after) paths.push_back(each->first);
    return paths;
}

std::int64_t Draft::CountBelow(const std::string& path) {
    // The store still counts the state before the write, so the loaded entries only correct it:
    // with 5 stored rows, one added and two removed, this is 5 + (1 - 2) = 4.
    return store.CountBelow(path) + MoreBeginning(rows, path + '/');
}

std::int64_t Draft::CountFilesBeginning(const std::string& start) {
    return store.CountFilesBeginning(start) + MoreBeginning(files, start);
}

std::vector<std::string> Draft::ChangedRows() const { return ChangedOf(rows); }
std::vector<std::string> Draft::ChangedFiles() const { return ChangedOf(files); }

double Draft::Growth(double bytesPerRow) const {
    const auto ofRow = [=](const std::optional<Row>& row) {
        return row ? bytesPerRow + static_cast<double>(row->value.size()) : 0;
    };
    const auto ofFile = [=](const std::optional<File>& file) {
        return file ? bytesPerRow + static_cast<double>(file->size + std::ssize(file->facts)) : 0;
    };
    double growth = 0;
    // Each entry is clamped at 0, so one that shrinks can't make up for one that grows. With a
    // `bytesPerRow` of 100, a value going from 20 to 50 bytes adds 30, a new one of 50 bytes adds
    // 150, and a removal adds nothing.
    for (const auto& [path, entry] : rows) growth += std::max(ofRow(entry.after) - ofRow(entry.before), 0.0);
    for (const auto& [path, entry] : files) growth += std::max(ofFile(entry.after) - ofFile(entry.before), 0.0);
    return growth;
}

bool Draft::TryLock(const std::string& row) { return store.Connection().TryLock({Rules::LockOfNode(KeysOfNode(row))}); }

void Draft::Apply() {
    // Without a lock, two transactions could each wait for a row that the other one has changed.
    std::vector<std::string> locks;
    for (const auto& [path, entry] : rows)
        if (entry.isChanged && (entry.before || entry.after)) locks.push_back(Rules::LockOfNode(KeysOfNode(path)));
    for (const auto& [path, entry] : files)
        if (entry.isChanged && (entry.before || entry.after)) locks.push_back(Rules::LockOfFile(KeysOfFile(path)));
    // Must come before the first write, so that a refusal here leaves nothing half applied.
    Require(store.Connection().TryLock(locks), "Somebody else is changing this: try again in a moment",
            Failure::TooOften);
    for (const auto& [path, entry] : rows) {
        if (entry.isChanged && entry.after) store.Put(path, *entry.after);
        else if (entry.isChanged && entry.before) store.Remove(path);
    }
    for (const auto& [path, entry] : files) {
        if (!entry.isChanged) continue;
        // A removed file has no `after` to read, so this is tested first. Without new bytes,
        // `after` lacks them and can't go through `PutFile`, so only the facts are written.
        if (!entry.after) store.RemoveFile(path);
        else if (entry.hasNewBytes) store.PutFile(path, *entry.after);
        else store.SetFacts(path, entry.after->facts);
    }
}

} // namespace services::backend
