#include "services/backend/tree/JsonText.h"
#include "tests/services/backend/TestBackend.h"

using namespace services::backend;
using services::Failure;

namespace {

class CloudAccounts : public WithABackend {
protected:
    static constexpr const char *email = "anna@example.org", *password = "correct horse";

    static Reply Register(CloudPlayer& device) { return device.Ask(LogIn{email, password, true, "Anna", true}); }
    static Reply Exchange(CloudPlayer& device, const Reply& login) {
        return device.Ask(SignInTo{SignInTo::By::Code, TextIn(login, "code")});
    }
    static bool CountsAsNew(const Reply& user) {
        const auto time = [&](const char* name) { return json::AsInteger(json::Find(user.text, name)).value(); };
        return time("lastSignIn") - time("created") < 2000;
    }

    CloudPlayer first = cloud.Named("Anna"), second = cloud.Connect("another record");
};
ON_BOTH_DATABASES(CloudAccounts);

} // namespace

TEST_P(CloudAccounts, FollowOwnerToSecondMachine) {
    const Reply login = Register(first), made = Exchange(first, login);
    const std::string save = "saves/" + TextIn(made, "id") + "/Save";
    EXPECT_TRUE(CountsAsNew(made));
    EXPECT_GT(TextIn(made, "id").size(), 20u);
    EXPECT_EQ(Exchange(second, login).failure, Failure::Refused) << "a code works once";
    first.Write(save, "7");
    first.Ask(ChangeAccount{ChangeAccount::How::Rename, "Annie"});

    const Reply again = second.Ask(LogIn{"ANNA@example.org", password});
    EXPECT_EQ(TextIn(again, "userName"), "Annie");
    EXPECT_FALSE(CountsAsNew(Exchange(second, again))) << "the account isn't new any more";
    EXPECT_EQ(second.Read(save), "7");

    const Reply late = first.Ask(LogInAgain{TextIn(login, "token")});
    cloud.nowMs += 60'000;
    EXPECT_EQ(Exchange(first, late).failure, Failure::Refused);
    EXPECT_EQ(second.Ask(SignInTo{SignInTo::By::Token, TextIn(login, "token")}).failure, Failure::Refused);

    for (const Reply* given : {&login, &made}) first.Ask(EndToken{TextIn(*given, "token")});
    EXPECT_EQ(TryToRead(first, save), Failure::Refused);
    EXPECT_EQ(first.Ask(LogInAgain{TextIn(login, "token")}).failure, Failure::Missing);
    EXPECT_EQ(first.Ask(SignInTo{SignInTo::By::Token, TextIn(made, "token")}).failure, Failure::Refused);
    EXPECT_EQ(second.Read(save), "7");
}

TEST_P(CloudAccounts, WholeClassRegistersAtOnce) {
    TestBackend open(database, 20);
    std::vector<CloudPlayer> players;
    for (int i = 0; i < 30; ++i) players.push_back(open.Connect("pupil " + std::to_string(i), "school"));
    std::vector<int> requests;
    for (int i = 0; i < 30; ++i)
        requests.push_back(players[i].Send(LogIn{fmt::format("pupil{}@example.org", i), password, true}));
    for (int i = 0; i < 30; ++i) EXPECT_EQ(players[i].Await(requests[i]).failure, Failure::None) << i;
}

TEST_P(CloudAccounts, HideSecretsAndLimitGuesses) {
    const Reply login = Register(first), user = Exchange(first, login);
    std::string stored;
    const auto sql = database.Open();
    sql->Run("SELECT path || value FROM nodes", {}, [&](const Sql::Columns& row) { stored += row.Text(0); });
    EXPECT_NE(stored.find(email), stored.npos);
    for (const std::string& secret :
         {std::string(password), std::string("secret of Anna"), TextIn(login, "token"), TextIn(user, "token")})
        EXPECT_EQ(stored.find(secret), stored.npos);

    EXPECT_EQ(Register(second).failure, Failure::LoginTaken);
    EXPECT_EQ(second.Ask(LogIn{"ben@example.org", "seven77", true}).failure, Failure::BadPassword);
    EXPECT_EQ(second.Ask(LogIn{"ben@example.org", std::string(129, 'x'), true}).failure, Failure::BadPassword);
    EXPECT_EQ(second.Ask(LogIn{"ben", password, true}).failure, Failure::BadEmail);

    const Reply unknown = second.Ask(LogIn{"nobody@example.org", password});
    EXPECT_EQ(unknown.failure, Failure::WrongLogin);
    for (int i = 0; i < 5; ++i) {
        const Reply wrong = cloud.Connect("", "afar").Ask(LogIn{email, "a wrong guess"});
        EXPECT_EQ(std::pair(wrong.failure, wrong.text), std::pair(unknown.failure, unknown.text));
    }
    EXPECT_EQ(cloud.Connect("", "afar").Ask(LogIn{email, password}).failure, Failure::TooOften);
    cloud.nowMs += 60'000;
    EXPECT_EQ(cloud.Connect("", "afar").Ask(LogIn{email, password}).failure, Failure::TooOften);
    EXPECT_TRUE(second.Ask(LogIn{email, password})) << "a stranger doesn't lock her out";
    for (const Failure expected : {Failure::TooOften, Failure::WrongLogin}) {
        cloud.nowMs += 6 * 60'000;
        EXPECT_EQ(cloud.Connect("", "afar").Ask(LogIn{email, "another guess"}).failure, expected);
    }
}

TEST_P(CloudAccounts, NewPasswordSignsOutStrangers) {
    CloudPlayer &stranger = first, &owner = second;
    const Reply login = Register(stranger), account = Exchange(stranger, login);
    const Reply unusedCode = stranger.Ask(LogInAgain{TextIn(login, "token")});

    const std::string printed = Operator().NewPassword(email), newPassword = printed.substr(printed.size() - 13, 12);
    EXPECT_EQ(stranger.Await(Reply::signedOut).failure, Failure::Refused);
    const std::string save = "saves/" + TextIn(Exchange(owner, owner.Ask(LogIn{email, newPassword})), "id") + "/Save";
    EXPECT_EQ(owner.Write(save, "7"), Failure::None);

    EXPECT_EQ(TryToRead(stranger, save), Failure::Refused);
    EXPECT_EQ(stranger.Ask(SignInTo{SignInTo::By::Token, TextIn(account, "token")}).failure, Failure::Refused);
    EXPECT_EQ(stranger.Ask(LogInAgain{TextIn(login, "token")}).failure, Failure::Missing);
    EXPECT_EQ(Exchange(stranger, unusedCode).failure, Failure::Refused);
    EXPECT_EQ(owner.Read(save), "7");
}

TEST_P(CloudAccounts, AreLinkedAndUnlinked) {
    const auto link = [](CloudPlayer& device, const Reply& login) {
        return device.Ask(ChangeAccount{ChangeAccount::How::Link, TextIn(login, "code")});
    };
    first.SignInAnonymously();
    second.SignInAnonymously();
    EXPECT_EQ(TextIn(link(first, Register(first)), "email"), email);
    EXPECT_EQ(link(second, second.Ask(LogIn{email, password})).failure, Failure::LoginTaken);
    EXPECT_EQ(TextIn(Exchange(second, second.Ask(LogIn{email, password})), "id"), first.account);

    EXPECT_TRUE(first.Ask(ChangeAccount{ChangeAccount::How::Unlink}));
    EXPECT_EQ(second.Await(Reply::signedOut).failure, Failure::Refused);
    EXPECT_EQ(first.Ask(ChangeAccount{ChangeAccount::How::Unlink}).failure, Failure::Missing);
    EXPECT_NE(TextIn(Exchange(second, second.Ask(LogIn{email, password})), "id"), first.account);
}

TEST_P(CloudAccounts, DeletionRemovesAllAndSignsOut) {
    const Reply login = Register(first);
    const std::string account = TextIn(Exchange(first, login), "id");
    first.WriteAll(services::Database::Changes()
                       .Set("saves/" + account + "/Save", "1")
                       .Upload(account + "/gde.save", "x")
                       .Set("pvp/s1/" + account, R"({"nickname":"Anna","trophies":1})"));
    second.Write("socials/" + first.id + "/friendRequests/" + second.id, "1");
    TestBackend otherProgram(database);
    CloudPlayer elsewhere = otherProgram.Connect("");
    Exchange(elsewhere, elsewhere.Ask(LogIn{email, password}));

    const ChangeAccount deletion{ChangeAccount::How::Delete};
    EXPECT_EQ(second.Ask(deletion).failure, Failure::Refused) << "nobody is signed in there";
    EXPECT_TRUE(first.Ask(deletion));
    // If this answer comes too late, the game publishes the player's name again, and the player tries again.
    EXPECT_TRUE(first.TakeName("Annabel7"));
    EXPECT_TRUE(first.Ask(deletion));
    EXPECT_EQ(elsewhere.Write("saves/" + account + "/Save", "2"), Failure::Refused);
    EXPECT_EQ(elsewhere.Await(Reply::signedOut).failure, Failure::Refused);
    std::string left;
    database.Open()->Run("SELECT path FROM nodes WHERE path NOT LIKE 'handles/%' UNION ALL SELECT path FROM files", {},
                         [&](const Sql::Columns& row) { left += row.Text(0); });
    EXPECT_EQ(left, "schema");
    EXPECT_TRUE(Register(second));
    EXPECT_EQ(first.Ask(LogInAgain{TextIn(login, "token")}).failure, Failure::Missing);
}
