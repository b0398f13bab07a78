#include "services/database/Database.h"

#include "services/cloud/CloudClient.h"

namespace services {
namespace {

using backend::Change;
using backend::Place;

constexpr int maxTries = 25;

Database::Stored StoredIn(const backend::Found& found) {
    return found.exists ? Database::Stored(found.value) : std::nullopt;
}
Database::Stored OnlyValue(const backend::Reply& reply) { return StoredIn(reply.found.at(0)); }

} // namespace

Database& Database::Instance() {
    static Database database;
    return database;
}

// ---------------------------------------------------------------- reading

void Database::Read(const std::string& path, Callback<Stored> done) {
    Request(backend::Read{{{Place::Kind::Node, path}}}, std::move(done), OnlyValue);
}

void Database::ReadLast(const std::string& path, const std::string& orderedBy, int count,
                        Callback<std::vector<Entry>> done) {
    Request(backend::ReadLast{path, orderedBy, count}, std::move(done), [](const backend::Reply& reply) {
        std::vector<Entry> entries;
        for (const backend::Found& found : reply.found) entries.push_back({found.key, found.value});
        return entries;
    });
}

void Database::ReadAll(const std::vector<std::string>& nodes, const std::vector<std::string>& files,
                       Callback<Snapshot> done) {
    backend::Read request;
    for (const std::string& path : nodes) request.places.push_back({Place::Kind::Node, path});
    for (const std::string& path : files) request.places.push_back({Place::Kind::File, path});
    const auto read = [nodes = nodes.size(), all = request.places.size()](const backend::Reply& reply) {
        Snapshot snapshot;
        for (std::size_t i = 0; i < nodes; ++i) snapshot.nodes.push_back(StoredIn(reply.found.at(i)));
        for (std::size_t i = nodes; i < all; ++i) snapshot.files.push_back(CloudFile::In(reply.found.at(i)));
        return snapshot;
    };
    Request(std::move(request), std::move(done), read);
}

Database::Listener Database::Listen(const std::string& path, Callback<Stored> heard) {
    const auto kept = std::make_shared<Callback<Stored>>(std::move(heard));
    const auto tell = [this, weak = std::weak_ptr(kept)](const backend::Reply& reply) {
        const auto callback = weak.lock();
        if (!callback) return;
        if (faults.error.empty()) (*callback)(AnswerOf<Stored>(reply, OnlyValue));
        else (*callback)({std::nullopt, faults.error});
    };
    const int id = CloudClient::Instance().Listen(path, [this, tell](const backend::Reply& reply) {
        if (faults.silent || faults.delaySeconds > 0) Later([=] { tell(reply); });
        else tell(reply);
    });
    return {kept.get(), [kept, id](const void*) { CloudClient::Instance().StopListening(id); }};
}

// ---------------------------------------------------------------- writing

void Database::WriteAll(const Changes& changes, Callback<Nothing> done) { Request(changes.request, std::move(done)); }

void Database::Write(const std::string& path, const std::string& json, Callback<Nothing> done) {
    WriteAll(Changes().Set(path, json), std::move(done));
}

void Database::Delete(const std::string& path, Callback<Nothing> done) {
    WriteAll(Changes().Remove(path), std::move(done));
}

void Database::Transact(const std::string& path, std::function<Stored(const Stored&)> change, Callback<bool> done) {
    TryTransaction(
        path, std::move(change), done ? std::move(done) : [](const Answer<bool>&) {}, maxTries);
}

void Database::TryTransaction(const std::string& path, std::function<Stored(const Stored&)> change, Callback<bool> done,
                              int triesLeft) {
    Read(path, [=, this](const Answer<Stored>& read) {
        if (!read) return done({std::nullopt, read.error, read.failure});
        Stored changed;
        try {
            changed = change(*read.value);
        } catch (const std::exception& error) {
            return done({std::nullopt, error.what(), Failure::Refused});
        }
        if (!changed) return done({false});
        WriteAll(Changes().Expect(path, *read.value).Set(path, *changed), [=, this](const Answer<Nothing>& written) {
            if (written) done({true});
            else if (written.failure == Failure::Conflict && triesLeft > 1)
                TryTransaction(path, change, done, triesLeft - 1);
            else done({std::nullopt, written.error, written.failure});
        });
    });
}

Database::Changes& Database::Changes::Set(const std::string& path, const std::string& json) {
    request.changes.push_back({Change::Kind::SetNode, path, json});
    return *this;
}

Database::Changes& Database::Changes::Upload(const std::string& file, const std::string& bytes,
                                             const CloudFile::Facts& facts) {
    request.changes.push_back({Change::Kind::PutFile, file, bytes, CloudFile::TextOf(facts)});
    return *this;
}

Database::Changes& Database::Changes::AddFacts(const std::string& file, const CloudFile::Facts& facts) {
    request.changes.push_back({Change::Kind::AddFacts, file, {}, CloudFile::TextOf(facts)});
    return *this;
}

Database::Changes& Database::Changes::RemoveFile(const std::string& file) {
    request.changes.push_back({Change::Kind::RemoveFile, file});
    return *this;
}

Database::Changes& Database::Changes::Expect(const std::string& path, const Stored& read) {
    request.conditions.push_back({{Place::Kind::Node, path}, read.has_value(), read.value_or("")});
    return *this;
}

Database::Changes& Database::Changes::ExpectFacts(const std::string& file,
                                                  const std::optional<CloudFile::Facts>& read) {
    request.conditions.push_back(
        {{Place::Kind::FileFacts, file}, read.has_value(), read ? CloudFile::TextOf(*read) : ""});
    return *this;
}

} // namespace services
