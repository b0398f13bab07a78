#include "engine/platform/Files.h"
#include "engine/core/Time.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"

#include <fstream>
#include <gtest/gtest.h>
#include <thread>

using namespace engine;
namespace fs = std::filesystem;

namespace {

class Files : public testing::Test {
protected:
    void SetUp() override {
        Folders::SetRoot(root);
        Prefs::Forget();
    }
    void TearDown() override { fs::remove_all(root); }
    static std::size_t FilesIn(const fs::path& folder) {
        return static_cast<std::size_t>(std::distance(fs::directory_iterator(folder), fs::directory_iterator()));
    }
    const fs::path root = fs::temp_directory_path() / ("korvane-files-" + std::to_string(getpid()));
};

TEST_F(Files, WritingReplacesOldFile) {
    const fs::path path = Folders::Data() / "new" / "save";
    EXPECT_EQ(ReadFile(path).status, FileContent::Status::Missing);
    WriteFile(path, "first");
    WriteFile(path, std::string("se\0cond", 7));
    EXPECT_EQ(ReadFile(path).bytes, std::string("se\0cond", 7));
    EXPECT_EQ(FilesIn(path.parent_path()), 1u);
}

TEST_F(Files, PreviousContentIsKeptIfAsked) {
    const fs::path path = Folders::Data() / "save";
    for (const char* content : {"one", "two", "three"}) WriteFile(path, content, PreviousCopy::Keep);
    EXPECT_EQ(ReadFile(path).bytes, "three");
    EXPECT_EQ(ReadFile(PreviousPath(path)).bytes, "two");
}

TEST_F(Files, FailedWriteKeepsOldContent) {
    const fs::path path = Folders::Data() / "save";
    WriteFile(path, "good");
    fs::create_directory(Folders::Data() / "save.tmp"); // a folder with the temporary file's name
    EXPECT_THROW(WriteFile(path, "never", PreviousCopy::Keep), std::system_error);
    EXPECT_EQ(ReadFile(path).bytes, "good");
}

TEST_F(Files, UnreadableIsNotMissing) {
    const FileContent folder = ReadFile(Folders::Data());
    EXPECT_EQ(folder.status, FileContent::Status::Unreadable);
    EXPECT_FALSE(folder.error.empty());
    EXPECT_EQ(ReadFile(Folders::Data() / "none" / "at all").status, FileContent::Status::Missing);
}

TEST_F(Files, ConcurrentWritesNeverMix) {
    const fs::path path = Folders::Data() / "save";
    std::vector<std::thread> writers;
    for (char letter : {'a', 'b', 'c', 'd'})
        writers.emplace_back([&path, letter] {
            for (int i = 0; i < 20; ++i) WriteFile(path, std::string(100'000, letter));
        });
    for (std::thread& writer : writers) writer.join();
    const std::string content = ReadFile(path).bytes;
    EXPECT_EQ(content, std::string(100'000, content.at(0)));
}

TEST_F(Files, TimesAreUtcAndFreeSpaceIsKnown) {
    const fs::path path = Folders::Data() / "save";
    WriteFile(path, "now");
    EXPECT_NEAR(static_cast<double>(WrittenAtUtcTicks(path) - Clock::SystemUtcTicks()), 0,
                10.0 * Clock::ticksPerSecond);
    EXPECT_GT(FreeSpace(Folders::Data()), 0);
}

TEST_F(Files, FoldersFollowDesktopSettings) {
    Folders::SetRoot({});
    unsetenv("KORVANE_DATA");
    setenv("HOME", (root / "home").c_str(), 1);
    setenv("XDG_CACHE_HOME", (root / "cache").c_str(), 1);
    setenv("XDG_DATA_HOME", "relative/is/ignored", 1);
    fs::create_directories(root / "home/.local/share/korvane");
    EXPECT_EQ(Folders::Data(), root / "home/.local/share/korvane");
    EXPECT_EQ(Folders::Cache(), root / "cache/korvane");
    EXPECT_EQ(Folders::Temporary(), root / "cache/korvane/temporary");
    for (const fs::path& folder : {Folders::Data(), Folders::Cache()})
        EXPECT_EQ(fs::status(folder).permissions(), fs::perms::owner_all) << "other users can read " << folder;
    setenv("KORVANE_DATA", (root / "second player").c_str(), 1);
    EXPECT_EQ(Folders::Data(), root / "second player/data");
    EXPECT_TRUE(fs::is_directory(Folders::Data()));
}

TEST_F(Files, PrefsSurviveRestart) {
    Prefs::SetInt("coins", 9'007'199'254'740'993);
    Prefs::SetFloat("volume", 1);
    Prefs::SetText("name", "Zoë \"the\" 1st");
    Prefs::SetInt("gone", 1);
    Prefs::Delete("gone");
    WriteFile(Prefs::Path(), Prefs::TakeChanges());
    Prefs::Forget();
    EXPECT_EQ(Prefs::GetInt("coins"), 9'007'199'254'740'993);
    EXPECT_EQ(Prefs::GetFloat("volume"), 1);
    EXPECT_EQ(Prefs::GetText("name"), "Zoë \"the\" 1st");
    EXPECT_FALSE(Prefs::Has("gone"));
    EXPECT_EQ(Prefs::GetInt("name", 7), 7) << "the value has another type";

    Prefs::SetInt("coins", 9'007'199'254'740'993);
    EXPECT_FALSE(Prefs::HasChanges()) << "unchanged values shouldn't be written";
}

TEST_F(Files, DamagedPrefsStartEmptyAndAreKept) {
    std::ofstream(Folders::Data() / "prefs.json") << "{\"coins\": 5";
    EXPECT_EQ(Prefs::GetInt("coins"), 0);
    Prefs::SetInt("coins", 1);
    WriteFile(Prefs::Path(), Prefs::TakeChanges());
    EXPECT_EQ(FilesIn(Folders::Data()), 2u);
}

TEST_F(Files, DamagedPrefsNeverYieldWrongValues) {
    Prefs::SetText("day", "2026-03-01");
    Prefs::SetInt("claims", 11);
    WriteFile(PreviousPath(Prefs::Path()), Prefs::TakeChanges());
    Prefs::SetInt("claims", 47);
    const std::string sound = Prefs::TakeChanges();
    for (std::size_t at = 0; at < sound.size(); ++at) {
        std::string damaged = sound;
        damaged[at] ^= 1;
        std::ofstream(Prefs::Path()) << damaged;
        Prefs::Forget();
        EXPECT_TRUE(Prefs::GetInt("claims") == 47 || Prefs::GetInt("claims") == 11) << damaged;
        EXPECT_EQ(Prefs::GetText("day"), "2026-03-01") << damaged;
    }
}

} // namespace
