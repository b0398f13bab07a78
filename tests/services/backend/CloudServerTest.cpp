#include "services/backend/tree/JsonText.h"
#include "services/realtime/protocol/Messages.h"
#include "tests/services/backend/TestBackend.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <fstream>
#include <random>

using namespace services::backend;
using services::CloudLink;
using services::Failure;

namespace {

class CloudServerTest : public OnEachDatabase {
protected:
    CloudPlayer Connect(const std::string& secret) { return {CloudLink::Open(server->address), secret}; }
    TestDatabase::Outcome RunWithFile(const std::string& command, const std::string& text) {
        std::ofstream(database.folder / "input.json") << text;
        return database.Run(command + " input.json");
    }

    std::unique_ptr<RunningServer> server = database.StartServer({.keepsLog = true});
};
ON_BOTH_DATABASES(CloudServerTest);

} // namespace

TEST_P(CloudServerTest, AcceptsLargeSaves) {
    CloudPlayer anna = Connect("anna");
    anna.SignInAnonymously();
    const std::string saves = "saves/" + anna.account, megabyte = '"' + std::string((1 << 20) - 2, 'x') + '"';
    EXPECT_EQ(anna.WriteAll(services::Database::Changes().Set(saves + "/a", megabyte).Set(saves + "/b", megabyte)),
              Failure::None);
    EXPECT_TRUE(anna.Read(saves) == json::Object({{"a", megabyte}, {"b", megabyte}}));
    EXPECT_EQ(Connect("").Ask(Call{"/api/alert", megabyte}).failure, Failure::Unreachable);
    EXPECT_NE(server->Log().find("too long"), std::string::npos);
}

TEST_P(CloudServerTest, RunsOperatorsCommands) {
    CloudPlayer anna = Connect("anna");
    anna.TakeName("Anna");
    const int inbox = anna.Send(Listen{"inbox/" + anna.id});
    anna.Await(inbox);
    anna.Ask(Call{"/api/alert", "The save has failed"});

    for (const char* wrong : {"grant Nobody coins=5", "grant Anna coins=-5", "grant Anna coins=5x", "grant Anna gold=5",
                              "grant Anna cardID=3", "grant Anna", "publish missing.json", "publish .", "explode"})
        EXPECT_GT(database.Run(wrong).status, 0) << wrong;
    for (const char* wrong : {"", "[]", "{"}) EXPECT_EQ(RunWithFile("publish", wrong).status, 1) << wrong;
    const std::string metadata = R"("metadata":{"enable":true,"valid_until":"2027-01-31"})";
    for (const std::string& wrong : std::vector<std::string>{
             R"({"code":"gift","record":{"coins":5}})",
             R"({"code":"gift","record":{"metadata":{"valid_until":"2027-02-31"}}})",
             R"({"code":"a/b","record":{)" + metadata + "}}",
             R"({"code":"gift","record":{"coin":5,)" + metadata + "}}",
             R"({"code":"gift","record":{"coins":"5",)" + metadata + "}}",
             R"({"code":"gift","record":{"coins":5,"grant_korvane_pass":true,)" + metadata + "}}",
             R"({"code":"gift","record":{"coins":5,"chests":[{"chest_id":2,"amount":1}],)" + metadata + "}}",
             R"({"code":"gift","record":{"chests":[{"chest_id":2,"amount":3}],)" + metadata + "}}",
             R"({"code":"gift","record":{"nof_rare":1,"cards_package":[{"card_id":3,"amount":1}],)" + metadata + "}}",
             R"({"code":"gift","record":{"cards_package":[{"card_id":0,"amount":1}],)" + metadata + "}}",
             R"({"code":"gift","nicknames":["Anna","Nobody"],"record":{)" + metadata + "}}",
         })
        EXPECT_EQ(RunWithFile("promo", wrong).status, 1) << wrong;
    for (const std::string& untouched :
         std::vector<std::string>{"settings", "promo_prod/gift", "pending_claims/anna", "inbox/" + anna.id})
        EXPECT_EQ(anna.Read(untouched), std::nullopt);

    EXPECT_EQ(RunWithFile("publish", R"({"a.b": 1})").status, 0);
    EXPECT_EQ(Connect("").Read("settings"), R"({"a.b":1})");
    EXPECT_EQ(
        RunWithFile("promo", R"({"code":"Gift","nicknames":["ANNA"],"record":{"coins":5,)" + metadata + "}}").status,
        0);
    EXPECT_EQ(anna.Read("promo_prod/gift/metadata/valid_until"), "639370367999999999");
    EXPECT_EQ(anna.Read("pending_claims/anna"), R"("gift")");
    EXPECT_EQ(database.Run("grant anna coins=500 noads=true").status, 0);
    EXPECT_TRUE(anna.Await(inbox).found.at(0).value.ends_with(
        R"({"data":{"coins":"500","noads":"true"},"from":"korvane-backend"}})"));
    EXPECT_TRUE(database.Run("alerts").printed.ends_with(anna.id + " The save has failed\n"));
}

TEST_P(CloudServerTest, OperatorCanRemoveName) {
    CloudPlayer rude = Connect("rude"), anna = Connect("anna");
    rude.TakeName("Rude"), anna.TakeName("Anna");
    const std::string band = "/6_0/metadata/PvP/b";
    for (auto* player : {&rude, &anna}) {
        const std::string name = player == &rude ? "Rude" : "Anna";
        EXPECT_EQ(player->Write("pvp/s1/" + name, R"({"trophies":9,"nickname":")" + name + "\"}"), Failure::None);
    }
    const auto handIn = services::Database::Changes()
                            .Set("cassettes_user" + band + "/his", R"({"player_name":"Rude"})")
                            .Upload("recordings/PvP/his", "tape");
    EXPECT_EQ(rude.WriteAll(handIn), Failure::None);

    EXPECT_TRUE(database.Run("remove rude").printed.starts_with("Removed rude"));
    EXPECT_TRUE(database.Run("remove Admin").printed.starts_with("No player has the name"));
    EXPECT_GT(database.Run("remove a.b").status, 0);
    EXPECT_GT(database.Run("grant Rude coins=5").status, 0);
    const Reply board = anna.Ask(ReadLast{"pvp/s1", "trophies", 20});
    ASSERT_EQ(board.found.size(), 1u);
    EXPECT_EQ(board.found.front().key, "Anna");
    EXPECT_EQ(anna.Read("cassettes" + band), std::nullopt);
    EXPECT_EQ(anna.Read("cassettes_user" + band), std::nullopt);
    EXPECT_FALSE(anna.Ask(Read{{{Place::Kind::File, "recordings/PvP/his"}}}).found.at(0).exists);
    for (const char* name : {"Rude", "ADMIN"})
        for (auto* player : {&rude, &anna}) EXPECT_FALSE(player->TakeName(name)) << name;
    EXPECT_EQ(rude.WriteAll(handIn), Failure::Refused) << "the name must not come back with a recording";
    EXPECT_TRUE(rude.TakeName("Polite"));
}

TEST_P(CloudServerTest, RefusesUnknownDatabaseVersion) {
    server.reset();
    Store store(database.Open());
    store.Transaction({"schema"}, [&] { store.Put("schema", {"99"}); });
    const TestDatabase::Outcome outcome = database.Run("--listen 127.0.0.1 --port 0");
    EXPECT_EQ(outcome.status, 1);
    EXPECT_EQ(outcome.printed,
              "korvane-server: Can't use the cloud's database: it was created by another version of this program\n");
    const TestDatabase unused(DatabaseKind::Sqlite); // as if --data were forgotten
    EXPECT_TRUE(unused.Run("alerts").printed.starts_with(". had no cloud yet."));
    EXPECT_EQ(unused.Run("alerts").printed, "No alerts.\n");
}

TEST_P(CloudServerTest, KillLosesNoConfirmedWrite) {
    constexpr int players = 4, parts = 4, aheadOfAnswers = 3;
    struct Writer {
        std::string token, account;
        int confirmed = 0, sent = 0;
    } writers[players];
    std::mt19937 chance(RepeatCount("KORVANE_SEED", 1));
    const auto partOf = [](const Writer& writer, int part) {
        return fmt::format("saves/{}/part{}", writer.account, part);
    };

    for (int kills = RepeatCount("KORVANE_KILLS", 4); kills >= 0; --kills) {
        std::vector<CloudPlayer> connected;
        for (Writer& writer : writers) {
            CloudPlayer& player = connected.emplace_back(Connect(""));
            const Reply user =
                player.Ask(SignInTo{writer.token.empty() ? SignInTo::By::Nothing : SignInTo::By::Token, writer.token});
            if (writer.token.empty()) writer = {TextIn(user, "token"), TextIn(user, "id")};

            Read all{{{Place::Kind::File, writer.account + "/file"}}};
            for (int part = 0; part < parts; ++part) all.places.push_back({Place::Kind::Node, partOf(writer, part)});
            const Reply copy = player.Ask(all);
            ASSERT_TRUE(copy) << copy.text;
            const int version = std::atoi(copy.found.front().value.c_str());
            ASSERT_GE(version, writer.confirmed);
            for (const Found& part : copy.found) ASSERT_EQ(std::atoi(part.value.c_str()), version);
        }
        if (kills == 0) break;

        std::deque<std::tuple<int /*player*/, int /*request*/, int /*version*/>> underWay;
        const auto takeAnswer = [&] {
            const auto [player, request, version] = underWay.front();
            underWay.pop_front();
            if (connected[player].Await(request)) writers[player].confirmed = version;
        };
        for (int left = 20 + chance() % 40; left > 0; --left) {
            Writer& writer = writers[left % players];
            const std::string version = std::to_string(++writer.sent);
            services::Database::Changes upload;
            upload.Upload(writer.account + "/file", version + std::string(30'000, ' '));
            for (int part = 0; part < parts; ++part) upload.Set(partOf(writer, part), version);
            underWay.emplace_back(left % players, connected[left % players].Send(upload.request), writer.sent);
            if (underWay.size() > players * aheadOfAnswers) takeAnswer();
        }
        std::this_thread::sleep_for(std::chrono::microseconds(chance() % 3000));
        server->Signal(SIGKILL);
        while (!underWay.empty()) takeAnswer();
        server.reset();
        server = database.StartServer();
    }
    for (const Writer& writer : writers) EXPECT_GT(writer.confirmed, 0);
}
