#include "game/persistence/files/Journal.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/persistence/files/Gzip.h"
#include "game/persistence/files/SaveProblems.h"

#include <algorithm>
#include <mutex>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;
using Journal::File;
using Json = nlohmann::ordered_json;

namespace {

std::mutex storing; ///< Locked while files are being written.
/// While a journal may exist, `Store` always uses it, because replaying the journal could undo any other write.
bool mayExist = false;

std::mutex looking;          ///< Locked only briefly, so that readers never wait for the disk.
std::vector<File> unwritten; ///< Only changed while both mutexes are locked.

fs::path Path() { return engine::Folders::Data() / "journal"; }

/// Returns the names and contents as CBOR, compressed with gzip for its checksum.
std::string Pack(const std::vector<File>& files) {
    Json all = Json::object();
    for (const File& file : files)
        all[file.path.filename().string()] = Json::binary({file.bytes.begin(), file.bytes.end()});
    std::string packed;
    Json::to_cbor(all, packed);
    return Gzip::Compress(packed);
}

std::vector<File> Unpack(const std::string& journal) {
    std::vector<File> files;
    const Json all = Json::from_cbor(Gzip::Decompress(journal));
    for (const auto& [name, value] : all.items()) {
        const auto& bytes = value.get_binary();
        files.push_back({engine::Folders::Data() / fs::path(name).filename(), {bytes.begin(), bytes.end()}});
    }
    return files;
}

void Write(const File& file) { engine::WriteFile(file.path, file.bytes, engine::PreviousCopy::Keep); }

void SetUnwritten(std::vector<File> files) {
    const std::lock_guard lock(looking);
    unwritten = std::move(files);
}

/// Writes these files from the journal, and deletes the journal once all of them are written.
void WriteOut(std::vector<File> files) {
    std::erase_if(files, [](const File& file) {
        try {
            // Writing the same content twice would also replace the previous copy with it.
            if (engine::ReadFile(file.path).bytes != file.bytes) Write(file);
            return true;
        } catch (const std::exception& failure) {
            engine::Log::Warning("{} can't be written yet, and stays in the journal: {}", file.path.filename().string(),
                                 failure.what());
            return false;
        }
    });
    SetUnwritten(std::move(files));
    if (!unwritten.empty()) return;
    try {
        engine::RemoveFile(Path());
        mayExist = false;
    } catch (const std::exception& failure) {
        engine::Log::Warning("The journal can't be deleted: {}", failure.what());
    }
}

void Commit(std::vector<File> files) {
    mayExist = true;
    engine::WriteFile(Path(), Pack(files));
    WriteOut(std::move(files));
}

std::vector<File> Without(std::vector<File> files, const fs::path& path) {
    std::erase_if(files, [&](const File& each) { return each.path == path; });
    return files;
}

} // namespace

void Journal::Store(const std::vector<File>& files) {
    const std::lock_guard lock(storing);
    if (files.size() == 1 && !mayExist) return Write(files.front()); // writing a single file is atomic
    const fs::path folder = engine::Folders::Data();
    std::vector<File> all = unwritten;
    for (const File& file : files) {
        if (file.path.parent_path() != folder)
            throw std::logic_error(file.path.string() + " isn't one of the player's files");
        all = Without(std::move(all), file.path);
        all.push_back(file);
    }
    Commit(std::move(all));
}

void Journal::Replay() {
    using enum engine::FileContent::Status;
    const std::lock_guard lock(storing);
    SetUnwritten({});
    const engine::FileContent journal = engine::ReadFile(Path());
    mayExist = journal.status != Missing;
    if (journal.status == Missing) return;
    if (journal.status == Unreadable) throw std::runtime_error("the disk can't read the journal: " + journal.error);
    try {
        WriteOut(Unpack(journal.bytes));
    } catch (const std::exception& failure) {
        engine::Log::Warning("The journal is damaged: {}. It is kept as {}.", failure.what(),
                             engine::MoveAside(Path()).filename().string());
        SaveProblems::Report(SaveProblem::Kind::Restored, "journal");
    }
}

std::optional<std::string> Journal::Unwritten(const fs::path& path) {
    const std::lock_guard lock(looking);
    for (const File& file : unwritten)
        if (file.path == path) return file.bytes;
    return std::nullopt;
}

void Journal::Forget(const fs::path& path) {
    const std::lock_guard lock(storing);
    if (mayExist) Commit(Without(unwritten, path));
}
