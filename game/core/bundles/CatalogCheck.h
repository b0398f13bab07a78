#pragma once

#include <fmt/core.h>
#include <string>
#include <vector>

/// Collects the mistakes in a catalog.
class CatalogCheck {
public:
    /// Records a mistake unless the condition holds. Returns the condition.
    template <class... Values> bool That(bool holds, fmt::format_string<Values...> otherwise, Values&&... values) {
        if (!holds) mistakes.push_back(fmt::format(otherwise, std::forward<Values>(values)...));
        return holds;
    }

    std::vector<std::string> mistakes;
};
