#pragma once

#include "services/Failure.h"

#include <limits>
#include <string>
#include <string_view>
#include <tuple>
#include <variant>
#include <vector>

/// The game's cloud: accounts, a JSON tree, files, a few functions and push messages. It uses neither sockets nor the
/// engine, and runs inside the game or in the server.
namespace services::backend {

/// When connecting to the server, a client names the service that it wants. This is the name of the cloud.
constexpr const char* serviceName = "korvane-cloud";
/// The server drops connections that stay silent this long.
constexpr double secondsUntilSilent = 40;

constexpr std::size_t largestRequest = 4 << 20, largestUnidentifiedRequest = 64 << 10, largestAnswer = 16 << 20;

/// The folder of the files that the operator publishes for all games.
constexpr const char* contentsFolder = "contents";

/// The sender of push messages that may contain goods. It can't be a player's id.
constexpr const char* operatorChannel = "korvane-backend";

// ---------------------------------------------------------------- the tree and the files

struct Place {
    enum class Kind { Node, File, FileFacts };
    Kind kind = Kind::Node;
    std::string path;
    auto Fields() { return std::tie(kind, path); }
};

/// Reads all places at the same moment. The reply has one `Found` for each.
struct Read {
    std::vector<Place> places;
    auto Fields() { return std::tie(places); }
};

struct Change {
    enum class Kind { SetNode, PutFile, AddFacts, RemoveFile };
    Kind kind = Kind::SetNode;
    std::string path;
    std::string value; ///< A node's JSON (`null` removes the node), or a file's bytes.
    std::string facts; ///< A JSON object of strings.
    auto Fields() { return std::tie(kind, path, value, facts); }
};
/// Requires that the place hasn't changed since `text` was read there.
struct Condition {
    Place place;
    bool exists = false;
    std::string text;
    auto Fields() { return std::tie(place, exists, text); }
};
/// Makes all changes if all conditions are met, and none otherwise.
struct Write {
    std::vector<Change> changes;
    std::vector<Condition> conditions;
    auto Fields() { return std::tie(changes, conditions); }
};

/// Reads the highest entries of a leaderboard, in ascending order.
struct ReadLast {
    std::string path, orderedBy;
    int count = 0;
    auto Fields() { return std::tie(path, orderedBy, count); }
};

/// Replies with the current value and whenever it has changed, always with the request's id, until a reply fails.
struct Listen {
    std::string path;
    auto Fields() { return std::tie(path); }
};
/// Ends the `Listen` request with this id. Only a refusal has a reply.
struct StopListening {
    int listener = 0;
    auto Fields() { return std::tie(listener); }
};

// ---------------------------------------------------------------- functions

struct Call {
    std::string function, body;
    auto Fields() { return std::tie(function, body); }
};
/// Needs no database, so it also works while the database is unavailable.
struct Ping {
    auto Fields() { return std::tie(); }
};

// ---------------------------------------------------------------- players and accounts

/// Identifies the connection's player from now on. The reply has their push handle.
struct Introduce {
    std::string secret;
    auto Fields() { return std::tie(secret); }
};

/// The reply has {id, userName, email, code} and, if requested, a token.
struct LogIn {
    std::string email, password;
    bool createsAccount = false;
    std::string userName; ///< Only for new logins.
    bool wantsToken = false;
    auto Fields() { return std::tie(email, password, createsAccount, userName, wantsToken); }
};
/// The reply is the same as for `LogIn`, but has no token.
struct LogInAgain {
    std::string token;
    auto Fields() { return std::tie(token); }
};

/// Signs the connection in. The reply has {id, name, email, created, lastSignIn, linked}. It also has a new token,
/// unless `by` is `Token`.
struct SignInTo {
    enum class By { Code, Token, Nothing /* a new, anonymous account */ };
    By by = By::Code;
    std::string proof;
    std::string formerToken; ///< This device's previous token, which is revoked.
    auto Fields() { return std::tie(by, proof, formerToken); }
};
/// Revokes the token of a login or an account, and signs out the devices that use it.
struct EndToken {
    std::string token;
    auto Fields() { return std::tie(token); }
};
/// The reply has the account, as for `SignInTo`, unless it was deleted.
struct ChangeAccount {
    enum class How { Link, Unlink, Rename, Delete };
    How how = How::Rename;
    std::string text; ///< The code to link, or the new name.
    auto Fields() { return std::tie(how, text); }
};

// ---------------------------------------------------------------- envelopes

/// The order of the types is part of the protocol, so only append to it.
using Question = std::variant<Ping, Read, Write, ReadLast, Listen, StopListening, Call, Introduce, LogIn, LogInAgain,
                              SignInTo, EndToken, ChangeAccount>;
struct Request {
    int id = 0; ///< Above 0.
    Question question;
};

struct Found {
    bool exists = false;
    std::string key; ///< Only for leaderboard entries.
    std::string value, facts;
    int size = 0;
    double createdMs = 0, updatedMs = 0;
    auto Fields() { return std::tie(exists, key, value, facts, size, createdMs, updatedMs); }
};
struct Reply {
    /// The id of the message that tells a client that its connection was signed out. It isn't the reply to any request.
    static constexpr int signedOut = 0;
    /// The id of the pings that a connection sends by itself, and of their replies.
    static constexpr int pong = std::numeric_limits<int>::max();

    int id = 0;
    Failure failure = Failure::None;
    std::string text; ///< The answer, or the reason for the failure.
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
