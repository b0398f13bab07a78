#pragma once

#include "services/backend/storage/Store.h"

#include <map>

namespace services::backend {

/// The store as a write would leave it. The rules judge the draft; the store isn't touched before they all agree.
class Draft {
public:
    explicit Draft(Store& store) : store(store) {}

    template <class T> struct Entry {
        std::optional<T> before, after;
        bool isChanged = false;
    };
    struct FileEntry : Entry<File> {
        bool hasNewBytes = false; ///< Those of other files aren't read.
    };
    /// Entries stay where they are while others are added.
    Entry<Row>& RowAt(const std::string& path);
    FileEntry& FileAt(const std::string& path);
    void PutRow(const std::string& path, Row row);
    void RemoveRow(const std::string& path);
    void RemoveFile(const std::string& path);

    /// The paths of the rows that would be there.
    std::vector<std::string> Below(const std::string& path);
    std::int64_t CountBelow(const std::string& path);
    std::int64_t CountFilesBeginning(const std::string& start);

    std::vector<std::string> ChangedRows() const;
    std::vector<std::string> ChangedFiles() const;
    /// By how many bytes the store would grow, where a new row or file weighs this much besides.
    double Growth(double bytesPerRow) const;

    void Apply();

private:
    Store& store;
    std::map<std::string, Entry<Row>> rows;
    std::map<std::string, FileEntry> files;
};

} // namespace services::backend
