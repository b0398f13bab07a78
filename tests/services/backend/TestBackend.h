#pragma once

#include "services/backend/Backend.h"
#include "tests/services/backend/TestDatabase.h"
#include "tests/support/CloudPlayer.h"

#include <atomic>
#include <gtest/gtest.h>

/// The backend of one program, without sockets. Passwords are cheap to check, and only tests advance its clock.
class TestBackend {
public:
    explicit TestBackend(const TestDatabase& database, double playersPerAddress = 0);

    /// Returns a connection, which must be destroyed before this backend.
    std::unique_ptr<services::CloudLink> Link(const std::string& address = "home");
    /// Connects a player. If `secret` is empty, the player isn't identified.
    CloudPlayer Connect(const std::string& secret, const std::string& address = "home");
    /// Connects a player who has this name.
    CloudPlayer Named(const std::string& name);

    std::atomic<std::int64_t> nowMs = 1'800'000'000'000;
    std::string Log();

private:
    class Wire;
    std::mutex mutex;
    std::map<services::backend::ClientId, services::CloudLink::News> news;
    std::string log;
    services::backend::Backend backend;
};

/// For tests that run on both databases.
class OnEachDatabase : public testing::TestWithParam<DatabaseKind> {
protected:
    TestDatabase database{GetParam()};
};
class WithABackend : public OnEachDatabase {
protected:
    services::backend::Operator Operator() { return services::backend::Operator(database.Open()); }
    TestBackend cloud{database};
};

#define ON_BOTH_DATABASES(suite)                                                                                       \
    INSTANTIATE_TEST_SUITE_P(Cloud, suite, testing::Values(DatabaseKind::Sqlite, DatabaseKind::Postgres),              \
                             testing::PrintToStringParamName())

/// Returns a string from the JSON of a reply. Throws if the request has failed.
std::string TextIn(const services::backend::Reply& reply, const char* member);
services::Failure TryToRead(CloudPlayer& player, const std::string& path,
                            services::backend::Place::Kind kind = services::backend::Place::Kind::Node);
