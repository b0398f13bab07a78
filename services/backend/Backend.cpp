#include "services/backend/Backend.h"

#include "services/backend/Functions.h"
#include "services/realtime/protocol/Unpacker.h"

#include <algorithm>
#include <sys/resource.h>
#include <unistd.h>

namespace services::backend {
namespace {

constexpr std::size_t maxWaitingBytesPerClient = 4 * largestRequest, maxWaitingBytes = 128 << 20;
// The memory that a waiting job needs in addition to its message: for the job itself, and for each place it names.
constexpr std::size_t bytesPerJob = 400, bytesPerPlace = 150;
constexpr std::size_t maxBytesPerTransaction = 2 * largestRequest;
constexpr std::size_t maxPlacesPerTransaction = 1000; ///< Each needs a lock, and PostgreSQL's table of locks is small.
constexpr double bytesAsDearAsAMessage = 16 << 10;
/// Checking a password takes a few tenths of a second, and games give up after thirty seconds. Addresses take turns, so
/// a whole class can sign in together, and others hardly wait for it.
constexpr std::size_t maxPasswordsBefore = 60; ///< A new check is refused if this many come before it.
constexpr std::int64_t longestPasswordWaitMs = 29'000;

Outgoing Failed(const Job& job, Failure failure, const char* why) {
    return {job.client, Pack(Reply{job.id, failure, why})};
}

std::size_t PlacesIn(const Question& question) {
    if (const auto* read = std::get_if<Read>(&question)) return read->places.size();
    if (const auto* write = std::get_if<Write>(&question)) return write->changes.size() + write->conditions.size();
    return 0;
}

} // namespace

std::int64_t Backend::SystemMs() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

Backend::Backend(std::unique_ptr<Sql> sql, Options given)
    : options(std::move(given)), dispatcher(std::move(sql), options.playersPerAddress, options.log),
      messages(options.playersPerAddress), databaseThread(&Backend::ServeDatabase, this),
      passwordThread(&Backend::CheckPasswords, this) {}

Backend::~Backend() {
    {
        const std::lock_guard lock(mutex);
        isStopping = true;
    }
    hasJobs.notify_one();
    hasPasswords.notify_one();
    passwordThread.join();
    databaseThread.join();
}

// ---------------------------------------------------------------- connections

void Backend::Connect(ClientId client, std::string address) {
    const std::lock_guard lock(mutex);
    connections[client] = {{client, std::move(address)}};
}

void Backend::Disconnect(ClientId client) {
    const std::lock_guard lock(mutex);
    if (connections.erase(client) == 0) return;
    jobs.Add(client, {.client = client, .task = ConnectionEnded()});
    hasJobs.notify_one();
}

std::size_t Backend::LargestMessageOf(ClientId client) {
    const std::lock_guard lock(mutex);
    const auto found = connections.find(client);
    return found != connections.end() && found->second.claimsIdentity ? largestRequest : largestUnidentifiedRequest;
}

void Backend::Receive(ClientId client, std::string_view bytes) {
    std::optional<Outgoing> answer;
    try {
        if (bytes.size() > LargestMessageOf(client)) throw realtime::BadMessage("message too long");
        answer = Admit(client, bytes);
    } catch (const realtime::BadMessage& bad) {
        Disconnect(client);
        answer = {client, bad.what(), true};
    }
    if (answer) options.deliver({std::move(*answer)});
}

std::optional<Outgoing> Backend::Admit(ClientId client, std::string_view bytes) {
    Request request = UnpackRequest(bytes);
    const std::int64_t nowMs = options.nowMs();
    const std::lock_guard lock(mutex);
    const auto found = connections.find(client);
    if (found == connections.end()) return std::nullopt;
    Connection& connection = found->second;

    Job job{client,
            request.id,
            {},
            connection.caller.address,
            bytes.size() + bytesPerJob + bytesPerPlace * PlacesIn(request.question),
            nowMs};
    messages.Tidy(nowMs);
    constexpr auto rate = RateLimiter::Rate::Messages;
    if (!messages.AllowsCaller(rate, connection.caller, nowMs) ||
        connection.waitingBytes + job.bytes > maxWaitingBytesPerClient)
        throw realtime::BadMessage("too many requests to the cloud");
    // If only the shared address is over its limit, database requests are refused, and only callers who are changing
    // their identity are cut off.
    const bool isAddressCalm = messages.Allows(rate, connection.caller, nowMs);
    const double weight = 1 + static_cast<double>(job.bytes) / bytesAsDearAsAMessage;
    if (isAddressCalm) messages.Charge(rate, connection.caller, weight, nowMs);
    else messages.ChargeCaller(rate, connection.caller, weight, nowMs);

    const auto* call = std::get_if<Call>(&request.question);
    if (std::holds_alternative<Ping>(request.question)) return Outgoing{client, Pack(Reply{request.id})};
    if (call != nullptr && call->function == Functions::timeNow)
        return Outgoing{client, Pack(Reply{.id = request.id, .text = std::to_string(nowMs)})};

    connection.claimsIdentity |=
        std::holds_alternative<Introduce>(request.question) || std::holds_alternative<SignInTo>(request.question);
    job.task = std::move(request.question);
    if (!isAddressCalm || waitingBytes + job.bytes > maxWaitingBytes) {
        if (job.ChangesCaller()) throw realtime::BadMessage("the cloud is overloaded");
        return Failed(job, Failure::TooOften, "The cloud is overloaded: try again later");
    }
    connection.waitingBytes += job.bytes;
    waitingBytes += job.bytes;
    jobs.Add(client, std::move(job));
    hasJobs.notify_one();
    return std::nullopt;
}

void Backend::WaitUntilIdle() {
    std::unique_lock lock(mutex);
    isIdle.wait(lock, [this] { return jobs.IsEmpty() && passwords.IsEmpty() && !isServing && !isChecking; });
}

// ---------------------------------------------------------------- the database thread

std::vector<Job> Backend::TakeBatch() {
    std::vector<Job> batch;
    std::set<ClientId> renamed;
    std::size_t bytes = 0, places = 0;
    while (!jobs.IsEmpty() && batch.size() < options.maxJobsPerTransaction && bytes < maxBytesPerTransaction &&
           places < maxPlacesPerTransaction && !renamed.contains(jobs.Next())) {
        const Job& job = batch.emplace_back(jobs.Take());
        if (const auto* question = std::get_if<Question>(&job.task)) places += PlacesIn(*question);
        if (job.ChangesCaller()) renamed.insert(job.client);
        bytes += job.bytes;
        waitingBytes -= job.bytes;
        if (const auto found = connections.find(job.client); found != connections.end())
            found->second.waitingBytes -= job.bytes;
    }
    return batch;
}

void Backend::ServeDatabase() {
    using Clock = std::chrono::steady_clock;
    dispatcher.TidyOldRecordings();
    Clock::time_point nextPoll = Clock::now() + dispatcher.PollInterval();
    const auto deliver = [this](std::vector<Outgoing> outgoing) {
        if (!outgoing.empty()) options.deliver(std::move(outgoing));
    };
    for (std::unique_lock lock(mutex); !isStopping || !jobs.IsEmpty(); lock.lock()) {
        if (jobs.IsEmpty() && !dispatcher.HasListenersToNotify()) {
            isServing = false;
            isIdle.notify_all();
            hasJobs.wait_until(lock, nextPoll, [this] { return isStopping || !jobs.IsEmpty(); });
        }
        isServing = true;
        std::vector<Job> batch = TakeBatch();
        lock.unlock();

        if (!batch.empty()) {
            Dispatcher::Results results = dispatcher.Serve(std::move(batch), options.nowMs());
            QueuePasswords(results);
            deliver(std::move(results.outgoing));
            dispatcher.TidyUp(options.nowMs());
        }
        if (Clock::now() >= nextPoll) {
            dispatcher.PollChanges();
            nextPoll = Clock::now() + dispatcher.PollInterval();
        }
        deliver(dispatcher.NotifyListeners());
    }
}

// ---------------------------------------------------------------- the password thread

void Backend::QueuePasswords(Dispatcher::Results& results) {
    if (results.passwords.empty()) return;
    const std::lock_guard lock(mutex);
    for (Job& job : results.passwords) {
        const std::string address = job.address;
        if (passwords.CountBefore(address) >= maxPasswordsBefore)
            results.outgoing.push_back(
                Failed(job, Failure::TooOften, "Too many players are signing in: try again in a moment"));
        else passwords.Add(address, std::move(job));
    }
    hasPasswords.notify_one();
}

void Backend::CheckPasswords() {
    setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), 5); // matches are more important
    for (std::unique_lock lock(mutex);;) {
        hasPasswords.wait(lock, [this] { return isStopping || !passwords.IsEmpty(); });
        if (isStopping) return;
        Job job = passwords.Take();
        job.bytes = 0;
        const ClientId client = job.client;
        bool isChecked = false;
        // If the game has given up, don't create an account that its player doesn't know of.
        if (connections.contains(client) && options.nowMs() - job.receivedMs < longestPasswordWaitMs) {
            isChecking = true;
            lock.unlock();
            try {
                std::get<PasswordCheck>(job.task).Run(options.passwordEffort);
                isChecked = true;
            } catch (const std::exception&) {
                options.deliver({Failed(job, Failure::Unreachable, "Can't check the password")});
            }
            lock.lock();
            isChecking = false;
        }
        if (isChecked && connections.contains(client)) jobs.Add(client, std::move(job));
        hasJobs.notify_one();
        isIdle.notify_all();
    }
}

} // namespace services::backend
