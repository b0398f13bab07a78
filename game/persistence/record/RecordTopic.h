#pragma once

#include <cstdint>
#include <vector>

class UserData;
class UserDataInfo;

/// The player's record has many operations. Each topic is a class of its own that works on the same record, and
/// `UserData` combines them.
///
/// An operation usually stores its value, requests a save and then raises its event. Minor changes use `SaveLocally`.
class RecordTopic {
protected:
    explicit RecordTopic(UserData& user) : user(user) {}
    RecordTopic(const RecordTopic&) = delete;

    UserDataInfo& Info() const;
    void Save() const;
    void SaveLocally() const;
    /// Returns the time of the game's clock, in UTC ticks.
    static std::int64_t Now();
    /// Returns whether a list in the record, such as one of claims, contains this id.
    static bool Contains(const std::vector<int>& ids, int id);

    UserData& user;
};
