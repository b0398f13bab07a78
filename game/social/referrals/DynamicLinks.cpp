/*
 * Turns links into friend requests by way of a short queue in the preferences. HandleDynamicLink
 * adds the names found in a link's query. OnUpdate looks for new links about once a second and,
 * after some time in the menu, lets AddFriend send a request for the oldest entry. A request
 * without a connection leaves its entry stored, so it is tried again, even after a restart.
 * LinkHead serves both to build links and to recognise them.
 */
#include "game/social/referrals/DynamicLinks.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/core/settings/Deployment.h"
#include "game/core/utilities/StringUtils.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/social/friends/FriendReports.h"
#include "game/social/names/NameChoice.h"
#include "game/social/referrals/Referrals.h"
#include "services/links/IncomingLinks.h"
#include "services/push/PushMessages.h"

using services::IncomingLinks;

namespace {

constexpr double secondsBetweenChecks = 1, secondsInMenuFirst = 3, secondsBetweenTries = 15;
constexpr std::size_t maxWaitingLinks = 10;
constexpr const char* waitingLinksKey = "waitingFriendLinks";

struct WaitingLink {
    std::string name;
    bool makesReferrer = false; ///< Whether the player was new when the link arrived.
    void Describe(engine::Fields& f) { f("name", name)("makesReferrer", makesReferrer); }
};

// Stored text that can't be parsed counts as no links, so a damaged value doesn't stop new links
// from being stored over it.
std::vector<WaitingLink> WaitingLinks() {
    if (!NbPrefs::HasKey(waitingLinksKey, true)) return {};
    try {
        return engine::FromJson<std::vector<WaitingLink>>(NbPrefs::GetString(waitingLinksKey, {}, true));
    } catch (const std::exception&) {
        return {};
    }
}

void KeepWaitingLinks(const std::vector<WaitingLink>& links) {
    if (links.empty()) NbPrefs::DeleteKey(waitingLinksKey, true);
    else NbPrefs::SetString(waitingLinksKey, engine::ToJson(links), true);
}

/// Returns the beginning that all of the game's links share.
std::string LinkHead() {
    std::string prefix = Deployment::Text("links/prefix");
    // A prefix gives the same result with or without its final slash, so that pasted links can be
    // compared with the head character by character.
    if (prefix.ends_with('/')) prefix.pop_back();
    return prefix + "/?link=";
}

void BeginLinks() { DynamicLinks::Instance(); }
const engine::PermanentSubscription linksBeginWithTheRecord(UserData::OnFinishedLoading, &BeginLinks);

} // namespace

std::string DynamicLinks::CreateDynamicLink(const Parameters& parameters) {
    std::vector<std::string> pairs;
    for (const auto& [key, value] : parameters)
        pairs.push_back(value.empty() ? key : key + '=' + StringUtils::EscapeUrl(value));
    // Values are escaped on their own, then the joined pairs once more as a whole. Without the
    // second step, the & between two pairs would end the link parameter early.
    return fmt::format("{}{}?{}&apn={}&isi={}&ibi={}", LinkHead(), Deployment::Text("links/landingPage"),
                       StringUtils::EscapeUrl(fmt::format("{}", fmt::join(pairs, "&"))),
                       Deployment::Text("links/packageName"), Deployment::Text("links/storeId"),
                       Deployment::Text("links/bundleId"));
}

std::string DynamicLinks::GetDeeplinkFriendInviteString() {
    return CreateDynamicLink({{SocialInvite, UserData::Instance()->Nickname()}});
}

void DynamicLinks::OnCreate() {
    Singleton::OnCreate();
    services::PushMessages::Instance().onDynamicLink.Subscribe(this, &DynamicLinks::HandleDynamicLink);
}

bool DynamicLinks::TakePasted(const std::string& text) {
    const std::string link(engine::text::Trim(text));
    // Other text leaves the session's queries and the waiting time untouched.
    if (!link.starts_with(LinkHead())) return false;
    openedQueriesThisSession.clear(); // pasting the link again should show the answer again
    // Zero lies in the past, so the next check in the menu can try at once instead of waiting out
    // the rest of the 15 seconds.
    nextTryTime = 0;
    return IncomingLinks::Receive(link, LinkHead());
}

void DynamicLinks::HandleDynamicLink(const std::string& address) {
    const std::size_t mark = address.find('?');
    if (mark == address.npos) return;
    const std::string query = address.substr(mark + 1);
    // The insertion fails for a query already seen in this session, so a link that is delivered
    // twice is handled once.
    if (!openedQueriesThisSession.insert(query).second) return;

    std::vector<WaitingLink> links = WaitingLinks();
    for (const std::string_view part : engine::text::Split(query, '&')) {
        const auto pair = engine::text::Split(part, '=');
        // A key without a value has only one part and is skipped.
        if (pair.size() < 2) continue;
        if (pair[0] != SocialInvite) {
            engine::Log::Info("Dynamic link unknown key: {}", pair[0]);
            continue;
        }
        const std::string name = NameChoice::Clean(IncomingLinks::Unescape(pair[1]));
        // A name that already waits keeps its place and its first makesReferrer value.
        if (name.empty() || std::ranges::count(links, name, &WaitingLink::name) > 0) continue;
        // With ten links waiting, an eleventh pushes out the oldest.
        if (links.size() >= maxWaitingLinks) links.erase(links.begin());
        // Trophies are compared on arrival, not when the answer comes: a player with 50 still gets
        // a referrer after winning more in the meantime.
        links.push_back({name, UserData::Instance()->TotalTrophies() <= Referrals::maxTrophiesForLink});
    }
    KeepWaitingLinks(links);
    hasToldOfNoConnection = false;
}

void DynamicLinks::OnUpdate() {
    const double now = engine::Time::Real();
    if (now < nextCheckTime) return;
    nextCheckTime = now + secondsBetweenChecks;
    if (!NbPhotonFriends::IsRecordSettled()) return;
    if (const auto link = IncomingLinks::Collect()) IncomingLinks::Receive(*link, LinkHead());

    // Wait until the player can see the answer: not during a match, and not together with everything else that appears
    // when the menu opens.
    if (engine::SceneManager::ActiveName() != "StandardMenu") nextTryTime = now + secondsInMenuFirst;
    else if (now >= nextTryTime) AddFriend();
}

void DynamicLinks::AddFriend() {
    const std::vector<WaitingLink> links = WaitingLinks();
    if (links.empty()) return;
    // Set before asking, so that a request without an answer is repeated after 15 seconds and not
    // at each check.
    nextTryTime = engine::Time::Real() + secondsBetweenTries;
    using Status = NbPhotonFriends::NbAddFriendStatus;
    const auto onAsked = [self = engine::Ref(this), link = links.front()](Status status, const PublicProfile* maker) {
        if (!self) return;
        if (status == Status::NoConnection) {
            // The entry stays in the queue for another try, but only the first failure is
            // announced until another link arrives.
            if (!std::exchange(self->hasToldOfNoConnection, true)) onAnswered(status, link.name);
            return;
        }
        self->nextTryTime = 0;
        // Links may have been added or pushed out since the request was sent, so the list is read
        // again and the entry is found by name, not by position.
        std::vector<WaitingLink> rest = WaitingLinks();
        std::erase_if(rest, [&](const WaitingLink& each) { return each.name == link.name; });
        KeepWaitingLinks(rest);
        if (status == Status::Success) {
            Report::FriendAction("send_request_from_link", link.name);
            if (link.makesReferrer) Referrals::AssignReferrer(*maker);
        }
        onAnswered(status, link.name);
    };
    NbPhotonFriends::Instance()->SendFriendRequest(links.front().name, onAsked);
}
