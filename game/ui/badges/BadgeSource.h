#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"

#include <functional>
#include <string>

/// What the badges that belong to the menu itself can tell of. A feature may also make up a name of its own.
enum class NotifyOption {
    None,
    Settings,
    BattleHistory,
    Leaderboard,
    UpdateNotes,
    Quests,
    QuestRedeemable,
    PromoCodes,
    ProfileWindow,
    Stats,
    Avatars,
    Emotes,
    DailyCheckIn,
    Events,
    Social,
    Referral,
    Guild,
    Friends
};

/// News is blue. Red says that something can be claimed now, and nothing else.
enum class BadgeKind { News, Claim };

/// A feature's answer to "how much waits?", and the events after which it is asked again. One for the whole run:
///
///     static const BadgeSource giftWaits(NotifyOption::DailyCheckIn, BadgeKind::Claim, &CheckIn::IsGiftWaiting,
///                                        UserData::OnRewardGranted, UserData::OnNewSeason);
///
/// It is only asked while a badge of its name is on the screen, at the end of a frame in which one of the events was
/// raised. Several sources may share a name; their counts add up.
class BadgeSource {
public:
    template <class... Events>
    BadgeSource(std::string name, BadgeKind kind, std::function<int()> count, Events&... changes)
        : name(std::move(name)), kind(kind), count(std::move(count)) {
        Register();
        (changes.Subscribe(this, [this](auto&&...) { onChanged(this->name); }), ...);
    }
    template <class... Events>
    BadgeSource(NotifyOption option, BadgeKind kind, std::function<int()> count, Events&... changes)
        : BadgeSource(std::string(engine::NameOf(option)), kind, std::move(count), changes...) {}
    BadgeSource(const BadgeSource&) = delete;

    /// Of all sources of that name and kind.
    static int Count(std::string_view name, BadgeKind kind);
    /// Whether it is a `NotifyOption` or has a source.
    static bool IsKnown(std::string_view name);
    /// With the name whose count may be another now.
    inline static engine::Event<const std::string&> onChanged;

private:
    void Register() const;

    std::string name;
    BadgeKind kind;
    std::function<int()> count;
};
