#pragma once

#include <fmt/core.h>
#include <string>
#include <vector>

/// Collects what is wrong with a catalog.
class CatalogCheck {
public:
    /// Notes the mistake unless the condition holds, and answers the condition.
    template <class... Values> bool That(bool holds, fmt::format_string<Values...> otherwise, Values&&... values) {
        if (!holds) mistakes.push_back(fmt::format(otherwise, std::forward<Values>(values)...));
        return holds;
    }

    std::vector<std::string> mistakes;
};
