#pragma once

#include "services/backend/Operator.h"
#include "services/cloud/CloudLink.h"
#include "services/database/Database.h"

#include <deque>

/// A scripted second player in the cloud, such as a friend or somebody who wants the same name. All calls except `Send`
/// and `HasReply` wait for their reply.
///
///     CloudPlayer ben("Ben");
///     ben.Write("socials/" + myId + "/friendRequests/" + ben.id, "1");
class CloudPlayer {
public:
    using Reply = services::backend::Reply;

    /// Connects to the cloud that the game uses, so create this after the `GameDriver`. Takes `name`, if given.
    explicit CloudPlayer(const std::string& name = {});
    /// If `secret` is empty, the player doesn't identify themselves.
    CloudPlayer(std::unique_ptr<services::CloudLink> link, const std::string& secret);

    std::string id, pushToken, account;

    /// Publishes a profile with this name, and returns whether the player got the name.
    bool TakeName(const std::string& name, int trophies = 0);
    void SignInAnonymously();

    /// Returns the value at `path`, or nothing if there is none. Throws if the request fails.
    services::Database::Stored Read(const std::string& path);
    services::Failure Write(const std::string& path, const std::string& json);
    services::Failure WriteAll(const services::Database::Changes& changes);
    services::Failure Notify(const std::string& token, const std::string& title);

    /// Returns the reply. If the connection is lost, its failure is `Unreachable`.
    Reply Ask(services::backend::Question question) { return Await(Send(std::move(question))); }
    /// Returns the request's ID, for `Await` and `HasReply`.
    int Send(services::backend::Question question);
    /// Returns the next reply with this ID. A request that listens for changes gets several.
    Reply Await(int request);
    /// Returns whether a reply with this ID has arrived.
    bool HasReply(int request);

    /// Returns the operator of the backend inside the game, as in `CloudPlayer::Operator().Promo(json)`.
    static services::backend::Operator Operator();
    /// Writes a whole row into that backend's database without checking any rules. The row has no owner.
    static void InsertRow(const std::string& path, const std::string& json);

private:
    void ReceiveReplies();

    std::unique_ptr<services::CloudLink> link;
    std::deque<Reply> replies;
    std::optional<std::string> end;
    int lastRequest = 0;
};
