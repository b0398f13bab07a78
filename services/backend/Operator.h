#pragma once

#include "services/backend/storage/Store.h"

#include <filesystem>

namespace services::backend {

/// The operator's commands. They use a database connection of their own, so they work whether the server is running or
/// not, and the rules for players don't apply to them. Each returns the text to print. Invalid input throws an
/// exception that says why, and changes nothing.
class Operator {
public:
    explicit Operator(std::unique_ptr<Sql> sql) : store(std::move(sql)) {}

    /// Replaces all published settings with those in a JSON object. The list of published contents stays unless the
    /// object has a new one.
    std::string Publish(const std::string& json);
    /// Publishes the content bundles that the build has packed into this folder.
    std::string PublishContents(const std::filesystem::path& packed);
    /// Stores a promo code: {"code": "...", "record": {...}}. The players in an optional list "nicknames" get the code
    /// as their pending claim.
    std::string Promo(const std::string& json);
    /// Gives a player goods such as "coins=500".
    std::string Grant(const std::string& nickname, const std::vector<std::string>& goods);
    /// Blocks a nickname for good, whether taken or free, and removes its holder's leaderboard entries and recordings.
    std::string Remove(const std::string& nickname);
    /// Sets and returns a new password for the login with this e-mail address.
    std::string NewPassword(const std::string& email);
    std::string Alerts();

private:
    std::string PlayerNamed(const std::string& nickname);

    Store store;
};

} // namespace services::backend
