#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The keys, tokens, hosts and addresses of this deployment, from the file "deployment.json". Any of them may be
/// missing. Never log the keys.
namespace Deployment {

/// Returns a setting by its path, such as "support/email", or an empty string if it is missing.
std::string Text(std::string_view path);
std::vector<std::string> List(std::string_view path);

} // namespace Deployment
