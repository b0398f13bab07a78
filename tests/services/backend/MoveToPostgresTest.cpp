/*
 * Checks that the shell commands in the operators' guide move a SQLite database to PostgreSQL
 * without loss. The fixture's `database` is the target, and the test fills a second one as the
 * source. A shell runs the commands in the source's folder, then both databases are read as lists
 * of rows and compared. The target needs its tables before the copy.
 */
#include "services/backend/storage/Store.h"
#include "tests/services/backend/TestBackend.h"

#include <cstdlib>
#include <fmt/format.h>
#include <fstream>

using namespace services::backend;

namespace {

class MoveToPostgres : public OnEachDatabase {
protected:
    /// Returns the commands in the operators' guide that copy everything.
    static std::string CommandsOfGuide() {
        const auto tests = std::filesystem::read_symlink("/proc/self/exe").replace_filename("test-files");
        std::ifstream guide(canonical(tests).parent_path() / "docs/server.md");
        std::string commands;
        // Collects from the first line that ends with <<'END' through the line END. substr(4) cuts
        // off the indentation, and throws if a collected line has fewer than four characters.
        for (std::string line; std::getline(guide, line) && !commands.ends_with("\nEND\n");)
            if (!commands.empty() || line.ends_with("<<'END'")) commands += line.substr(4) + '\n';
        return commands;
    }
    /// Runs these commands in the folder of `from`. Returns whether they have succeeded.
    bool Copy(const TestDatabase& from) const {
        // The temporary stream is closed at the end of this statement, so the shell finds the
        // whole script.
        std::ofstream(from.folder / "copy.sh") << CommandsOfGuide();
        return std::system(fmt::format("cd '{}' && KORVANE_DATABASE='{}' sh copy.sh >copy.log 2>&1",
                                       from.folder.string(), database.address)
                               .c_str()) == 0;
    }
    static std::vector<std::string> Everything(const TestDatabase& database) {
        std::vector<std::string> rows;
        const auto add = [&](const Sql::Columns& row) {
            std::string& all = rows.emplace_back();
            // Columns 0 to 4 are read as text, 5 and 6 as numbers, so both queries must return
            // seven columns in this order. The row of a node with score 7 ends in 7|0|.
            for (int text = 0; text < 5; ++text) all.append(row.Text(text)) += '|';
            for (int number = 5; number < 7; ++number) all += std::to_string(row.Number(number).value_or(-1)) + '|';
        };
        const auto sql = database.Open();
        sql->Run("SELECT path, value, coalesce(list, 'none'), coalesce(player, 'none'), coalesce(account, 'none'), "
                 "score, 0 FROM nodes ORDER BY path",
                 {}, add);
        sql->Run("SELECT path, facts, bytes, coalesce(player, 'none'), coalesce(account, 'none'), created, updated "
                 "FROM files ORDER BY path",
                 {}, add);
        return rows;
    }
};
INSTANTIATE_TEST_SUITE_P(Cloud, MoveToPostgres, testing::Values(DatabaseKind::Postgres),
                         testing::PrintToStringParamName());

} // namespace

TEST_P(MoveToPostgres, GuideKeepsEverything) {
    const TestDatabase old(DatabaseKind::Sqlite);
    const std::string text = R"("Größe, \"मीरा\" \\ 'x' 微笑 $HOME `id`")";
    std::string bytes;
    for (int byte = 0; byte < 256; ++byte) bytes += static_cast<char>(byte);
    {
        Store store(old.Open());
        store.Transaction({"all"}, [&] {
            // A copy that parses and reprints the JSON would show here, for example by turning
            // 1.10 into 1.1.
            store.Put("saves/a/Save", {"{\"a\":\r\n" + text + ",\n\"b\": 1.10}"});
            store.Put("pvp/s1/A,b \"c", {"\"\"", "pvp/s1", 7, {"player", "account"}});
            store.PutFile("a/empty", {.facts = "{}", .createdMs = 1, .updatedMs = 2, .owner = {"player", ""}});
            store.PutFile("a/मीरा", {.bytes = bytes, .facts = "{\"a\":" + text + "}", .owner = {"", "account"}});
        });
    }
    EXPECT_EQ(database.Run("alerts").printed, "No alerts.\n"); // creates the tables
    ASSERT_TRUE(Copy(old));
    // Two empty databases would be equal too, hence the count.
    EXPECT_EQ(Everything(old).size(), 5u);
    EXPECT_EQ(Everything(database), Everything(old));

    {
        Store store(database.Open());
        store.Transaction({"all"}, [&] { store.Put("saves/a/Save", {"2"}); });
    }
    const std::vector<std::string> later = Everything(database);
    // The rows are compared as well, because a failing script could still have changed some of
    // them.
    EXPECT_FALSE(Copy(old));
    EXPECT_EQ(Everything(database), later) << "a second copy must not replace what players have done since";
}
