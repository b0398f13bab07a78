/*
 * Runs a backend inside the test's process and gives out links that call it directly. What a link
 * sends goes straight into the backend; what the backend delivers is sorted by client into `news`,
 * where the link picks it up. `mutex` guards `news` and `log`, because the callbacks can run while
 * a test reads them.
 */
#include "tests/services/backend/TestBackend.h"

#include "services/backend/tree/JsonText.h"

#include <utility>

using namespace services::backend;

class TestBackend::Wire final : public services::CloudLink {
public:
    Wire(TestBackend& host, const std::string& address) : host(host) {
        {
            const std::lock_guard lock(host.mutex);
            // Entries are never erased, so the size yields a new id each time: 1 for the first
            // link, 2 for the second.
            id = host.news.size() + 1;
            host.news[id].wasOpened = true;
        }
        // The lock is released before this call, since `deliver` takes the same mutex and would
        // deadlock if the backend answered at once.
        host.backend.Connect(id, address);
    }
    ~Wire() override { host.backend.Disconnect(id); }

    void Send(std::vector<std::string> messages) override {
        for (const std::string& message : messages) host.backend.Receive(id, message);
    }
    News Receive() override {
        const std::lock_guard lock(host.mutex);
        // Leaves an empty News behind, so that each message is received once.
        return std::exchange(host.news.at(id), {});
    }
    void Wait(bool) override {
        host.backend.WaitUntilIdle();
        std::this_thread::yield();
    }

private:
    TestBackend& host;
    ClientId id;
};

// `backend` is the last member: what its callbacks use exists before it and is destroyed after it.
TestBackend::TestBackend(const TestDatabase& database, double playersPerAddress)
    : backend(database.Open(), {.deliver =
                                    [this](std::vector<Outgoing> outgoing) {
                                        const std::lock_guard lock(mutex);
                                        for (Outgoing& each : outgoing) {
                                            // Bytes that cut a client off become its `end` instead
                                            // of a message: "a", "b" and a final "bye" give two
                                            // messages and the end "bye".
                                            if (each.cutsOff) news[each.client].end = each.bytes;
                                            else news[each.client].messages.push_back(std::move(each.bytes));
                                        }
                                    },
                                .log =
                                    [this](const std::string& line) {
                                        const std::lock_guard lock(mutex);
                                        log += line + '\n';
                                    },
                                .nowMs = [this] { return nowMs.load(); },
                                .playersPerAddress = playersPerAddress,
                                .passwordEffort = {16, 1, 1}}) {}

std::unique_ptr<services::CloudLink> TestBackend::Link(const std::string& address) {
    return std::make_unique<Wire>(*this, address);
}

CloudPlayer TestBackend::Connect(const std::string& secret, const std::string& address) {
    return {Link(address), secret};
}

CloudPlayer TestBackend::Named(const std::string& name) {
    // The secret depends only on the name, so the same name gives the same player again.
    CloudPlayer player = Connect("secret of " + name);
    if (!player.TakeName(name)) throw std::runtime_error(name + " is taken");
    return player;
}

std::string TestBackend::Log() {
    const std::lock_guard lock(mutex);
    return log;
}

std::string TextIn(const Reply& reply, const char* member) {
    if (!reply) throw std::runtime_error("The request has failed: " + reply.text);
    return json::AsString(json::Find(reply.text, member)).value();
}

services::Failure TryToRead(CloudPlayer& player, const std::string& path, Place::Kind kind) {
    return player.Ask(Read{{{kind, path}}}).failure;
}
