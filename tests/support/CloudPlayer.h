#pragma once

#include "services/backend/Operator.h"
#include "services/cloud/CloudLink.h"
#include "services/database/Database.h"

#include <deque>

/// Somebody else in the cloud, scripted: a friend, a rival for a name, a stranger. Each call waits for its answer.
///
///     CloudPlayer ben("Ben");
///     ben.Write("socials/" + myId + "/friendRequests/" + ben.id, "1");
class CloudPlayer {
public:
    using Reply = services::backend::Reply;

    /// In the game's own cloud, so make him after the `GameDriver`. He takes this name, unless it is empty.
    explicit CloudPlayer(const std::string& name = {});
    /// With an empty secret he stays nameless.
    CloudPlayer(std::unique_ptr<services::CloudLink> link, const std::string& secret);

    std::string id, pushToken, account;

    /// Publishes a profile, and answers whether the name is his.
    bool TakeName(const std::string& name, int trophies = 0);
    void SignInAnonymously();

    /// Throws unless it is answered.
    services::Database::Stored Read(const std::string& path);
    services::Failure Write(const std::string& path, const std::string& json);
    services::Failure WriteAll(const services::Database::Changes& changes);
    services::Failure Notify(const std::string& token, const std::string& title);

    /// A lost connection is a reply that says `Unreachable`.
    Reply Ask(services::backend::Question question) { return Await(Send(std::move(question))); }
    /// Answers the request's id, for `Await`.
    int Send(services::backend::Question question);
    /// The next reply with this id: for a listener, the next that it hears.
    Reply Await(int request);
    /// Without waiting.
    bool HasReply(int request);

    /// Of the backend inside the game: `CloudPlayer::Operator().Promo(json)`.
    static services::backend::Operator Operator();
    /// Puts a whole row there, past all rules. It is nobody's.
    static void InsertRow(const std::string& path, const std::string& json);

private:
    void TakeNews();

    std::unique_ptr<services::CloudLink> link;
    std::deque<Reply> replies;
    std::optional<std::string> end;
    int lastRequest = 0;
};
