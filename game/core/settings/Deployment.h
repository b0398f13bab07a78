#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The keys, tokens, hosts and addresses of this deployment, from the file "deployment.json" and from nowhere else.
/// An empty value, or none, switches its feature off. None of them may ever reach a log.
namespace Deployment {

/// A setting by its path, such as "support/email". Empty when there is none.
std::string Text(std::string_view path);
std::vector<std::string> List(std::string_view path);

} // namespace Deployment
