#include "services/database/Database.h"
#include "services/storage/FileStorage.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

using Stored = std::optional<std::string>;

/// Asks, plays until the answer is there, and gives it as a text.
template <class T> std::string AnswerTo(GameDriver& game, const std::function<void(Callback<T>)>& question) {
    const Awaited<T> answer = Ask<T>(question);
    EXPECT_FALSE(answer->has_value()) << "answers come in a later frame";
    game.WaitUntil([&] { return answer->has_value(); });
    if (!**answer) return "failed";
    if constexpr (std::is_same_v<T, Stored>) return (*answer)->value->value_or("not there");
    else if constexpr (std::is_same_v<T, bool>) return *(*answer)->value ? "changed" : "left";
    else return "done";
}

} // namespace

TEST(Cloud, DatabaseGivesBackWhatWasWritten) {
    GameDriver game;
    Database& database = Database::Instance();
    EXPECT_EQ(AnswerTo<Nothing>(game, [&](auto done) { database.Write("saves/a/record", R"({"level": 3})", done); }),
              "done");
    EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { database.Read("saves/a/record/level", done); }), "3");
    EXPECT_EQ(AnswerTo<Nothing>(game, [&](auto done) { database.Write("saves/a/record", "no JSON", done); }), "failed");
    EXPECT_EQ(AnswerTo<Nothing>(game, [&](auto done) { database.Delete("saves/a", done); }), "done");
    EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { database.Read("saves/a/record", done); }), "not there");
    database.trouble.error = "no connection";
    EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { database.Read("saves/a/record", done); }), "failed");
}

TEST(Cloud, TransactionsThatOverlapLoseNothing) {
    GameDriver game;
    Database& database = Database::Instance();
    const auto upToTwo = [](const Stored& count) {
        return count == "2" ? Stored() : std::to_string(std::stoi(count.value_or("0")) + 1);
    };
    database.Transact("arenas/3/count", upToTwo, {});
    EXPECT_EQ(AnswerTo<bool>(game, [&](auto done) { database.Transact("arenas//3/count/", upToTwo, done); }),
              "changed");
    EXPECT_EQ(AnswerTo<bool>(game, [&](auto done) { database.Transact("arenas/3/count", upToTwo, done); }), "left");
    EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { database.Read("arenas", done); }), R"({"3":{"count":2}})");
}

TEST(Cloud, FilesStayInTheirFolder) {
    GameDriver game;
    FileStorage& storage = FileStorage::Instance();
    EXPECT_EQ(AnswerTo<Nothing>(game,
                                [&](auto done) {
                                    storage.Upload("a/gde.save", "bytes", {{"version", "6.0"}}, done);
                                }),
              "done");
    EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { storage.Download("a/gde.save", 5, done); }), "bytes");
    EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { storage.Download("a/gde.save", 4, done); }), "failed");
    EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { storage.Download("a/other", 5, done); }), "not there");
    for (const char* outside : {"../prefs.json", "/etc/hostname", "a/../../prefs.json", ""})
        EXPECT_EQ(AnswerTo<Stored>(game, [&](auto done) { storage.Download(outside, 100, done); }), "failed")
            << outside;
    storage.trouble.delaySeconds = 2;
    const double asked = engine::Time::Real();
    AnswerTo<Nothing>(game, [&](auto done) { storage.Delete("a/gde.save", done); });
    EXPECT_GE(engine::Time::Real() - asked, 2);
}
