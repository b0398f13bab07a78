#pragma once

#include <cstdint>
#include <vector>

class UserData;
class UserDataInfo;

/// The player's record has many operations. Each topic is a class of its own that works on the one record,
/// and `UserData` brings them together.
///
/// An operation stores its value, asks for a save and then raises its event. A change that only matters to this device
/// is not worth an upload.
class RecordTopic {
protected:
    explicit RecordTopic(UserData& user) : user(user) {}
    RecordTopic(const RecordTopic&) = delete;

    UserDataInfo& Info() const;
    void Save() const;
    void SaveLocally() const;
    /// The game's clock, in UTC ticks.
    static std::int64_t Now();
    /// Whether a list of the record, such as one of claims, has this id.
    static bool Contains(const std::vector<int>& ids, int id);

    UserData& user;
};
