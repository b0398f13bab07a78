#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <set>
#include <vector>

/// What a badge in the menu can tell of.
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

/// A small badge on a button or tab: something new waits behind it. It is lit while any of its options is, so the badge
/// of a tab names all that its page can tell.
///
///     NotifiableBase::SetNotification(NotifyOption::Quests);
class NotifiableBase : public engine::Component {
public:
    /// Stays until it is taken back, also while no badge is on the screen.
    static void SetNotification(NotifyOption option, bool notify = true);
    static bool IsNotified(NotifyOption option) { return lit.contains(option); }

    std::vector<NotifyOption> notifyOptions;
    engine::Ref<engine::SceneObject> notificationContainer; ///< The badge itself.
    /// From now on it tells also what the other one tells.
    void Join(const NotifiableBase& other);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Refresh();
    static std::set<NotifyOption> lit;
    static engine::Event<> onChanged;
};
