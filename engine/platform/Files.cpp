#include "engine/platform/Files.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"

#include <array>
#include <cerrno>
#include <fcntl.h>
#include <mutex>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <system_error>
#include <unistd.h>

namespace engine {
namespace fs = std::filesystem;

namespace {

[[noreturn]] void Fail(const char* what, const fs::path& path) {
    throw std::system_error(errno, std::generic_category(), what + (" " + path.string()));
}

/// An open file or folder, which is closed even if an exception is thrown.
class Descriptor {
public:
    Descriptor(const fs::path& path, int flags) : number(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() {
        if (number >= 0) close(number);
    }
    const int number;
};

void WriteAll(int file, std::string_view bytes, const fs::path& path) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) Fail("Can't write", path);
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
}

/// Flushes the folder that contains a file. Only then is the file's new name on the disk.
void FlushFolderOf(const fs::path& path) {
    const fs::path folder = path.has_parent_path() ? path.parent_path() : fs::path(".");
    const Descriptor opened(folder, O_RDONLY | O_DIRECTORY);
    if (opened.number < 0 || fsync(opened.number) != 0) Fail("Can't flush the folder", folder);
}

/// Returns the mutex for a file. Threads that write the same file must take turns, since they share its temporary file.
std::mutex& TurnFor(const fs::path& path) {
    static auto* turns = new std::array<std::mutex, 16>;
    return (*turns)[fs::hash_value(path) % turns->size()];
}

fs::path WriteTemporary(const fs::path& path, std::string_view bytes, bool flushes) {
    if (path.has_parent_path()) fs::create_directories(path.parent_path());
    fs::path temporary = path;
    temporary += ".tmp";
    try {
        const Descriptor file(temporary, O_WRONLY | O_CREAT | O_TRUNC);
        if (file.number < 0) Fail("Can't create", temporary);
        WriteAll(file.number, bytes, temporary);
        if (flushes && fsync(file.number) != 0) Fail("Can't flush", temporary);
    } catch (...) {
        unlink(temporary.c_str()); // don't leave half a file behind on a full disk
        throw;
    }
    return temporary;
}

void Replace(const fs::path& path, const fs::path& by) {
    if (rename(by.c_str(), path.c_str()) != 0) Fail("Can't replace", path);
}

void KeepPrevious(const fs::path& path) {
    const fs::path previous = PreviousPath(path);
    // Give the old content a second name, so that neither the path nor its copy is ever without a file.
    fs::path second = previous;
    second += ".tmp";
    unlink(second.c_str());
    if (link(path.c_str(), second.c_str()) == 0) {
        if (rename(second.c_str(), previous.c_str()) != 0) Fail("Can't keep", previous);
        unlink(second.c_str()); // renaming does nothing, and leaves both names, if they belong to the same file
        return;
    }
    if (errno == ENOENT) return;
    std::error_code noLinksHere;
    fs::copy_file(path, previous, fs::copy_options::overwrite_existing, noLinksHere);
    if (noLinksHere) Log::Warning("No previous copy of {}: {}", path.string(), noLinksHere.message());
}

fs::path AsidePath(fs::path path) { return path += ".damaged-" + std::to_string(Clock::SystemUtcTicks()); }

} // namespace

FileContent ReadFile(const fs::path& path) {
    using Status = FileContent::Status;
    const auto unreadable = [] { return FileContent{Status::Unreadable, {}, std::generic_category().message(errno)}; };

    const Descriptor file(path, O_RDONLY);
    if (file.number < 0) return errno == ENOENT || errno == ENOTDIR ? FileContent{} : unreadable();

    FileContent content{Status::Read, {}, {}};
    struct stat about {};
    if (fstat(file.number, &about) == 0 && about.st_size > 0)
        content.bytes.reserve(static_cast<std::size_t>(about.st_size));
    std::array<char, 65536> part;
    while (true) {
        const ssize_t count = read(file.number, part.data(), part.size());
        if (count == 0) return content;
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return unreadable();
        content.bytes.append(part.data(), static_cast<std::size_t>(count));
    }
}

void WriteFile(const fs::path& path, std::string_view bytes, PreviousCopy previous) {
    const std::lock_guard turn(TurnFor(path));
    const fs::path temporary = WriteTemporary(path, bytes, true);
    if (previous == PreviousCopy::Keep) KeepPrevious(path);
    Replace(path, temporary);
    FlushFolderOf(path);
}

void WriteFileUnsynced(const fs::path& path, std::string_view bytes) {
    const std::lock_guard turn(TurnFor(path));
    Replace(path, WriteTemporary(path, bytes, false));
}

fs::path PreviousPath(const fs::path& path) {
    fs::path previous = path;
    previous += ".old";
    return previous;
}

fs::path MoveAside(const fs::path& path) {
    const fs::path aside = AsidePath(path);
    std::error_code error;
    fs::rename(path, aside, error);
    return error ? fs::path() : aside;
}

fs::path CopyAside(const fs::path& path) {
    const fs::path aside = AsidePath(path);
    std::error_code error;
    fs::create_hard_link(path, aside, error); // needs no disk space
    if (error) fs::copy_file(path, aside, error);
    return error ? fs::path() : aside;
}

void RemoveFile(const fs::path& path) {
    if (unlink(path.c_str()) == 0) FlushFolderOf(path);
    else if (errno != ENOENT) Fail("Can't remove", path);
}

bool CanWriteIn(const fs::path& folder) {
    const fs::path probe = folder / "probe.tmp";
    const Descriptor file(probe, O_WRONLY | O_CREAT | O_TRUNC);
    const bool written = file.number >= 0 && write(file.number, "?", 1) == 1;
    unlink(probe.c_str());
    return written;
}

std::int64_t WrittenAtUtcTicks(const fs::path& path) {
    struct stat about {};
    if (stat(path.c_str(), &about) != 0) return 0;
    return Clock::ticksAtUnixEpoch + about.st_mtim.tv_sec * Clock::ticksPerSecond + about.st_mtim.tv_nsec / 100;
}

std::int64_t FreeSpace(const fs::path& folder) {
    struct statvfs about {};
    if (statvfs(folder.c_str(), &about) != 0) return 0;
    return static_cast<std::int64_t>(about.f_bavail) * static_cast<std::int64_t>(about.f_frsize);
}

} // namespace engine
