#pragma once

#include <memory>

namespace engine {
class Fields;
}
struct AuditFields;
struct CinemaFields;
struct ClaimFields;
struct CosmeticFields;
struct CounterFields;
struct EventFields;
struct ExperienceFields;
struct FlagFields;
struct FriendFields;
struct HabitFields;
struct IdentityFields;
struct PassFields;
struct PurchaseFields;
struct SkillFields;
struct TrophyFields;
struct WalletFields;

/// All that the game keeps about the player besides the cards and the other files of their own. Times are UTC ticks.
///
/// Each topic has a header in `fields`, which only those include who work on it. A new field is a line there and its
/// place in `Describe`. One that is missing in a file keeps the value given there; `ForNewPlayer` says what a new
/// player has.
class UserDataInfo {
    struct Topics;
    const std::unique_ptr<Topics> topics;

public:
    UserDataInfo();
    UserDataInfo(const UserDataInfo& other);
    /// The topics stay where they are, so references to them last.
    UserDataInfo& operator=(const UserDataInfo& other);
    ~UserDataInfo();
    static UserDataInfo ForNewPlayer();

    IdentityFields& identity;
    WalletFields& wallet;
    CounterFields& counters;
    TrophyFields& trophies;
    ExperienceFields& experience;
    ClaimFields& claims;
    PassFields& pass;
    EventFields& events;
    PurchaseFields& purchases;
    FlagFields& flags;
    CosmeticFields& cosmetics;
    FriendFields& friends;
    SkillFields& skills;
    CinemaFields& cinema;
    AuditFields& audit;
    HabitFields& habits;

    /// The file is one flat record: the names and their order are its own, whatever the topic.
    void Describe(engine::Fields& f);
    /// Makes any record that was read safe to play with: lists have the length that the game relies on, counts aren't
    /// negative. What it has to change is logged.
    void Repair();

    int TotalTrophies() const;
};
