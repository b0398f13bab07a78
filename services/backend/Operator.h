#pragma once

#include "services/backend/storage/Store.h"

#include <filesystem>

namespace services::backend {

/// What whoever runs the server may do, on a connection of his own to the database: the rules don't bind him, and the
/// server may be running or not. Each answers what to print. Wrong input is a `RefusedRequest` that says why, and
/// changes nothing.
class Operator {
public:
    explicit Operator(std::unique_ptr<Sql> sql) : store(std::move(sql)) {}

    /// A JSON object of settings, in place of those published before. Contents stay, unless it names them.
    std::string Publish(const std::string& json);
    /// The content bundles that the build has packed into this folder.
    std::string PublishContents(const std::filesystem::path& packed);
    /// {"code": "...", "record": {...}} and, optionally, the "nicknames" whose pending claim it becomes.
    std::string Promo(const std::string& json);
    /// Goods such as "coins=500".
    std::string Grant(const std::string& nickname, const std::vector<std::string>& goods);
    /// Nobody can take the name again, held or free. Its holder's leaderboard entries and recordings go.
    std::string Remove(const std::string& nickname);
    /// For the login with this e-mail address.
    std::string NewPassword(const std::string& email);
    std::string Alerts();

private:
    std::string PlayerNamed(const std::string& nickname);

    Store store;
};

} // namespace services::backend
