#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Paths.h"
#include "services/realtime/protocol/Messages.h"
#include "tests/services/backend/TestBackend.h"

#include <fmt/format.h>

using namespace services::backend;
using services::Failure;
using Changes = services::Database::Changes;

namespace {

constexpr Failure allowed = Failure::None, refused = Failure::Refused;

class DatabaseRules : public WithABackend {
protected:
    DatabaseRules() {
        anna.SignInAnonymously();
        ben.SignInAnonymously();
    }
    std::string Filled(const char* pattern) const {
        std::string text = pattern;
        for (const auto& [mark, value] :
             {std::pair("<anna>", anna.id), {"<ben>", ben.id}, {"<her account>", anna.account}})
            for (std::size_t at; (at = text.find(mark)) != text.npos;) text.replace(at, std::strlen(mark), value);
        return text;
    }
    std::vector<std::string> KeysOfBoard(const char* path, const char* orderedBy, int count) {
        std::vector<std::string> keys;
        for (const Found& entry : ben.Ask(ReadLast{path, orderedBy, count}).found) keys.push_back(entry.key);
        return keys;
    }

    static constexpr std::int64_t aDay = 24 * 3600 * 1000;
    /// Returns the changes that store a recording: its metadata at `path`, and its file.
    static Changes Recording(const std::string& path, const std::string& about = R"({"arena":0})") {
        return Changes().Set(path, about).Upload("recordings/PvP/" + std::string(LastKey(path)), "tape");
    }
    static Failure Submit(CloudPlayer& player, const std::string& path) { return player.WriteAll(Recording(path)); }
    static bool HasText(CloudPlayer& reader, const std::string& name) {
        return reader.Ask(Read{{{Place::Kind::File, "recordings/PvP/" + name}}}).found.at(0).exists;
    }

    CloudPlayer anna = cloud.Named("Anna"), ben = cloud.Named("Ben"), nameless = cloud.Connect("");
};
ON_BOTH_DATABASES(DatabaseRules);

} // namespace

TEST_P(DatabaseRules, DecideWhoReadsAndWrites) {
    struct Case {
        const char *path, *value;
        std::string_view writers, readers; // a: Anna, b: Ben, n: the unidentified player
    };
    for (const Case& each : std::initializer_list<Case>{
             {"saves/<her account>/Save", "{}", "a", "a"},
             {"saves/<her account>/Metadata/kcid", R"("x")", "a", "a"},
             {"saves/<her account>", R"({"Quests": 1})", "a", "a"},
             {"saves", "{}", "", ""},
             {"socials/<anna>/onlineTimestamp", "639000000000000001", "a", "ab"},
             {"socials/<anna>/friendRequests/<ben>", "1", "b", "a"},
             {"socials/<anna>/friendRequests/<ben>", "null", "ab", "a"},
             {"socials/<anna>/friendRequests/<ben>", R"("now")", "", "a"},
             {"socials/<anna>/rejectedRequests/<ben>", "1", "b", "a"},
             {"socials/<anna>/rejectedRequests", "null", "a", "a"},
             {"socials/<anna>/incomingMessages/<ben>/17/", R"("Multiplayer,ABCD,eu")", "b", "a"},
             {"socials/<anna>/incomingMessages/<ben>/17", "null", "a", "a"},
             {"socials/<anna>/incomingMessages/<ben>/soon", R"("x")", "", "a"},
             {"socials/<anna>", "null", "", ""},
             {"nicknames/anna/Trophies", "5", "a", "ab"},
             {"nicknames/anna/PhotonUserId", R"("<ben>")", "", "ab"},
             {"nicknames/other", R"({"Nickname": "Anna", "PhotonUserId": "<anna>"})", "", "ab"},
             {"nicknames/ x", R"({"Nickname": " x", "PhotonUserId": "<anna>"})", "", "ab"},
             {"nicknames/x", R"({"Nickname": "x", "PhotonUserId": "<ben>", "PhotonUserId": "<anna>"})", "", "ab"},
             {"nicknames", "null", "", ""},
             {"ids/<anna>", R"("anna")", "a", "ab"},
             {"ids/<anna>", R"("ben")", "", "ab"},
             {"pvp/s3/Anna", R"({"nickname": "Anna", "trophies": 5})", "a", ""},
             {"pvp/s3/Anna", "null", "a", ""},
             {"pvp/s3/<her account>", R"({"nickname": "Ben", "trophies": 5})", "", ""},
             {"pvp/s3/Anna", R"({"nickname": "Anna", "trophies": -1})", "", ""},
             {"pvp/s3/Anna", R"({"nickname": "Anna", "trophies": 2147483648})", "", ""},
             {"coop/s3/Anna1700", R"({"p1": "Anna", "wave": 5})", "a", ""},
             {"coop/s3/Anna1700", R"({"p1": "Anna", "wave": 6})", "", ""},
             {"coop/s3/Ben1700", R"({"p1": "Anna", "wave": 5})", "", ""},
             {"lostDuels/1", R"("<ben>")", "b", "ab"},
             {"lostDuels/1", R"("<anna>")", "", "ab"}, // Ben has lost it first
             {"lostDuels/1", "null", "", "ab"},
             {"promo_prod/gift", "{}", "", "ab"},
             {"promo_prod", "null", "", ""},
             {"pending_claims/anna", R"("")", "a", "a"},
             {"pending_claims/anna", R"("gift")", "", "a"},
             {"inbox/<anna>/1", R"({"from": "korvane-backend"})", "", "a"},
             {"inbox/<anna>/1", "null", "a", "a"},
             {"cassettes_user/6_0/metadata/PvP/b/x", R"({"player_name": "Anna"})", "a", "ab"},
             {"cassettes_user/6_0/metadata/PvP/b/y", R"({"player_name": " Anna "})", "a", "ab"},
             {"cassettes_user/6_0/cassetteCount", "0", "", "ab"},
             {"cassettes/6_0/metadata/PvP/b/z", R"({"player_name": "Anna"})", "", "ab"},
             {"cassettes/6_0/metadata/PvP/b/x", "null", "", "ab"},
             {"settings", "{}", "", "abn"},
             {"accounts/<her account>", "{}", "", ""},
             {"schema", "2", "", ""},
             {"saves/<her account>/a.b", "1", "", ""},
             {"saves/<her account>/a", R"({"a#b": 1})", "", "a"},
         }) {
        for (const auto& [mark, player] : {std::pair('n', &nameless), {'b', &ben}, {'a', &anna}}) {
            SCOPED_TRACE(fmt::format("{} at {} with {}", mark, each.path, each.value));
            const auto verdict = [&](std::string_view who) { return who.find(mark) != who.npos ? allowed : refused; };
            EXPECT_EQ(player->Write(Filled(each.path), Filled(each.value)), verdict(each.writers));
            EXPECT_EQ(TryToRead(*player, Filled(each.path)), verdict(each.readers));
        }
    }
    for (const char* file : {"<her account>/gde.save", "/<her account>_gde.save"}) {
        EXPECT_EQ(anna.WriteAll(Changes().Upload(Filled(file), "x")), allowed);
        EXPECT_EQ(ben.WriteAll(Changes().RemoveFile(Filled(file))), refused);
        EXPECT_EQ(TryToRead(ben, Filled(file), Place::Kind::FileFacts), refused);
    }
    EXPECT_EQ(ben.WriteAll(Changes().Expect(Filled("saves/<her account>/Quests"), "2")), refused)
        << "checking a value counts as reading it";

    const std::string prices = "contents/data";
    EXPECT_EQ(TryToRead(nameless, prices, Place::Kind::File), allowed);
    for (const Changes& change : {Changes().Upload(prices, "x"), Changes().RemoveFile(prices)})
        EXPECT_EQ(anna.WriteAll(change), refused);
}

TEST_P(DatabaseRules, KeepTextsExactAndNestRows) {
    const std::string saves = "saves/" + anna.account;
    const std::string record = R"({"z":639000000000000001,"a":[1.10,{"}":"\"ü"}],"m":{}})";
    anna.Write(saves + "/Save", record);
    anna.Write(saves + "/Save-old", "1");
    anna.Write(saves + "/Metadata/Timestamps/Save", "5");
    anna.Write(saves + "/Metadata/kcid", R"("pc")");
    anna.Write(saves + "/Metadata/Timestamps/Save", "null");
    EXPECT_EQ(anna.Read(saves + "/Save/a"), R"([1.10,{"}":"\"ü"}])");
    EXPECT_EQ(anna.Read(saves + "/Save/z/deeper"), std::nullopt);
    EXPECT_EQ(anna.Read(saves), R"({"Metadata":{"Timestamps":{},"kcid":"pc"},"Save":)" + record + R"(,"Save-old":1})");

    const std::string messages = "socials/" + anna.id + "/incomingMessages";
    for (const char* ticks : {"/1", "/2"}) ben.Write(messages + '/' + ben.id + ticks, R"("hi")");
    EXPECT_EQ(anna.Read(messages), Filled(R"({"<ben>":{"1":"hi","2":"hi"}})"));
}

TEST_P(DatabaseRules, WriteAllOrNothing) {
    const std::string device = "saves/" + anna.account + "/Metadata/kcid", file = anna.account + "/gde.save";
    const auto upload = [&](const services::Database::Stored& expected, const char* text) {
        return Changes().Expect(device, expected).Set(device, text).Upload(file, text);
    };
    EXPECT_EQ(anna.WriteAll(upload(std::nullopt, "1")), allowed);
    EXPECT_EQ(anna.WriteAll(upload(std::nullopt, "2")), Failure::Conflict);
    EXPECT_EQ(anna.WriteAll(upload("1", "3").Set("nicknames/ben", "null")), refused);
    const Reply both = anna.Ask(Read{{{Place::Kind::Node, device}, {Place::Kind::File, file}}});
    EXPECT_EQ(both.found.at(0).value + both.found.at(1).value, "11");
}

TEST_P(DatabaseRules, GivePlayerOneNameAndOneEntry) {
    EXPECT_FALSE(ben.TakeName("ANNA"));
    EXPECT_EQ(ben.Read("ids/" + ben.id), R"("ben")");
    anna.Write("pvp/s1/Anna", R"({"nickname":"Anna","trophies":30})");
    ben.Write("pvp/s1/Ben", R"({"nickname":"Ben","trophies":200})");
    EXPECT_EQ(KeysOfBoard("pvp/s1", "trophies", 20), (std::vector<std::string>{"Anna", "Ben"}));

    EXPECT_TRUE(anna.TakeName("Annie"));
    EXPECT_TRUE(cloud.Connect("third").TakeName("Anna"));
    anna.Write("pvp/s1/" + anna.account, R"({"nickname":"Annie","trophies":1000})");
    EXPECT_EQ(KeysOfBoard("pvp/s1", "trophies", 20), (std::vector<std::string>{"Ben", anna.account}));
    EXPECT_EQ(KeysOfBoard("pvp/s1", "trophies", 1), std::vector{anna.account});
    EXPECT_EQ(ben.Ask(ReadLast{"pvp/s1", "trophies", 21}).failure, refused);
    EXPECT_EQ(ben.Ask(ReadLast{"reports/alert", "trophies", 1}).failure, refused);

    Changes twoNames;
    for (const std::string name : {"x", "y"})
        twoNames.Set("nicknames/" + name, Filled(R"({"PhotonUserId":"<ben>","Nickname":")") + name + "\"}");
    EXPECT_EQ(ben.WriteAll(twoNames), refused);
}

TEST_P(DatabaseRules, PromisedGiftSurvivesRenaming) {
    Operator().Promo(R"({"code": "gift", "nicknames": ["Anna"], "record": {"metadata": {"valid_until": 1}}})");
    EXPECT_TRUE(anna.TakeName("Annie"));
    EXPECT_EQ(anna.Read("pending_claims/annie"), R"("gift")");
    EXPECT_TRUE(ben.TakeName("Anna"));
    EXPECT_EQ(ben.Read("pending_claims/anna"), std::nullopt);

    EXPECT_EQ(anna.Write("nicknames/annie", "null"), allowed);
    EXPECT_TRUE(ben.TakeName("Annie"));
    EXPECT_EQ(ben.Read("pending_claims/annie"), std::nullopt);
}

TEST_P(DatabaseRules, OthersRemoveOnlyStaleRecordings) {
    const std::string shelf = "user_recordings/PvP/0/", other = "user_recordings/PvP/2/";
    const auto hasFile = [&](const std::string& name) { return HasText(ben, name); };
    EXPECT_EQ(Submit(anna, shelf + "played"), allowed);
    EXPECT_EQ(Submit(anna, other + "old"), allowed);
    EXPECT_EQ(Submit(ben, other + "second"), refused) << "their address already has a recording here";
    EXPECT_EQ(Submit(anna, other + "old"), refused);
    EXPECT_EQ(ben.Write(shelf + "played/arena", "1"), refused);
    EXPECT_EQ(ben.Write(shelf + "played/player_wins", "2"), refused);
    EXPECT_EQ(ben.Write(shelf + "played/last_played", "9"), allowed);
    EXPECT_EQ(ben.Write(shelf + "played/last_played", "8"), refused);
    EXPECT_EQ(ben.WriteAll(Changes().RemoveFile("recordings/PvP/played")), refused);
    for (const char* wins : {"1", "2", "3"}) {
        EXPECT_EQ(ben.Write(shelf + "played", "null"), refused) << "counting doesn't make Ben the owner";
        EXPECT_EQ(ben.Write(shelf + "played/player_wins", wins), allowed);
    }
    EXPECT_EQ(ben.Write(shelf + "played", "null"), allowed);
    EXPECT_FALSE(hasFile("played"));

    // Ben can't remove Anna's file by adding metadata for it and deleting that again.
    ben.Write("user_recordings/PvP/1/old", R"({"arena":1})");
    EXPECT_EQ(ben.Write("user_recordings/PvP/1/old", "null"), allowed);
    EXPECT_TRUE(hasFile("old"));

    const std::string kept = "cassettes/6_0/metadata/PvP/b/";
    Submit(anna, "cassettes_user/6_0/metadata/PvP/b/hers");
    EXPECT_EQ(ben.Write(kept + "shipped/player_loses", "1"), allowed);
    cloud.nowMs += aDay;
    EXPECT_EQ(ben.Write(other + "old", "null"), allowed);
    for (const char* name : {"hers", "shipped", ""}) EXPECT_EQ(ben.Write(kept + name, "null"), refused);
}

TEST_P(DatabaseRules, ShowOneRecordingPerAddressAndDay) {
    const std::string band = "/6_0/metadata/PvP/b", uploads = "cassettes_user" + band, shelf = "cassettes" + band;
    const auto namesIn = [&](const std::string& node) {
        std::vector<std::string> names;
        for (const json::Member& each : json::Members(ben.Read(node).value_or(""))) names.push_back(each.name);
        return names;
    };
    CloudPlayer stranger = cloud.Connect("stranger", "afar");
    int last = 0;
    for (int i = 1000; i < 2000; ++i)
        last = stranger.Send(Recording(uploads + "/s" + std::to_string(i), R"({"arena":0,"player_wins":9})").request);
    EXPECT_TRUE(stranger.Await(last));
    EXPECT_EQ(Submit(anna, uploads + "/hers"), allowed);
    EXPECT_EQ(ben.Read(shelf), R"({"hers":{"arena":0},"s1000":{"arena":0}})");
    EXPECT_EQ(namesIn(uploads).size(), 21u);
    EXPECT_EQ(ben.Read("cassettes_user/6_0/cassetteCount"), "21");
    EXPECT_TRUE(HasText(ben, "s1000") && HasText(ben, "s1999") && HasText(ben, "hers"));
    EXPECT_FALSE(HasText(ben, "s1979"));

    cloud.nowMs += aDay;
    CloudPlayer again = cloud.Connect("another secret", "afar");
    EXPECT_EQ(Submit(again, uploads + "/next"), allowed);
    EXPECT_EQ(namesIn(shelf), (std::vector<std::string>{"hers", "next"}));
    EXPECT_FALSE(HasText(ben, "s1000"));
    EXPECT_EQ(again.WriteAll(Changes().Set(uploads + "/one", R"({"a":1})").Set(uploads + "/two", R"({"a":1})")),
              refused);

    // If recordings come from many addresses, the newest ones stay, and so do the counters of shipped recordings.
    ben.Write(shelf + "/shipped/player_wins", "1");
    for (int i = 100; i < 200; ++i)
        Submit(again = cloud.Connect(std::to_string(i), "address " + std::to_string(i)),
               uploads + "/t" + std::to_string(i));
    EXPECT_EQ(namesIn(shelf).size(), 101u);
    EXPECT_EQ(namesIn(shelf).front(), "shipped");
}

TEST_P(DatabaseRules, CountPlayersRecordingsPerVersion) {
    const auto count = [&](const std::string& version) {
        return ben.Read("user_recordings/cassettes_user/" + version + "/cassetteCount").value_or("none");
    };
    for (const auto& [player, path, version] : {std::tuple(&anna, "PvP/0/a", "6_0"),
                                                {&anna, "Coop/0/b", "6_0"},
                                                {&ben, "PvP/1/c", "6_0"},
                                                {&ben, "PvP/2/d", "6_1"},
                                                {&ben, "PvP/3/e", "a/b"}})
        EXPECT_EQ(player->WriteAll(Recording("user_recordings/" + std::string(path),
                                             R"({"version":")" + std::string(version) + "\"}")),
                  allowed);
    EXPECT_EQ(count("6_0") + count("6_1"), "31");
    EXPECT_EQ(ben.Write("user_recordings/PvP/0/a/player_wins", "1"), allowed);
    EXPECT_EQ(ben.Write("user_recordings/PvP/1/c", "null"), allowed);
    EXPECT_EQ(count("6_0"), "2");
}

TEST_P(DatabaseRules, KeepNewestOfOldRecordings) {
    Store store(database.Open());
    store.Transaction({"test"}, [&] {
        for (int i = 100; i < 150; ++i)
            for (const char* root : {"cassettes", "cassettes_user"}) {
                const std::string name = "r" + std::to_string(i);
                store.Put(fmt::format("{}/6_0/metadata/feature_x/b/{}", root, name),
                          {R"({"game_type":"Feature"})", "", i, {anna.id}});
                store.PutFile("recordings/feature_x/" + name, {.bytes = "tape", .facts = "{}", .owner = {anna.id}});
            }
    });
    TestBackend restarted(database);
    CloudPlayer reader = restarted.Connect("reader");
    EXPECT_EQ(reader.Read("cassettes/6_0/metadata/feature_x/b"), R"({"r149":{"game_type":"Feature"}})");
    EXPECT_EQ(reader.Read("cassettes_user/6_0/cassetteCount"), "20");
    std::int64_t texts = 0;
    store.Transaction({}, [&] { texts = store.CountFilesBeginning("recordings/"); });
    EXPECT_EQ(texts, 20);
}

TEST_P(DatabaseRules, LimitWhatIsStored) {
    const std::string saves = "saves/" + anna.account + '/';
    const auto text = [](std::size_t size) { return '"' + std::string(size - 2, 'x') + '"'; };
    EXPECT_EQ(anna.Write(saves + "0", text(1 << 20)), allowed);
    EXPECT_EQ(anna.Write(saves + "0", text((1 << 20) + 1)), refused);
    EXPECT_EQ(anna.Write("nicknames/anna/Motto", text(4096)), refused);
    EXPECT_EQ(anna.Write(saves + "0", std::string(32, '[') + std::string(32, ']')), allowed);
    EXPECT_EQ(anna.Write(saves + "0/in", std::string(32, '[') + std::string(32, ']')), refused);
    Changes names;
    for (int i = 1; i < 64; ++i) names.Set(saves + std::to_string(i), "1");
    EXPECT_EQ(anna.WriteAll(names), allowed);
    EXPECT_EQ(anna.Write(saves + "64", "1"), refused);

    // A player who fills Anna's node only pushes out their own messages.
    const std::string messages = "socials/" + anna.id + "/incomingMessages/";
    CloudPlayer pest = cloud.Connect("pest");
    ben.Write(messages + ben.id + "/1", text(66));
    EXPECT_EQ(ben.Write(messages + ben.id + "/2", text(67)), refused);
    int last = 0;
    cloud.nowMs += 1;
    for (int i = 100; i < 305; ++i)
        last = pest.Send(Changes().Set(messages + pest.id + '/' + std::to_string(i), text(3)).request);
    EXPECT_TRUE(pest.Await(last));
    EXPECT_TRUE(anna.Read(messages + ben.id + "/1"));
    EXPECT_EQ(std::ranges::count(anna.Read(messages + pest.id).value(), 'x'), 199);

    // A player who uses a new secret for each request also pushes out only their own requests.
    const std::string requests = "socials/" + anna.id + "/friendRequests/";
    cloud.Connect("friend", "home").Write(requests + services::realtime::UserIdOf("friend"), "1");
    for (int i = 0; i < 201; ++i) {
        cloud.nowMs += 1;
        CloudPlayer next = cloud.Connect("pest" + std::to_string(i), "afar");
        EXPECT_EQ(next.Write(requests + next.id, "1"), allowed);
    }
    EXPECT_TRUE(anna.Read(requests + services::realtime::UserIdOf("friend")));

    const std::string loser = '"' + anna.id + '"';
    for (const char* duel : {"lostDuels/1", "lostDuels/2"}) {
        EXPECT_EQ(anna.Write(duel, loser), allowed);
        cloud.nowMs += 20 * aDay;
    }
    EXPECT_EQ(anna.Write("lostDuels/3", loser), allowed);
    EXPECT_FALSE(anna.Read("lostDuels/1"));
    EXPECT_EQ(anna.Read("lostDuels/2"), loser);

    for (int i = 0; i < 10; ++i) EXPECT_EQ(TryToRead(ben, "promo_prod/guess"), allowed);
    CloudPlayer again = cloud.Connect("secret of Ben");
    EXPECT_EQ(TryToRead(again, "promo_prod/guess"), Failure::TooOften);
    cloud.nowMs += 6100;
    EXPECT_EQ(TryToRead(again, "promo_prod/guess"), allowed);
}

TEST_P(DatabaseRules, NotificationsNeedRequest) {
    const auto ask = [&] { ben.Write("socials/" + anna.id + "/friendRequests/" + ben.id, "1"); };
    EXPECT_EQ(ben.Notify(anna.pushToken, "Ben asks"), refused);
    ask();
    EXPECT_EQ(ben.Notify(anna.pushToken, "The operator asks"), refused);
    EXPECT_EQ(ben.Notify(anna.id, "Ben asks"), Failure::Missing);
    EXPECT_TRUE(ben.Ask(
        Call{"/api/sendNotification",
             R"({"title":"Ben asks","from":"korvane-backend","coins":"9","fcmToken":")" + anna.pushToken + "\"}"}));
    EXPECT_EQ(ben.Notify(anna.pushToken, "Ben asks"), refused) << "once for each request";
    EXPECT_TRUE(
        anna.Read("inbox/" + anna.id).value().ends_with(Filled(R"({"body":"","from":"<ben>","title":"Ben asks"}})")));
    for (int i = 2; i <= 6; ++i) {
        ask();
        EXPECT_EQ(ben.Notify(anna.pushToken, "Ben asks"), i <= 5 ? allowed : Failure::TooOften);
    }

    // A full inbox drops notifications, never a grant.
    services::backend::Operator theOperator = Operator();
    for (int i = 0; i < 200; ++i) theOperator.Grant("anna", {"coins=1"});
    EXPECT_EQ(anna.Read("inbox/" + anna.id).value().find("Ben asks"), std::string::npos);
    EXPECT_THROW(theOperator.Grant("anna", {"coins=1"}), std::runtime_error);
}
