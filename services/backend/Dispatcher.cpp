#include "services/backend/Dispatcher.h"

#include "services/backend/Functions.h"
#include "services/backend/Push.h"
#include "services/backend/RefusedRequest.h"
#include "services/backend/tree/Recordings.h"
#include "services/backend/tree/Rules.h"
#include "services/backend/tree/Tree.h"
#include "services/realtime/protocol/Messages.h"

#include <algorithm>
#include <utility>

namespace services::backend {
namespace {

constexpr double workPerRequest = 20, workPerListener = 60, workPerNotification = 2;
constexpr std::size_t maxAnswerBytes = 4 * largestAnswer; ///< Per batch.
constexpr std::size_t maxNotifiedAtOnce = 512;
constexpr auto betweenComplaints = std::chrono::seconds(10);

template <class... Cases> struct Overloaded : Cases... { using Cases::operator()...; };
template <class... Cases> Overloaded(Cases...) -> Overloaded<Cases...>;

template <class Kind> const Kind* Asks(const Job& job) { return std::get_if<Kind>(std::get_if<Question>(&job.task)); }

} // namespace

struct Dispatcher::Served {
    Job job;
    Caller& caller;
    std::optional<Caller> former; ///< The caller before the request, restored if the transaction fails.
    std::optional<Reply> reply;
    bool needsStore = true;
};

Dispatcher::Dispatcher(std::unique_ptr<Sql> sql, double playersPerAddress, Log log)
    : store(std::move(sql)), limiter(playersPerAddress), log(std::move(log)) {}

bool Dispatcher::Try(const std::function<void()>& work) {
    try {
        work();
        isOutOfOrder = false;
    } catch (const std::exception& error) {
        isOutOfOrder = true;
        if (const auto now = std::chrono::steady_clock::now(); now >= quietUntil) {
            quietUntil = now + betweenComplaints;
            // The text of any other exception may quote a row, which mustn't get into the log.
            const bool isSafe = dynamic_cast<const StorageError*>(&error) != nullptr;
            log(std::string("Cloud database error: ") + (isSafe ? error.what() : "invalid data in a row"));
        }
    }
    return !isOutOfOrder;
}

// ---------------------------------------------------------------- requests

Caller& Dispatcher::CallerOf(const Job& job) {
    return callers.try_emplace(job.client, Caller{job.client, job.address}).first->second;
}

Dispatcher::Results Dispatcher::Serve(std::vector<Job> jobs, std::int64_t nowMs) {
    std::vector<Served> batch;
    std::vector<ClientId> gone;
    for (Job& job : jobs) {
        if (std::holds_alternative<ConnectionEnded>(job.task)) gone.push_back(job.client);
        if (std::holds_alternative<ConnectionEnded>(job.task) || dismissed.contains(job.client)) continue;
        Caller& caller = CallerOf(job);
        Served& served = batch.emplace_back(std::move(job), caller);
        if (served.job.ChangesCaller()) served.former = caller;
        // Listening works without the database. Callers who are over their limit are refused, so they need no locks.
        served.needsStore = !Asks<Listen>(served.job) && !Asks<StopListening>(served.job) &&
                            limiter.Allows(RateLimiter::Rate::Work, caller, nowMs);
    }

    answerBytes = 0;
    std::vector<std::string> changed;
    const auto serveAll = [&](bool needsStore) {
        for (Served& served : batch)
            if (served.needsStore == needsStore) ServeOne(served, nowMs);
    };
    const bool isStored = std::ranges::none_of(batch, &Served::needsStore) || Try([&] {
                              changed = store.Transaction(LocksOf(batch), [&] {
                                  ReadAheadFor(batch);
                                  serveAll(true);
                              });
                          });
    for (Served& served : batch) {
        if (isStored || !served.needsStore) continue;
        served.reply = Reply{.failure = Failure::Unreachable, .text = "The cloud's database is unavailable"};
        if (served.former) served.caller = *served.former;
    }
    serveAll(false);

    Results results;
    for (Served& served : batch) Conclude(served, results);
    for (const std::string& row : changed) listeners.MarkChanged(row);
    for (const ClientId client : gone) {
        listeners.RemoveAllOf(client);
        callers.erase(client);
        dismissed.erase(client);
    }
    limiter.Tidy(nowMs);
    return results;
}

std::vector<std::string> Dispatcher::LocksOf(const std::vector<Served>& batch) {
    std::vector<std::string> locks;
    for (const Served& served : batch) {
        if (!served.needsStore) continue;
        const Job& job = served.job;
        const auto* signIn = Asks<SignInTo>(job);
        if (Asks<ReadLast>(job) || Asks<LogIn>(job) || (signIn && signIn->by == SignInTo::By::Token)) continue;
        if (const auto* read = Asks<Read>(job)) Tree::AddLocks(*read, locks);
        else if (const auto* named = Asks<Introduce>(job))
            locks.push_back("socials/" + realtime::UserIdOf(named->secret));
        else {
            const auto* change = Asks<ChangeAccount>(job);
            const bool deletesAccount =
                change && change->how == ChangeAccount::How::Delete && !served.caller.account.empty();
            const bool createsAccount = signIn && signIn->by == SignInTo::By::Nothing && signIn->formerToken.empty();
            if (const auto* write = Asks<Write>(job)) Tree::AddLocks(*write, locks);
            else if (deletesAccount) locks.push_back(Sql::everything); // its rows can be anywhere
            else if (!createsAccount && !Asks<Call>(job)) locks.push_back(Accounts::lock);
            // The rules also change rows that the request doesn't name, such as the caller's previous leaderboard
            // entry. Calls and new accounts only add rows, but a transaction without locks couldn't write.
            locks.push_back("socials/" + served.caller.player);
            if (!served.caller.account.empty()) locks.push_back("saves/" + served.caller.account);
        }
    }
    return locks;
}

/// Fetches the rows for the most common requests in advance: those that poll the player's own social nodes or update
/// their online time.
void Dispatcher::ReadAheadFor(const std::vector<Served>& batch) {
    std::set<std::string> rows, ranges;
    for (const Served& served : batch) {
        if (!served.needsStore || served.caller.player.empty()) continue;
        const std::string own = "socials/" + served.caller.player + '/';
        const auto isOwn = [&](std::string_view path, std::string_view node) {
            return path.starts_with(own) && path.substr(own.size()) == node;
        };
        if (const auto* read = Asks<Read>(served.job)) {
            for (const Place& place : read->places)
                for (const char* node : {"friendRequests", "rejectedRequests", "incomingMessages"})
                    if (isOwn(place.path, node)) ranges.insert(own + node);
        } else if (const auto* write = Asks<Write>(served.job); write != nullptr && !write->changes.empty()) {
            if (!served.caller.tokenRow.empty()) rows.insert(served.caller.tokenRow);
            if (isOwn(write->changes.front().path, "onlineTimestamp")) rows.insert(write->changes.front().path);
        }
    }
    store.ReadAhead(rows, ranges);
}

void Dispatcher::ServeOne(Served& served, std::int64_t nowMs) {
    Context context{store, limiter, served.caller, nowMs};
    const double workBefore = store.Work();
    try {
        const bool mayAsk = (served.needsStore || Asks<Listen>(served.job)) && answerBytes < maxAnswerBytes &&
                            limiter.Allows(RateLimiter::Rate::Work, served.caller, nowMs);
        if (mayAsk || Asks<StopListening>(served.job)) served.reply = Answer(context, served);
        else served.reply = Reply{.failure = Failure::TooOften, .text = "Too many requests: try again in a moment"};
    } catch (const RefusedRequest& refusal) {
        served.reply = Reply{.failure = refusal.failure, .text = refusal.what()};
    }
    if (served.reply)
        for (const Found& found : served.reply->found) answerBytes += found.value.size();
    // Callers who were already over their limit aren't charged, or a game that keeps polling would never get below it.
    if (served.needsStore || !served.reply)
        limiter.Charge(RateLimiter::Rate::Work, served.caller, workPerRequest + store.Work() - workBefore, nowMs);
}

std::optional<Reply> Dispatcher::Answer(Context& context, Served& served) {
    Job& job = served.job;
    if (const auto* checked = std::get_if<PasswordCheck>(&job.task)) return Accounts::Serve(context, *checked);

    using Maybe = std::optional<Reply>;
    std::optional<PasswordCheck> toCheck;
    const Overloaded serve{
        [&](const Ping&) -> Maybe { return Reply(); },
        [&](const Read& request) -> Maybe { return Tree::Serve(context, request); },
        [&](const ReadLast& request) -> Maybe { return Tree::Serve(context, request); },
        [&](const Write& request) -> Maybe {
            Accounts::RequireStillSignedIn(context);
            Reply reply = Tree::Serve(context, request);
            std::size_t told = 0;
            for (const Change& change : request.changes)
                if (change.kind == Change::Kind::SetNode)
                    told += listeners.CountOf(Tree::RowOf(KeysOfNode(change.path)));
            if (told > 0)
                limiter.Charge(RateLimiter::Rate::Work, context.caller, workPerNotification * static_cast<double>(told),
                               context.nowMs);
            return reply;
        },
        [&](const Listen& request) -> Maybe {
            const Keys keys = KeysOfNode(request.path);
            Rules::CheckListen(context.caller, keys);
            listeners.Add({job.client, job.id}, keys, Tree::RowOf(keys), context.caller.address);
            // Listeners get the value later, so charge for reading it now. A save or an inbox may be large.
            const bool isPrivate = keys[0] == "saves" || keys[0] == "inbox";
            limiter.Charge(RateLimiter::Rate::Work, context.caller, workPerListener * (isPrivate ? 200 : 1),
                           context.nowMs);
            return std::nullopt;
        },
        [&](const StopListening& request) -> Maybe {
            if (request.listener > 0) listeners.Remove({job.client, request.listener});
            return std::nullopt;
        },
        [&](const Call& request) -> Maybe { return Functions::Serve(context, request); },
        [&](const Introduce& request) -> Maybe { return Push::Serve(context, request); },
        [&](const LogIn& request) -> Maybe {
            toCheck = Accounts::Begin(context, request);
            return std::nullopt;
        },
        [&](const auto& request) -> Maybe { return Accounts::Serve(context, request); },
    };
    Maybe reply = std::visit(serve, std::get<Question>(job.task));
    if (toCheck) job.task = std::move(*toCheck);
    return reply;
}

void Dispatcher::Conclude(Served& served, Results& results) {
    Job& job = served.job;
    if (!served.reply) {
        if (std::holds_alternative<PasswordCheck>(job.task)) results.passwords.push_back(std::move(job));
        return;
    }
    served.reply->id = job.id;
    results.outgoing.push_back({job.client, Pack(*served.reply)});
    if (!served.former) return;

    // In these cases, the client may have already sent requests that rely on the new identity, so cut it off.
    const Failure failure = served.reply->failure;
    const auto* signIn = Asks<SignInTo>(job);
    const bool isUndecided = failure == Failure::Unreachable || failure == Failure::TooOften;
    if (Asks<Introduce>(job) ? failure != Failure::None
                             : isUndecided && (Asks<EndToken>(job) || (signIn && signIn->by == SignInTo::By::Token))) {
        dismissed.insert(job.client);
        results.outgoing.push_back({job.client, "couldn't change the caller's identity", true});
    }
    if (served.caller.tokenRow != served.former->tokenRow) {
        const Listeners::Id watch{job.client, Reply::signedOut};
        if (served.caller.tokenRow.empty()) listeners.Remove(watch);
        else listeners.Add(watch, {}, served.caller.tokenRow, served.caller.address);
    }
    // The client may have lost or gained access to what it listens to, so check again.
    if (served.caller.player != served.former->player || served.caller.account != served.former->account)
        listeners.MarkAllOf(job.client);
}

// ---------------------------------------------------------------- listeners

void Dispatcher::TidyOldRecordings() {
    Try([this] { Recordings::TidyOld(store); });
}

void Dispatcher::TidyUp(std::int64_t nowMs) {
    constexpr std::int64_t msBetween = 1000, msOfLostDuels = 30LL * 24 * 3600 * 1000, removedAtOnce = 500;
    if (std::abs(nowMs - tidiedAtMs) < msBetween) return;
    tidiedAtMs = nowMs;
    Try([&] {
        store.Transaction({"tidying up"}, [&] {
            store.RemoveUpTo(Rules::lostDuels, nowMs - msOfLostDuels, removedAtOnce);
            Functions::RemoveOldReports(store);
        });
    });
}

void Dispatcher::PollChanges() {
    Try([this] {
        const Sql::News news = store.Connection().PollChanges();
        if (news.anything) listeners.MarkAll();
        for (const std::string& row : news.paths) listeners.MarkChanged(row);
    });
}

std::vector<Outgoing> Dispatcher::NotifyListeners() {
    std::vector<Outgoing> outgoing;
    if (!HasListenersToNotify()) return outgoing;
    std::map<Keys, Found> values; // many listeners share a value
    answerBytes = 0;
    const std::vector<Listeners::Id> turn = listeners.NextDue(maxNotifiedAtOnce);
    std::set<std::string> onlineTimes;
    for (const Listeners::Id id : turn)
        if (const std::string& row = listeners.At(id).watched; row.starts_with("socials/")) onlineTimes.insert(row);
    const auto tellSome = [&] {
        store.ReadAhead(onlineTimes, {});
        for (const Listeners::Id id : turn)
            if (answerBytes < maxAnswerBytes) Tell(id, values, outgoing);
    };
    Try([&] { store.Transaction({}, tellSome); });
    return outgoing;
}

void Dispatcher::Tell(Listeners::Id id, std::map<Keys, Found>& values, std::vector<Outgoing>& outgoing) {
    Caller& caller = callers.at(id.client);
    Listeners::Listener& listener = listeners.At(id);
    const auto end = [&](const char* why) {
        outgoing.push_back({id.client, Pack(Reply{id.request, Failure::Refused, why})});
        listeners.Remove(id);
    };
    if (id.request == Reply::signedOut) {
        if (store.Get(listener.watched)) return listeners.MarkNotified(id);
        caller.account.clear();
        caller.tokenRow.clear();
        listeners.MarkAllOf(id.client);
        return end("This device is signed out");
    }
    try {
        Rules::CheckListen(caller, listener.keys);
    } catch (const RefusedRequest& refusal) {
        return end(refusal.what());
    }
    auto value = values.find(listener.keys);
    if (value == values.end()) value = values.emplace(listener.keys, Tree::ValueAt(store, listener.keys)).first;
    const Found& found = value->second;
    answerBytes += found.value.size();
    const std::size_t hash = std::hash<std::string>()(found.value); // a missing value is empty, which JSON never is
    if (std::exchange(listener.heard, hash) != hash)
        outgoing.push_back({id.client, Pack(Reply{.id = id.request, .found = {found}})});
    listeners.MarkNotified(id);
}

} // namespace services::backend
