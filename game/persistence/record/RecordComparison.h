#pragma once

#include <string>

class UserDataInfo;

/// Whether two records agree in what a player would miss first.
struct RecordComparison {
    bool areEqual = false;
    std::string message; ///< Names the first difference.

    static RecordComparison EqualsUserData(const UserDataInfo& own, const UserDataInfo& other);
    /// Whether they would be stored as the same text.
    static bool Equals(const UserDataInfo& own, const UserDataInfo& other);
};
