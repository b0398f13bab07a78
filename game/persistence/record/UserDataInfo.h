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

/// Everything that the game stores about the player, except for the cards and whatever else has a file of its own.
/// Most times are UTC ticks.
///
/// Each topic has a header in `fields`: include only those that you need. A new field needs a line in its topic's
/// header, with its default, and one in `Describe`. If a file lacks the field, the default stays. `ForNewPlayer`
/// defines what a new player has.
class UserDataInfo {
    struct Topics;
    const std::unique_ptr<Topics> topics;

public:
    UserDataInfo();
    UserDataInfo(const UserDataInfo& other);
    /// The topics keep their addresses, so references to them stay valid.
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

    /// The file doesn't group the fields by topic.
    void Describe(engine::Fields& f);
    /// Gives lists the length that the game relies on, and sets negative amounts of coins, gems and tickets to 0.
    /// Serious faults are logged.
    void Repair();

    int TotalTrophies() const;
};
