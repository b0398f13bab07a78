/*
 * Keeps hard links to what was flushed in a folder named "promises" and uses them to undo the rest
 * in CutPower. The replaced fsync adds a link for a flushed file, or a new list of names for the
 * flushed folder. The watched folder and the counters are globals, so only one disk can be active
 * at a time. A forked child inherits them, and the links it makes remain after it is killed.
 */
#include "tests/persistence/ForgetfulDisk.h"

#include "engine/core/Random.h"

#include <atomic>
#include <csignal>
#include <fcntl.h>
#include <set>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

fs::path watched, notes;
// From 0, the first flush counts down to -1, so no kill happens until a positive number is set.
std::atomic<int> flushesLeft = 0;
thread_local int flushesOfThisThread = 0;

// Names the note by inode, so the promise follows a file through renames. The link also keeps the
// inode in use, so a new file can't get the number and inherit the promise.
fs::path NoteOfContent(const fs::path& file) {
    struct stat about {};
    stat(file.c_str(), &about);
    return notes / ("content-" + std::to_string(about.st_ino));
}

void PromiseContent(const fs::path& file) {
    std::error_code promisedBefore;
    // Fails if an earlier flush already made the link, which is fine, so the error is ignored.
    fs::create_hard_link(file, NoteOfContent(file), promisedBefore);
}

/// Records which names the folder contains. Writes the new list beside the old one and then swaps them, since the
/// process may be killed in the middle.
void PromiseNames() {
    // Holds the list from before the last exchange, or a partial one left by a kill.
    const fs::path next = notes / "next";
    fs::remove_all(next);
    fs::create_directory(next);
    // Folders can't be hard-linked; the error is ignored and they are left out.
    std::error_code noPlainFile;
    for (const auto& file : fs::directory_iterator(watched))
        fs::create_hard_link(file, next / file.path().filename(), noPlainFile);
    if (renameat2(AT_FDCWD, next.c_str(), AT_FDCWD, (notes / "names").c_str(), RENAME_EXCHANGE) != 0) std::abort();
}

void PromiseAll() {
    fs::remove_all(notes);
    // The exchange in PromiseNames needs an existing "names".
    fs::create_directories(notes / "names");
    for (const auto& file : fs::directory_iterator(watched)) PromiseContent(file);
    PromiseNames();
}

} // namespace

/// These replace the system's functions in the whole test program.
extern "C" int fdatasync(int descriptor) {
    ++flushesOfThisThread;
    return static_cast<int>(syscall(SYS_fdatasync, descriptor));
}
extern "C" int fsync(int descriptor) {
    ++flushesOfThisThread;
    // Comes before the promise is noted, so the flush that is cut off doesn't count.
    if (--flushesLeft == 0) raise(SIGKILL);
    if (watched.empty()) return static_cast<int>(syscall(SYS_fsync, descriptor));
    const fs::path path = fs::read_symlink("/proc/self/fd/" + std::to_string(descriptor));
    if (path == watched) PromiseNames();
    else if (path.parent_path() == watched) PromiseContent(path);
    return 0;
}

ForgetfulDisk::ForgetfulDisk(const fs::path& folder) {
    watched = fs::canonical(folder);
    notes = watched.parent_path() / "promises";
    PromiseAll();
}

ForgetfulDisk::~ForgetfulDisk() { watched.clear(); }

void ForgetfulDisk::KillBeforeFlush(int n) { flushesLeft = n; }
int ForgetfulDisk::FlushesOfThisThread() { return flushesOfThisThread; }

void ForgetfulDisk::CutPower(engine::Random& random) const {
    std::set<fs::path> names;
    // Includes promised names that are now missing, since a removal that wasn't flushed may be
    // undone.
    for (const fs::path& folder : {watched, notes / "names"})
        for (const auto& file : fs::directory_iterator(folder))
            if (file.is_regular_file()) names.insert(file.path().filename());
    for (const fs::path& name : names) {
        const fs::path file = watched / name, promised = notes / "names" / name;
        // In half of the cases the name goes back to its last flushed state: the old file returns,
        // or a new name disappears.
        if (random.Range(0, 2) == 0) {
            fs::remove(file);
            if (fs::exists(promised)) fs::create_hard_link(promised, file);
        }
        // Content that was never flushed loses its second half, so 101 bytes become 50.
        if (fs::exists(file) && !fs::exists(NoteOfContent(file))) fs::resize_file(file, fs::file_size(file) / 2);
    }
    // What survived the cut is on the disk, so it counts as flushed from now on.
    PromiseAll();
}
