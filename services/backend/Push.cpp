#include "services/backend/Push.h"

#include "services/backend/RateLimiter.h"
#include "services/backend/RefusedRequest.h"
#include "services/backend/Secrets.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Rules.h"
#include "services/realtime/protocol/Messages.h"

#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace services::backend {
namespace {

constexpr const char* handleList = "handles";
constexpr std::int64_t msUntilKnown = 24 * 3600 * 1000;
constexpr std::size_t handleBytes = 16, longestSecret = 256, longestTitle = 200, longestBody = 500;

std::string HandleRow(const std::string& handle) { return std::string(handleList) + '/' + handle; }

bool IsGrant(const PathAndRow& message) {
    return json::AsString(json::Find(message.row.value, "from")) == operatorChannel;
}

void Deliver(Store& store, const std::string& player, const nlohmann::json& message, std::int64_t nowMs) {
    const std::string inbox = Push::InboxOf(player);
    if (store.CountBelow(inbox) >= std::int64_t{Rules::maxRowsPerNode}) {
        const std::vector<PathAndRow> waiting = store.Below(inbox);
        const auto oldest = std::ranges::find_if_not(waiting, IsGrant);
        Require(oldest != waiting.end(), "This player's inbox is full");
        Require(store.Connection().TryLock({Rules::LockOfNode(KeysOfNode(inbox))}), "This player's inbox is full",
                Failure::TooOften);
        store.Remove(oldest->path);
    }
    // Keys sort by time and are unique, even across servers. Games remember them to pay each grant out only once.
    store.Put(fmt::format("{}/{:013}-{}", inbox, nowMs, RandomHex(8)), {message.dump()});
}

} // namespace

std::string Push::InboxOf(const std::string& player) { return "inbox/" + player; }

Reply Push::Serve(Context& context, const Introduce& request) {
    Require(!request.secret.empty() && request.secret.size() <= longestSecret, "Invalid secret");
    const std::string player = realtime::UserIdOf(request.secret);
    const std::vector<PathAndRow> known = context.store.OfPlayer(player, handleList);
    const std::string handle = known.empty() ? RandomHex(handleBytes) : std::string(LastKey(known.front().path));
    // If there are too many newcomers, the player can still play, and gets a lasting handle on a later visit.
    if (known.empty() && context.limiter.Allows(RateLimiter::Rate::Newcomers, context.caller, context.nowMs)) {
        context.limiter.Charge(RateLimiter::Rate::Newcomers, context.caller, 1, context.nowMs);
        context.store.Put(HandleRow(handle),
                          {.value = "true", .list = handleList, .score = context.nowMs, .owner = {player}});
    }
    context.caller.isKnown = !known.empty() && known.front().row.score.value_or(0) + msUntilKnown <= context.nowMs;
    context.caller.player = player;
    context.caller.addressed.clear();
    return {.text = handle};
}

void Push::Notify(Context& context, const std::string& handle, const std::string& title, const std::string& body) {
    Caller& caller = context.caller;
    const std::string name = Rules::NameOfCaller(context);
    Require(!name.empty() && title.find(name) != title.npos, "The title must contain the caller's name");
    Require(IsPlainText(title, longestTitle) && IsPlainText(body, longestBody),
            "The title or text is too long, or has control characters");
    const auto target = IsPlainText(handle, 2 * handleBytes) ? context.store.Get(HandleRow(handle)) : std::nullopt;
    Require(target.has_value(), "No player has this handle", Failure::Missing);
    const auto permit = std::ranges::find(caller.addressed, target->owner.player);
    Require(permit != caller.addressed.end(), "Send a request or a message before a notification");
    context.limiter.Take(RateLimiter::Rate::Notifications, caller, 1, context.nowMs);
    caller.addressed.erase(permit);
    Deliver(context.store, target->owner.player, {{"from", caller.player}, {"title", title}, {"body", body}},
            context.nowMs);
}

void Push::Grant(Store& store, const std::string& player, const std::map<std::string, std::string>& goods,
                 std::int64_t nowMs) {
    Deliver(store, player, {{"from", operatorChannel}, {"data", goods}}, nowMs);
}

} // namespace services::backend
