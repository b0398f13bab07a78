#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The keys, tokens, hosts and addresses of this deployment. They are only in the file "deployment.json", and must
/// never be logged. Any of them may be missing.
namespace Deployment {

/// Returns a setting by its path, such as "support/email", or an empty string if it is missing.
std::string Text(std::string_view path);
std::vector<std::string> List(std::string_view path);

} // namespace Deployment
