#include "services/backend/accounts/Accounts.h"

#include "services/backend/Push.h"
#include "services/backend/RateLimiter.h"
#include "services/backend/RefusedRequest.h"
#include "services/backend/Secrets.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Rules.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace services::backend {
namespace {

using Record = nlohmann::json;

constexpr std::size_t shortestPassword = 8, longestPassword = 128, longestEmail = 254, longestDisplayName = 64;
constexpr std::size_t accountIdBytes = 14; // 28 digits: longer than any nickname, so both can be keys of a leaderboard
constexpr std::size_t tokenBytes = 32, maxTokens = 16;
constexpr std::int64_t lifeOfACodeMs = 60'000;
/// Games treat an account as new if its creation and last sign-in are less than this far apart.
constexpr std::int64_t noLongerNewMs = 2000;
constexpr const char* tokenList = "tokens";
constexpr const char* codeList = "codes";

// Rows that callers can't access:
//   logins/<hash of the address>   {id, email, name, password, account}
//   accounts/<id>                  {id, name, email, created, lastSignIn, login}
//   codes/<hash>                   {login, loginId}
//   tokens/<hash>                  {login, loginId} or {account}
std::string LoginRow(const std::string& email) { return "logins/" + HashOf(LowerCase(email)); }
std::string AccountRow(const std::string& id) { return "accounts/" + id; }
std::string TokenRow(const std::string& token) { return "tokens/" + HashOf(token); }
std::string CodeRow(const std::string& code) { return "codes/" + HashOf(code); }

std::optional<Record> Load(Store& store, const std::string& path) {
    const std::optional<Row> row = store.Get(path);
    return row ? std::optional<Record>(Record::parse(row->value)) : std::nullopt;
}

void SaveLogin(Store& store, const Record& login) {
    store.Put(LoginRow(login.at("email")), {.value = login.dump(), .owner = {.account = login.at("account")}});
}
void SaveAccount(Store& store, const Record& account) {
    store.Put(AccountRow(account.at("id")), {.value = account.dump(), .owner = {.account = account.at("id")}});
}

bool IsEmail(const std::string& text) {
    const std::size_t at = text.find('@');
    return IsPlainText(text, longestEmail) && at != text.npos && at > 0 && at + 1 < text.size() &&
           at == text.rfind('@') && text.find(' ') == text.npos;
}

void TakeRoomForRows(Context& context, int count) {
    context.limiter.TakeStorage(context.caller, count * RateLimiter::bytesPerRow, context.nowMs);
}

/// Creates a token. Each holder may have several, one for each device, and a new one replaces the oldest if necessary.
std::string IssueToken(Context& context, const Record& meaning, const Owner& holder) {
    std::vector<PathAndRow> older = context.store.OfPlayer(holder.player, tokenList);
    if (older.size() >= maxTokens)
        context.store.Remove(std::ranges::min_element(older, {}, [](auto& each) { return each.row.score; })->path);
    std::string token = RandomHex(tokenBytes);
    context.store.Put(TokenRow(token), {meaning.dump(), tokenList, context.nowMs, holder});
    return token;
}

Record MeaningOf(const Record& login) { return {{"login", LoginRow(login.at("email"))}, {"loginId", login.at("id")}}; }

/// Returns the login of a code or token. If an address was deleted and registered again, the old login's codes and
/// tokens don't work for the new one.
std::optional<Record> LoginMeant(Store& store, const std::optional<Record>& meaning) {
    if (!meaning || !meaning->contains("login")) return std::nullopt;
    std::optional<Record> login = Load(store, meaning->at("login"));
    return login && login->at("id") == meaning->at("loginId") ? login : std::nullopt;
}

Record LoginOfCode(Context& context, const std::string& code) {
    const std::optional<Row> row = context.store.Get(CodeRow(code));
    const bool isFresh = row && context.nowMs < row->score;
    const auto login = isFresh ? LoginMeant(context.store, Record::parse(row->value)) : std::nullopt;
    Require(login.has_value(), "The code was already used, or has expired");
    return *login;
}

Reply LoggedIn(Context& context, const Record& login, bool wantsToken) {
    Store& store = context.store;
    const std::string code = RandomHex(tokenBytes);
    store.RemoveUpTo(codeList, context.nowMs, 100);
    const Owner holder{.player = login.at("id")};
    store.Put(CodeRow(code), {MeaningOf(login).dump(), codeList, context.nowMs + lifeOfACodeMs, holder});

    // After a rename, only the account has the new name.
    const std::optional<Record> account = Load(store, AccountRow(login.at("account")));
    Record answer = {{"id", login.at("id")},
                     {"userName", account.value_or(login).at("name")},
                     {"email", login.at("email")},
                     {"code", code}};
    if (wantsToken) answer["token"] = IssueToken(context, MeaningOf(login), holder);
    return {.text = answer.dump()};
}

Record NewAccount(std::int64_t nowMs) {
    return {{"id", RandomHex(accountIdBytes)},
            {"name", ""},
            {"email", ""},
            {"created", nowMs},
            {"lastSignIn", nowMs},
            {"login", ""}};
}

/// Sets the time of a repeated sign-in, at least `noLongerNewMs` after the account's creation even if less time has
/// passed. Otherwise a second machine could treat the account as new.
void NoteLaterSignIn(Record& account, std::int64_t nowMs) {
    account["lastSignIn"] = std::max(nowMs, account.at("created").get<std::int64_t>() + noLongerNewMs);
}

void Join(Store& store, Record& account, Record login) {
    account["login"] = LoginRow(login.at("email"));
    account["email"] = login.at("email");
    if (account.at("name") == "") account["name"] = login.at("name");
    login["account"] = account.at("id");
    SaveLogin(store, login);
}

Record ForItsOwner(Record account) {
    account["linked"] = account.at("login") != "";
    account.erase("login");
    return account;
}

Record AccountOfCode(Context& context, const std::string& code) {
    const Record login = LoginOfCode(context, code);
    context.store.Remove(CodeRow(code));
    if (std::optional<Record> known = Load(context.store, AccountRow(login.at("account")))) {
        NoteLaterSignIn(*known, context.nowMs);
        return *known;
    }
    Record account = NewAccount(context.nowMs);
    Join(context.store, account, login);
    return account;
}

Reply ResumeByToken(Context& context, const std::string& token) {
    const std::optional<Record> meaning = Load(context.store, TokenRow(token));
    auto account = meaning ? Load(context.store, AccountRow(meaning->value("account", ""))) : std::nullopt;
    Require(account.has_value(), "This device is signed out");
    NoteLaterSignIn(*account, context.nowMs);
    context.caller.account = account->at("id");
    context.caller.tokenRow = TokenRow(token);
    return {.text = ForItsOwner(*account).dump()};
}

void Link(Context& context, Record& account, const std::string& code) {
    const Record login = LoginOfCode(context, code);
    if (login.at("account") != account.at("id")) {
        Require(login.at("account") == "", "This login belongs to another account", Failure::LoginTaken);
        Require(account.at("login") == "", "This account already has a login");
    }
    context.store.Remove(CodeRow(code));
    Join(context.store, account, login);
}

/// Also signs out the account's other devices, because a new password can only do that while the login is linked.
void Unlink(Context& context, Record& account) {
    Store& store = context.store;
    std::optional<Record> login = Load(store, account.at("login"));
    Require(login.has_value(), "This account has no login", Failure::Missing);
    (*login)["account"] = account["login"] = account["email"] = "";
    SaveLogin(store, *login);
    for (const PathAndRow& token : store.OfPlayer(account.at("id").get<std::string>(), tokenList))
        if (token.path != context.caller.tokenRow) store.Remove(token.path);
}

void SignOut(Caller& caller) {
    caller.account.clear();
    caller.tokenRow.clear();
}

/// The account is unset if an earlier answer came too late, so that the player tries again. By then, the game may have
/// published the player's name again.
void DeleteAccount(Context& context, const std::optional<Record>& account) {
    Store& store = context.store;
    // The player's names can belong to an account whose other players are changing them.
    std::vector<std::string> locks;
    for (const PathAndRow& name : store.OfPlayer(context.caller.player, Rules::names))
        locks.push_back(Rules::LockOfNode(KeysOfNode(name.path)));
    Require(store.Connection().TryLock(locks), "Somebody else is changing this: try again in a moment",
            Failure::TooOften);
    if (account) {
        if (const auto login = Load(store, account->at("login")))
            store.RemoveOfPlayer(login->at("id").get<std::string>(), tokenList);
        store.RemoveOfAccount(context.caller.account);
    }
    if (const std::string& player = context.caller.player; !player.empty()) {
        store.RemoveOfPlayer(player, Rules::names);
        store.Remove("ids/" + player);
        store.RemoveBelow("socials/" + player);
        store.RemoveBelow(Push::InboxOf(player));
    }
    SignOut(context.caller);
    context.caller.hasDeletedAccount = true;
}

} // namespace

void PasswordCheck::Run(const Passwords::Effort& effort) {
    if (!hash.empty()) matches = Passwords::Matches(request.password, hash);
    else if (std::string made = Passwords::Hash(request.password, effort); request.createsAccount)
        hash = std::move(made);
    request.password.clear();
}

PasswordCheck Accounts::Begin(Context& context, const LogIn& request) {
    Require(IsEmail(request.email), "Invalid e-mail address", Failure::BadEmail);
    const std::size_t length = CountCharacters(request.password).value_or(0);
    const bool canBePassword = length >= shortestPassword && length <= longestPassword;
    if (request.createsAccount)
        Require(canBePassword, "A password must have 8 to 128 characters", Failure::BadPassword);
    else Require(canBePassword, "The e-mail address or the password is wrong", Failure::WrongLogin);
    Require(IsPlainText(request.userName, longestDisplayName), "Invalid name");

    const std::string row = LoginRow(request.email);
    context.limiter.Take(RateLimiter::Rate::PasswordTries, context.caller, 1, context.nowMs, row);
    Require(request.createsAccount ||
                context.limiter.Allows(RateLimiter::Rate::WrongPasswords, context.caller, context.nowMs, row),
            "Too many wrong passwords: try again later", Failure::TooOften);
    const std::optional<Record> login = Load(context.store, row);
    Require(!login || !request.createsAccount, "This e-mail address already has an account", Failure::LoginTaken);
    return {request, login ? login->at("password").dump() : ""};
}

Reply Accounts::Serve(Context& context, const PasswordCheck& checked) {
    const LogIn& request = checked.request;
    const std::string row = LoginRow(request.email);
    std::optional<Record> login = Load(context.store, row); // may have changed since `Begin`
    if (request.createsAccount) {
        Require(!login, "This e-mail address already has an account", Failure::LoginTaken);
    } else if (!checked.matches || !login || login->at("password").dump() != checked.hash) {
        context.limiter.Charge(RateLimiter::Rate::WrongPasswords, context.caller, 1, context.nowMs, row);
        throw RefusedRequest("The e-mail address or the password is wrong", Failure::WrongLogin);
    }
    TakeRoomForRows(context, 3);
    if (request.createsAccount) {
        login = Record{{"id", "login-" + RandomHex(accountIdBytes)},
                       {"email", request.email},
                       {"name", request.userName},
                       {"password", Record::parse(checked.hash)},
                       {"account", ""}};
        SaveLogin(context.store, *login);
    }
    return LoggedIn(context, *login, request.wantsToken);
}

Reply Accounts::Serve(Context& context, const LogInAgain& request) {
    const auto login = LoginMeant(context.store, Load(context.store, TokenRow(request.token)));
    Require(login.has_value(), "This device is signed out", Failure::Missing);
    TakeRoomForRows(context, 1);
    return LoggedIn(context, *login, false);
}

Reply Accounts::Serve(Context& context, const SignInTo& request) {
    context.caller.hasDeletedAccount = false; // from now on, a deletion means the new account
    if (request.by == SignInTo::By::Token) return ResumeByToken(context, request.proof);
    Require(request.by == SignInTo::By::Code || request.by == SignInTo::By::Nothing, "Unknown way to sign in");
    TakeRoomForRows(context, 2);
    const Record account =
        request.by == SignInTo::By::Code ? AccountOfCode(context, request.proof) : NewAccount(context.nowMs);
    SaveAccount(context.store, account);

    const std::string id = account.at("id");
    if (!request.formerToken.empty()) context.store.Remove(TokenRow(request.formerToken));
    const std::string token = IssueToken(context, {{"account", id}}, {id, id});
    context.caller.account = id;
    context.caller.tokenRow = TokenRow(token);
    Record answer = ForItsOwner(account);
    answer["token"] = token;
    return {.text = answer.dump()};
}

Reply Accounts::Serve(Context& context, const EndToken& request) {
    context.store.Remove(TokenRow(request.token));
    if (context.caller.tokenRow == TokenRow(request.token)) SignOut(context.caller);
    return {};
}

Reply Accounts::Serve(Context& context, const ChangeAccount& request) {
    RequireStillSignedIn(context);
    std::optional<Record> account = Load(context.store, AccountRow(context.caller.account));
    const bool deletesAgain = request.how == ChangeAccount::How::Delete && context.caller.hasDeletedAccount;
    Require(account || deletesAgain, "Nobody is signed in");
    switch (request.how) {
    case ChangeAccount::How::Link: Link(context, *account, request.text); break;
    case ChangeAccount::How::Unlink: Unlink(context, *account); break;
    case ChangeAccount::How::Rename:
        Require(IsPlainText(request.text, longestDisplayName), "Invalid name");
        (*account)["name"] = request.text;
        break;
    case ChangeAccount::How::Delete: DeleteAccount(context, account); return {};
    default: throw RefusedRequest("Unknown kind of change");
    }
    SaveAccount(context.store, *account);
    return {.text = ForItsOwner(*account).dump()};
}

void Accounts::ChangePassword(Store& store, const std::string& email, const std::string& hash) {
    std::optional<Record> login = Load(store, LoginRow(email));
    if (!login) throw RefusedRequest("No account has the e-mail address " + json::Quoted(email));
    (*login)["password"] = Record::parse(hash);
    SaveLogin(store, *login);
    const std::string id = login->at("id"), account = login->at("account");
    store.RemoveOfPlayer(id, tokenList);
    store.RemoveOfPlayer(id, codeList);
    store.RemoveOfPlayer(account, tokenList);
}

void Accounts::RequireStillSignedIn(Context& context) {
    const std::string& row = context.caller.tokenRow;
    Require(row.empty() || context.store.Get(row), "This device is signed out");
}

} // namespace services::backend
