#pragma once

#include "services/backend/storage/Store.h"

#include <map>

namespace services::backend {

/// The state that the store would have after a write. The store only changes with `Apply`.
class Draft {
public:
    explicit Draft(Store& store) : store(store) {}

    template <class T> struct Entry {
        std::optional<T> before, after;
        bool isChanged = false;
    };
    struct FileEntry : Entry<File> {
        bool hasNewBytes = false; ///< If false, `after` has no bytes, because unchanged bytes aren't read.
    };
    /// References to entries stay valid when others are added.
    Entry<Row>& RowAt(const std::string& path);
    FileEntry& FileAt(const std::string& path);
    void PutRow(const std::string& path, Row row);
    void RemoveRow(const std::string& path);
    void RemoveFile(const std::string& path);

    /// Returns the paths of all rows below `path` after the write.
    std::vector<std::string> Below(const std::string& path);
    std::int64_t CountBelow(const std::string& path);
    std::int64_t CountFilesBeginning(const std::string& start);

    std::vector<std::string> ChangedRows() const;
    std::vector<std::string> ChangedFiles() const;
    /// Returns the total growth of all rows and files that grow, in bytes. Counts `bytesPerRow` extra for each new one.
    double Growth(double bytesPerRow) const;

    /// Returns false if another program is changing this row.
    bool TryLock(const std::string& row);
    /// Throws `RefusedRequest` if another program is changing one of these rows or files.
    void Apply();

private:
    Store& store;
    std::map<std::string, Entry<Row>> rows;
    std::map<std::string, FileEntry> files;
};

} // namespace services::backend
