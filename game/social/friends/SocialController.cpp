#include "game/social/friends/SocialController.h"

#include "game/core/NbGameManager.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/persistence/record/UserData.h"
#include "game/social/names/NameChoice.h"
#include "services/functions/CloudFunctions.h"

#include <charconv>
#include <nlohmann/json.hpp>

using services::Answer;
using services::Database;

namespace SocialController {
namespace {

const std::string& OwnId() { return UserData::Instance()->PhotonUserID(); }

std::string Node(const std::string& player, const char* node) {
    return fmt::format("socials/{}/{}", SafeFirebaseRef(player), node);
}
std::string RequestRow(const std::string& requester, const std::string& target) {
    return Node(target, "friendRequests") + '/' + SafeFirebaseRef(requester);
}
std::string RejectionRow(const std::string& remover, const std::string& target) {
    return Node(target, "rejectedRequests") + '/' + SafeFirebaseRef(remover);
}
std::string NowAsJson() { return std::to_string(NbGameManager::GetUtcNowTicks()); }

Done WarnOfFailure(const char* what) {
    return [what](const Answer<services::Nothing>& answer) {
        if (!answer) engine::Log::Warning("{} ({})", what, answer.error);
    };
}

std::optional<std::int64_t> TicksIn(std::string_view text) {
    std::int64_t ticks = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), ticks);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(ticks) : std::nullopt;
}

nlohmann::json MembersOf(const Database::Stored& node) {
    const auto parsed = nlohmann::json::parse(node.value_or("{}"), nullptr, false);
    return parsed.is_object() ? parsed : nlohmann::json::object();
}

Mailbox MailboxIn(const std::vector<std::string>& paths, const std::vector<Database::Stored>& nodes) {
    Mailbox mailbox;
    const auto requests = MembersOf(nodes.at(0)), rejections = MembersOf(nodes.at(1)), senders = MembersOf(nodes.at(2));
    for (const auto& [requester, ticks] : requests.items()) {
        if (ticks.is_number_integer()) mailbox.friendRequests[requester] = ticks.get<std::int64_t>();
        else mailbox.spentRows.push_back(paths[0] + '/' + requester);
    }
    for (const auto& [remover, ticks] : rejections.items()) {
        if (ticks.is_number_integer()) mailbox.rejectedRequests.push_back(remover);
        else mailbox.spentRows.push_back(paths[1] + '/' + remover);
    }
    for (const auto& [sender, messages] : senders.items()) {
        if (!messages.is_object()) continue;
        for (const auto& [key, text] : messages.items()) {
            mailbox.spentRows.push_back(fmt::format("{}/{}/{}", paths[2], sender, key));
            if (const auto ticks = TicksIn(key); ticks && text.is_string())
                mailbox.incomingMessages.push_back({sender, *ticks, text.get<std::string>()});
        }
    }
    std::ranges::sort(mailbox.incomingMessages);
    return mailbox;
}

void RemoveRows(const std::vector<std::string>& paths) {
    constexpr std::size_t maxRowsPerWrite = 100;
    for (std::size_t first = 0; first < paths.size(); first += maxRowsPerWrite) {
        Database::Changes rows;
        for (std::size_t i = first; i < std::min(first + maxRowsPerWrite, paths.size()); ++i) rows.Remove(paths[i]);
        Database::Instance().WriteAll(rows, WarnOfFailure("What friends have written wasn't deleted"));
    }
}

} // namespace

void ReadMailbox(services::Callback<Mailbox> done) {
    const std::vector paths{Node(OwnId(), "friendRequests"), Node(OwnId(), "rejectedRequests"),
                            Node(OwnId(), "incomingMessages")};
    Database::Instance().ReadAll(paths, {}, [paths, done = std::move(done)](const Answer<Database::Snapshot>& read) {
        if (read) done({MailboxIn(paths, read.value->nodes)});
        else done({std::nullopt, read.error, read.failure});
    });
}

void SetFriendRequestOnFirebase(const std::string& target, bool isAnswer, Done done) {
    Database::Changes rows;
    rows.Set(RequestRow(OwnId(), target), NowAsJson());
    if (!isAnswer) rows.Remove(RejectionRow(target, OwnId()));
    Database::Instance().WriteAll(rows, std::move(done));
}

void ConfirmFriendship(const std::string& target) {
    Database::Instance().Write(RequestRow(OwnId(), target), std::to_string(confirmation),
                               WarnOfFailure("A friend's request wasn't answered"));
}

void SetRejectedRequest(const std::string& other, Done done) {
    Database::Changes rows;
    rows.Set(RejectionRow(OwnId(), other), NowAsJson());
    rows.Remove(RequestRow(other, OwnId())).Remove(RequestRow(OwnId(), other));
    Database::Instance().WriteAll(rows, std::move(done));
}

void SendPrivateMessage(const std::string& target, std::int64_t ticks, const std::string& text, Done done) {
    Database::Instance().Write(fmt::format("{}/{}/{}", Node(target, "incomingMessages"), OwnId(), ticks),
                               nlohmann::json(text).dump(), std::move(done));
}

void ClearFriendRequest(const std::string& requester, const std::string& target) {
    RemoveRows({RequestRow(requester, target)});
}

void ClearRejectedRequests(const std::vector<std::string>& removers) {
    std::vector<std::string> paths;
    for (const std::string& remover : removers) paths.push_back(RejectionRow(remover, OwnId()));
    RemoveRows(paths);
}

void ClearMessages(const std::vector<std::string>& paths) { RemoveRows(paths); }

void UpdateOnlineTime(std::int64_t ticks) {
    Database::Instance().Write(Node(OwnId(), "onlineTimestamp"), std::to_string(ticks),
                               WarnOfFailure("Failed to update my online time for my friends! :<"));
}

Database::Listener ListenToOnlineTime(const std::string& id, std::function<void(std::int64_t)> heard) {
    return Database::Instance().Listen(Node(id, "onlineTimestamp"),
                                       [heard = std::move(heard)](const Answer<Database::Stored>& row) {
                                           if (row) heard(TicksIn(row.value->value_or("")).value_or(0));
                                       });
}

void YeetNotificationToUser(const PublicProfile& recipient, const std::string& titleTag, const std::string& bodyTag) {
    if (!NameChoice::HasChosenName()) return;
    if (recipient.RegistrationToken.empty())
        return engine::Log::Warning(
            "Not sending a notification to {} because they don't have a fcm token on their profile",
            recipient.PhotonUserId);
    const auto& languages = LocalizationManager::Languages();
    const bool isKnown = std::ranges::count(languages, recipient.languageCode, &LocalizedLanguage::languageCode) > 0;
    const auto text = [&](const std::string& tag) {
        return LocalizationManager::GetTextInLanguage(tag, isKnown ? recipient.languageCode : "EN");
    };
    const nlohmann::ordered_json notification = {
        {"body", text(bodyTag)},
        {"title", LocalizationManager::Format(text(titleTag), {UserData::Instance()->Nickname()})},
        {"fcmToken", recipient.RegistrationToken}};
    services::CloudFunctions::Instance().Post(
        "/api/sendNotification", notification.dump(), [](const Answer<std::string>& answer) {
            if (!answer) engine::Log::Warning("A friend wasn't notified: {}", answer.error);
        });
}

std::string SafeFirebaseRef(std::string text) {
    std::ranges::replace_if(
        text, [](char letter) { return std::string_view(".#$[]").find(letter) != std::string_view::npos; }, '_');
    return text;
}

} // namespace SocialController
