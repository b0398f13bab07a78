#pragma once

#include <string>

class UserDataInfo;

/// Compares two records by what a player would miss first: coins, gems and trophies.
struct RecordComparison {
    bool areEqual = false;
    std::string message; ///< Names the first difference.

    static RecordComparison EqualsUserData(const UserDataInfo& own, const UserDataInfo& other);
    /// Returns whether both records would be stored as the same text.
    static bool Equals(const UserDataInfo& own, const UserDataInfo& other);
};
