#pragma once

#include "services/Failure.h"

#include <limits>
#include <string>
#include <string_view>
#include <tuple>
#include <variant>
#include <vector>

/// The cloud behind the game: accounts, one JSON tree, files, a few functions and push messages. It knows no socket and
/// nothing of the engine, and runs inside the game or in the server.
namespace services::backend {

/// What a connection asks the server's port for.
constexpr const char* serviceName = "korvane-cloud";
/// A server cuts off who has said nothing for so long.
constexpr double secondsUntilSilent = 40;

constexpr std::size_t largestRequest = 4 << 20, largestUnidentifiedRequest = 64 << 10, largestAnswer = 16 << 20;

/// The folder of the files that the operator publishes for all games.
constexpr const char* contentsFolder = "contents";

/// The sender of the push messages that may carry goods. No player's id looks like it.
constexpr const char* operatorChannel = "korvane-backend";

// ---------------------------------------------------------------- the tree and the files

struct Place {
    enum class Kind { Node, File, FileFacts };
    Kind kind = Kind::Node;
    std::string path;
    auto Fields() { return std::tie(kind, path); }
};

/// All places as they are at one moment. The reply has one `Found` for each.
struct Read {
    std::vector<Place> places;
    auto Fields() { return std::tie(places); }
};

struct Change {
    enum class Kind { SetNode, PutFile, AddFacts, RemoveFile };
    Kind kind = Kind::SetNode;
    std::string path;
    std::string value; ///< A node's JSON, where `null` removes it, or a file's bytes.
    std::string facts; ///< A JSON object of texts.
    auto Fields() { return std::tie(kind, path, value, facts); }
};
/// The place still holds the text that was read there.
struct Condition {
    Place place;
    bool exists = false;
    std::string text;
    auto Fields() { return std::tie(place, exists, text); }
};
/// All changes or none.
struct Write {
    std::vector<Change> changes;
    std::vector<Condition> conditions;
    auto Fields() { return std::tie(changes, conditions); }
};

/// The highest entries of a leaderboard, the lowest of them first.
struct ReadLast {
    std::string path, orderedBy;
    int count = 0;
    auto Fields() { return std::tie(path, orderedBy, count); }
};

/// Is answered with the present value and again at each change, always under the request's id. A failure ends it.
struct Listen {
    std::string path;
    auto Fields() { return std::tie(path); }
};
/// Isn't answered.
struct StopListening {
    int listener = 0;
    auto Fields() { return std::tie(listener); }
};

// ---------------------------------------------------------------- functions

struct Call {
    std::string function, body;
    auto Fields() { return std::tie(function, body); }
};
/// Isn't answered by the database, so it also works while that is away.
struct Ping {
    auto Fields() { return std::tie(); }
};

// ---------------------------------------------------------------- who calls

/// From now on the connection is this player's. Answers his push handle.
struct Introduce {
    std::string secret;
    auto Fields() { return std::tie(secret); }
};

/// Answers {id, userName, email, code} and, if asked for, a token.
struct LogIn {
    std::string email, password;
    bool createsAccount = false;
    std::string userName; ///< Of a login that is created.
    bool wantsToken = false;
    auto Fields() { return std::tie(email, password, createsAccount, userName, wantsToken); }
};
/// Answers as `LogIn` does.
struct LogInAgain {
    std::string token;
    auto Fields() { return std::tie(token); }
};

/// Signs the connection in. Answers {id, name, email, created, lastSignIn, linked} and, unless it came with one, a
/// token.
struct SignInTo {
    enum class By { Code, Token, Nothing /* a new, anonymous account */ };
    By by = By::Code;
    std::string proof;
    std::string formerToken; ///< This device's last one, which ends.
    auto Fields() { return std::tie(by, proof, formerToken); }
};
/// Ends a login's or an account's token, and signs out whoever is signed in by it.
struct EndToken {
    std::string token;
    auto Fields() { return std::tie(token); }
};
/// Answers the account as `SignInTo` does, unless it is deleted.
struct ChangeAccount {
    enum class How { Link, Unlink, Rename, Delete };
    How how = How::Rename;
    std::string text; ///< The code to link, or the new name.
    auto Fields() { return std::tie(how, text); }
};

// ---------------------------------------------------------------- envelopes

/// The order of the kinds is part of the protocol: append only.
using Question = std::variant<Ping, Read, Write, ReadLast, Listen, StopListening, Call, Introduce, LogIn, LogInAgain,
                              SignInTo, EndToken, ChangeAccount>;
struct Request {
    int id = 0; ///< Above 0.
    Question question;
};

struct Found {
    bool exists = false;
    std::string key; ///< Of a leaderboard's entry.
    std::string value, facts;
    int size = 0;
    double createdMs = 0, updatedMs = 0;
    auto Fields() { return std::tie(exists, key, value, facts, size, createdMs, updatedMs); }
};
struct Reply {
    /// Under this id the backend says unasked that the connection was signed out.
    static constexpr int signedOut = 0;
    /// For the pings of a connection itself.
    static constexpr int pong = std::numeric_limits<int>::max();

    int id = 0;
    Failure failure = Failure::None;
    std::string text; ///< The answer, or why there is none.
    std::vector<Found> found;
    auto Fields() { return std::tie(id, failure, text, found); }

    explicit operator bool() const { return failure == Failure::None; }
};

std::string Pack(const Request& request);
std::string Pack(const Reply& reply);
// These throw `realtime::BadMessage`.
Request UnpackRequest(std::string_view bytes);
Reply UnpackReply(std::string_view bytes);

} // namespace services::backend
