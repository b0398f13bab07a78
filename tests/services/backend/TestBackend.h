#pragma once

#include "services/backend/Backend.h"
#include "tests/services/backend/TestDatabase.h"
#include "tests/support/CloudPlayer.h"

#include <atomic>
#include <gtest/gtest.h>

/// One program's backend without sockets, with cheap passwords and a clock that stands.
class TestBackend {
public:
    explicit TestBackend(const TestDatabase& database, double playersPerAddress = 0);

    /// It must end before the backend does.
    std::unique_ptr<services::CloudLink> Link(const std::string& address = "home");
    /// With an empty secret he is nameless.
    CloudPlayer Connect(const std::string& secret, const std::string& address = "home");
    /// One who has this name.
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

/// For what must hold on both databases.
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

/// A text member of an answer's JSON.
std::string TextIn(const services::backend::Reply& reply, const char* member);
services::Failure TryToRead(CloudPlayer& player, const std::string& path,
                            services::backend::Place::Kind kind = services::backend::Place::Kind::Node);
