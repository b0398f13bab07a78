#include "services/backend/tree/JsonText.h"
#include "services/realtime/protocol/Messages.h"
#include "tests/services/backend/TestBackend.h"
#include "tests/support/RepeatCount.h"

#include <random>

using namespace services::backend;
using services::Failure;

namespace {

/// Creates requests that are valid, nearly valid or nonsense, from what a stranger can know about `victim`.
class Forger {
public:
    Forger(const CloudPlayer& victim, const std::string& ownId) : victim(victim), ownId(ownId) {}
    std::string ownAccount;

    std::string Next(int id) {
        std::string bytes = Pack(Request{id, Ask()});
        if (OneIn(150)) bytes[Below(bytes.size())] = static_cast<char>(chance());
        if (OneIn(2000)) bytes.resize(Below(bytes.size()));
        return bytes;
    }

private:
    std::size_t Below(std::size_t count) { return chance() % count; }
    bool OneIn(std::size_t count) { return Below(count) == 0; }
    std::string OneOf(std::initializer_list<std::string> choices) { return choices.begin()[Below(choices.size())]; }
    template <class Enum> Enum Kind(int count) { return static_cast<Enum>(OneIn(50) ? chance() : Below(count)); }

    std::string Id() { return OneOf({victim.id, ownId, ownId, "bot-x"}); }
    std::string Account() { return OneOf({victim.account, ownAccount}); }
    std::string Name() { return OneOf({"vera", "Vera", "mal", "Mal", "mal2", "VERA", "vera "}); }
    std::string Number() { return OneOf({"0", "1", "2", "3", "17", "-1", "1.5", "1e400", "9223372036854775807"}); }

    std::string Spoilt(std::string text) {
        if (!OneIn(8)) return text;
        const std::string piece = OneOf({"/", "//", "/x", "..", "%", "'", "\"", "\\", "\\u0000", std::string(1, '\0'),
                                         "\xff", "\xed\xa0\x80", "{", "}", "_", "0", " ", "ü", victim.id});
        const std::size_t at = Below(text.size() + 1);
        return OneIn(3) ? text.substr(0, at) : text.replace(at, Below(2), piece);
    }

    std::string Path() {
        const std::string recording = OneOf({"hers", "his", "new" + std::to_string(Below(20))});
        std::string path = OneOf({
            "saves/" + Account() + OneOf({"/Save", "/meta", "/Metadata/kcid", ""}),
            "socials/" + Id() + OneOf({"/onlineTimestamp", "/friendRequests/" + Id(), "/rejectedRequests/" + Id()}),
            "socials/" + Id() + "/incomingMessages/" + Id() + '/' + Number(),
            "nicknames/" + Name() + OneOf({"", "", "/Trophies", "/PhotonUserId", "/Nickname"}),
            OneOf({"ids/" + Id(), "pending_claims/" + Name(), "inbox/" + Id(), "promo_prod/gift", "settings"}),
            OneOf({"pvp/s1/" + Name(), "pvp/s1/" + Account(), "coop/s1/" + Name() + Number()}),
            OneOf({"cassettes/1/metadata/PvP/b/", "cassettes_user/1/metadata/PvP/b/", "user_recordings/PvP/0/"}) +
                recording + OneOf({"", "", "/player_wins", "/last_played", "/player_name"}),
            OneOf({"accounts/" + Account(), "logins", "tokens", "codes", "handles/" + victim.pushToken, "reports/alert",
                   "schema", "cassettes_user/1/cassetteCount"}),
        });
        while (OneIn(8) && path.find('/') != path.npos) path.resize(path.rfind('/'));
        return Spoilt(path);
    }
    std::string FilePath() {
        return Spoilt(OneOf({Account() + "/gde.save", Account() + "_gde.save", "recordings/PvP/hers",
                             "recordings/PvP/his", ownAccount + "/../" + victim.account + "/gde.save"}));
    }
    std::string Value() {
        const auto quoted = json::Quoted;
        return Spoilt(OneOf({"null", Number(), Number(), quoted(Name()), quoted(Id()), "\"\"", "{}", "[[[]]]",
                             json::Object({{"Nickname", quoted(Name())}, {"PhotonUserId", quoted(Id())}}),
                             json::Object({{"nickname", quoted(Name())}, {"trophies", Number()}}),
                             json::Object({{"p1", quoted(Name())}, {"wave", Number()}}),
                             json::Object({{"player_name", quoted(Name())}}), json::Object({{Id(), Number()}})}));
    }
    Place AnyPlace() {
        const auto kind = OneIn(4) ? Kind<Place::Kind>(3) : Place::Kind::Node;
        return {kind, kind == Place::Kind::Node ? Path() : FilePath()};
    }
    Write AnyWrite() {
        Write write;
        do {
            const auto kind = OneIn(5) ? Kind<Change::Kind>(4) : Change::Kind::SetNode;
            write.changes.push_back(
                {kind, kind == Change::Kind::SetNode ? Path() : FilePath(), Value(), Spoilt(R"({"a":"b"})")});
        } while (OneIn(5));
        if (OneIn(10)) write.conditions.push_back({AnyPlace(), OneIn(2), Value()});
        return write;
    }
    std::string Proof() { return Spoilt(OneOf({victim.id, victim.account, victim.pushToken, ""})); }

    Question Ask() {
        switch (Below(20)) {
        case 0:
            return ReadLast{Spoilt(OneOf({"pvp/s1", "coop/s1", "tokens"})), OneOf({"trophies", "wave"}),
                            int(Below(25)) - 2};
        case 1: return Listen{Path()};
        case 2: return StopListening{int(Below(300)) - 2};
        case 3:
            return Call{Spoilt(OneOf({"/api/alert", "/api/sendNotification"})),
                        Spoilt(json::Object({{"title", json::Quoted(Name())}, {"fcmToken", json::Quoted(Proof())}}))};
        case 4:
            switch (Below(5)) {
            case 0: return LogIn{Spoilt("vera@example.org"), Spoilt("a wrong guess"), OneIn(2), Spoilt("Mal"), true};
            case 1: return LogInAgain{Proof()};
            case 2: return SignInTo{OneIn(2) ? SignInTo::By::Code : SignInTo::By::Token, Proof(), Proof()};
            case 3: return EndToken{Proof()};
            default: return ChangeAccount{Kind<ChangeAccount::How>(OneIn(50) ? 4 : 3), Proof()};
            }
        case 5:
        case 6:
        case 7:
        case 8: return Read{{AnyPlace(), OneIn(4) ? AnyPlace() : Place{Place::Kind::Node, "settings"}}};
        default: return AnyWrite();
        }
    }

    const CloudPlayer& victim;
    const std::string ownId;
    std::mt19937 chance{std::hash<std::string>()(ownId)};
};

class ForgedRequests : public WithABackend {
protected:
    static constexpr const char* hidden = "PRIVATE";

    ForgedRequests() {
        const Reply login = vera.Ask(LogIn{"vera@example.org", "her password", true, hidden});
        vera.account = TextIn(vera.Ask(SignInTo{SignInTo::By::Code, TextIn(login, "code")}), "id");
        const std::string secret = json::Quoted(hidden), recording = R"({"player_name":"Vera"})";
        EXPECT_EQ(vera.WriteAll(services::Database::Changes()
                                    .Set("saves/" + vera.account + "/Save", secret)
                                    .Set("saves/" + vera.account + "/meta", secret)
                                    .Upload(vera.account + "/gde.save", hidden, {{"a", hidden}})
                                    .Upload(vera.account + "_gde.save", hidden)
                                    .Set("socials/" + vera.id + "/onlineTimestamp", "5")
                                    .Set("socials/bot-x/incomingMessages/" + vera.id + "/1", secret)
                                    .Set("pvp/s1/Vera", R"({"nickname":"Vera","trophies":9})")
                                    .Set("coop/s1/Vera1", R"({"p1":"Vera","wave":9})")
                                    .Set("cassettes_user/1/metadata/PvP/b/hers", recording)
                                    .Upload("recordings/PvP/hers", "tape")),
                  Failure::None);
        cloud.Named("Friend").Write("socials/" + vera.id + "/incomingMessages/" + cloud.Named("Friend").id + "/1",
                                    secret);
        Operator().Promo(R"({"code":"private","nicknames":["Vera"],"record":{"metadata":{"valid_until":1}}})");
        Operator().Grant("Vera", {"coins=1"});
    }

    /// Returns rows that a stranger mustn't be able to change. Leaves out the counters that any player may change.
    std::map<std::string, std::string> RowsOfVera() {
        std::map<std::string, std::string> rows;
        const std::string friendId = services::realtime::UserIdOf("secret of Friend");
        database.Open()->Run(
            "SELECT path, value, player, account FROM nodes UNION ALL "
            "SELECT path, facts || length(bytes), player, account FROM files",
            {}, [&](const Sql::Columns& row) {
                const std::string path(row.Text(0));
                std::string value(row.Text(1));
                const auto has = [&](const std::string& piece) { return (path + '/').find(piece) != path.npos; };
                const auto names = [&](const char* member) {
                    return LowerCase(json::AsString(json::Find(value, member)).value_or("")) == "vera";
                };
                const bool isBoard = has("pvp/") || has("coop/"),
                           isRecording = has("/PvP/") && !path.starts_with("recordings");
                const bool isVeras =
                    row.Text(2) == vera.id || row.Text(2) == friendId || row.Text(3) == vera.account ||
                    path.starts_with("saves/" + vera.account + '/') || path == "pending_claims/vera" ||
                    has("Requests/" + vera.id + '/') || has("Messages/" + vera.id + '/') ||
                    (path.starts_with("inbox/") && value.find(operatorChannel) != value.npos) ||
                    (path.starts_with("nicknames/") && json::Find(value, "PhotonUserId") == json::Quoted(vera.id)) ||
                    (isBoard && names(has("pvp/") ? "nickname" : "p1")) || (isRecording && names("player_name"));
                for (const std::string counter : {"player_wins", "player_loses", "last_played"})
                    if (isVeras && isRecording) value = json::With(value, {&counter, 1}, std::nullopt).value();
                if (isVeras) rows[path] = fmt::format("{} by {} {}", value, row.Text(2), row.Text(3));
            });
        return rows;
    }

    CloudPlayer vera = cloud.Named("Vera");
};
ON_BOTH_DATABASES(ForgedRequests);

} // namespace

TEST_P(ForgedRequests, ChangeAndShowNothingOfOthers) {
    const auto before = RowsOfVera();
    const int requests = RepeatCount("KORVANE_REQUESTS", 12'000);
    constexpr int atOnce = 250;
    std::vector<Forger> forgers;
    for (const char* secret : {"mal0", "mal1", "mal2"})
        forgers.emplace_back(vera, services::realtime::UserIdOf(secret));
    std::map<Failure, int> outcomes;
    int answered = 0;
    for (int round = 0; answered < requests; ++round, cloud.nowMs += 10'000) {
        const auto link = cloud.Link("afar");
        const auto exchange = [&](std::vector<std::string> messages) {
            link->Send(std::move(messages));
            link->Wait(true);
            return link->Receive().messages;
        };
        Forger& forger = forgers[round % 3];
        if (round % 7 != 0) exchange({Pack(Request{1, Introduce{"mal" + std::to_string(round % 3)}})});
        if (round % 5 != 0)
            forger.ownAccount =
                TextIn(UnpackReply(exchange({Pack(Request{1, SignInTo{SignInTo::By::Nothing}})}).at(0)), "id");

        std::vector<std::string> messages;
        for (int id = 1; id <= atOnce; ++id) messages.push_back(forger.Next(id));
        for (const std::string& reply : exchange(std::move(messages))) {
            ASSERT_EQ(LowerCase(reply).find("private"), reply.npos) << reply;
            ASSERT_EQ(reply.find(operatorChannel), reply.npos) << reply;
            ++outcomes[UnpackReply(reply).failure];
            ++answered;
        }
    }
    EXPECT_EQ(RowsOfVera(), before);
    EXPECT_EQ(outcomes[Failure::Unreachable], 0) << "one request has broken the transaction of others: " << cloud.Log();
    EXPECT_GT(outcomes[Failure::None], requests / 10) << "too few requests got as far as the rules";
    std::printf("%d answered, %d of them allowed\n", answered, outcomes[Failure::None]);
}
