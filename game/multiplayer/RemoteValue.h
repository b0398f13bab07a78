#pragma once

#include <glm/vec3.hpp>
#include <string>
#include <variant>
#include <vector>

/// One value of a remote call, as it travels.
using RemoteValue =
    std::variant<bool, int, float, double, std::string, std::vector<int>, std::vector<float>, glm::vec3>;
using RemoteValueList = std::vector<RemoteValue>;
