#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"

#include <functional>
#include <string>

/// What the menu's own badges can announce. Features may also use names of their own.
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

/// News badges are blue. Claim badges are red, and mean that something can be claimed now.
enum class BadgeKind { News, Claim };

/// Reports how many things are waiting in a feature, and names the events that may change this count. Define each
/// source as a static object, which exists as long as the game runs:
///
///     static const BadgeSource shopGiftWaits("ShopGift", BadgeKind::Claim, &DailyDeals::IsGiftWaiting,
///                                            DailyDeals::OnNotifyFreeDeal);
///
/// A badge that lists the name of the source asks for the count when it appears, and again after one of the events.
/// Several sources may share a name; their counts are added.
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

    /// Returns the total of all sources with this name and kind.
    static int Count(std::string_view name, BadgeKind kind);
    /// Returns whether `name` is a `NotifyOption` or has a source.
    static bool IsKnown(std::string_view name);
    /// Raised with the name of a source whose count may have changed.
    inline static engine::Event<const std::string&> onChanged;

private:
    void Register() const;

    std::string name;
    BadgeKind kind;
    std::function<int()> count;
};
