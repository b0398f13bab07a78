/*
 * Turns each file operation into one request to the backend. Writes are built as a
 * `Database::Changes` with a single change, so they take the same form as larger sets of changes.
 * Reads name one place, so their answer is the first entry of `found`, which a lambda converts for
 * the caller.
 */
#include "services/storage/FileStorage.h"

#include "services/database/Database.h"

namespace services {

FileStorage& FileStorage::Instance() {
    static FileStorage storage;
    return storage;
}

void FileStorage::Upload(const std::string& path, const std::string& bytes, const Facts& facts,
                         Callback<Nothing> done) {
    Request(Database::Changes().Upload(path, bytes, facts).request, std::move(done));
}

void FileStorage::Download(const std::string& path, std::size_t maxBytes, Callback<std::optional<std::string>> done) {
    // The lambda copies `path` and `maxBytes`, as it may run after this method has returned. The
    // size is compared once the reply is here, and a file of exactly `maxBytes` still passes.
    Request(backend::Read{{{backend::Place::Kind::File, path}}}, std::move(done), [=](const backend::Reply& reply) {
        const backend::Found& found = reply.found.at(0);
        if (found.value.size() > maxBytes) throw Failed{Failure::Refused, path + " is too large"};
        return found.exists ? std::optional(found.value) : std::nullopt;
    });
}

void FileStorage::Delete(const std::string& path, Callback<Nothing> done) {
    Request(Database::Changes().RemoveFile(path).request, std::move(done));
}

void FileStorage::Describe(const std::string& path, Callback<CloudFile> done) {
    Request(backend::Read{{{backend::Place::Kind::FileFacts, path}}}, std::move(done), [](const backend::Reply& reply) {
        const std::optional<CloudFile> file = CloudFile::In(reply.found.at(0));
        // `Download` reports a file that doesn't exist as an empty result, but `CloudFile` has no
        // such state, so here it must be a failure.
        if (!file) throw Failed{Failure::Missing, "The file doesn't exist"};
        return *file;
    });
}

void FileStorage::AddFacts(const std::string& path, const Facts& facts, Callback<Nothing> done) {
    Request(Database::Changes().AddFacts(path, facts).request, std::move(done));
}

} // namespace services
