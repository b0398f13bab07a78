#include "services/database/Database.h"
#include "services/storage/FileStorage.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

/// Asks, plays until the answer is there, and gives it as a text.
template <class T> std::string AnswerTo(GameDriver& game, const std::function<void(Callback<T>)>& question) {
    const Awaited<T> answer = Ask<T>(question);
    EXPECT_FALSE(answer->has_value()) << "answers come in a later frame";
    game.WaitUntil([&] { return answer->has_value(); });
    if (!**answer) return "failed";
    if constexpr (std::is_same_v<T, std::string>) return *(*answer)->value;
    else return "done";
}

} // namespace

TEST(Cloud, DatabaseGivesBackWhatWasWritten) {
    GameDriver game;
    Database& database = Database::Instance();
    EXPECT_EQ(AnswerTo<Nothing>(game, [&](auto done) { database.Write("saves/a/record", R"({"level": 3})", done); }),
              "done");
    EXPECT_EQ(AnswerTo<std::string>(game, [&](auto done) { database.Read("saves/a/record/level", done); }), "3");
    EXPECT_EQ(AnswerTo<Nothing>(game, [&](auto done) { database.Write("saves/a/record", "no JSON", done); }), "failed");
    EXPECT_EQ(AnswerTo<Nothing>(game, [&](auto done) { database.Delete("saves/a", done); }), "done");
    EXPECT_EQ(AnswerTo<std::string>(game, [&](auto done) { database.Read("saves/a/record", done); }), "failed");
}

TEST(Cloud, FilesStayInTheirFolder) {
    GameDriver game;
    FileStorage& storage = FileStorage::Instance();
    EXPECT_EQ(AnswerTo<Nothing>(game,
                                [&](auto done) {
                                    storage.Upload("a/gde.save", "bytes", {{"version", "6.0"}}, done);
                                }),
              "done");
    EXPECT_EQ(AnswerTo<std::string>(game, [&](auto done) { storage.Download("a/gde.save", done); }), "bytes");
    for (const char* outside : {"../prefs.json", "/etc/hostname", "a/../../prefs.json", ""})
        EXPECT_EQ(AnswerTo<std::string>(game, [&](auto done) { storage.Download(outside, done); }), "failed")
            << outside;
    storage.trouble.delaySeconds = 2;
    const double asked = engine::Time::Real();
    AnswerTo<Nothing>(game, [&](auto done) { storage.Delete("a/gde.save", done); });
    EXPECT_GE(engine::Time::Real() - asked, 2);
}
