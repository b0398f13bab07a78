/*
 * Shows or hides notification marks. All components share one set of lit options; SetNotification
 * changes it and raises an event, upon which each enabled component checks its own options again.
 * Code that lights an option therefore needn't know which marks depend on it.
 */
#include "game/ui/menu/NotifiableBase.h"

static const engine::Registered<NotifiableBase> registered;

template <> struct engine::EnumNames<NotifyOption> {
    using Option = NotifyOption;
    static constexpr std::pair<Option, const char*> values[] = {{Option::Settings, "Settings"},
                                                                {Option::BattleHistory, "BattleHistory"},
                                                                {Option::Leaderboard, "Leaderboard"},
                                                                {Option::UpdateNotes, "UpdateNotes"},
                                                                {Option::Quests, "Quests"},
                                                                {Option::QuestRedeemable, "QuestRedeemable"},
                                                                {Option::PromoCodes, "PromoCodes"},
                                                                {Option::ProfileWindow, "ProfileWindow"},
                                                                {Option::Stats, "Stats"},
                                                                {Option::Avatars, "Avatars"},
                                                                {Option::Emotes, "Emotes"},
                                                                {Option::DailyCheckIn, "DailyCheckIn"},
                                                                {Option::Events, "Events"},
                                                                {Option::Social, "Social"},
                                                                {Option::Referral, "Referral"},
                                                                {Option::Guild, "Guild"},
                                                                {Option::Friends, "Friends"}};
};

// Static, so options stay lit while the components that show them come and go. It doesn't count:
// an option that was lit twice goes out with a single call.
std::set<NotifyOption> NotifiableBase::lit;
engine::Event<> NotifiableBase::onChanged;

void NotifiableBase::SetNotification(NotifyOption option, bool notify) {
    if (notify) lit.insert(option);
    else lit.erase(option);
    // Raised even if nothing has changed, which is harmless because listeners only recompute their
    // state.
    onChanged();
}

void NotifiableBase::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("notifyOptions", notifyOptions)("notificationContainer", notificationContainer);
}

void NotifiableBase::OnEnable() {
    onChanged.Subscribe(this, &NotifiableBase::Refresh);
    // The event reports only later changes, so this catches up with those made while the component
    // was disabled.
    Refresh();
}
void NotifiableBase::Join(const NotifiableBase& other) {
    // Copies the options as they are now; later changes to the other component don't follow.
    // Duplicates do no harm, since one lit option is enough.
    notifyOptions.insert(notifyOptions.end(), other.notifyOptions.begin(), other.notifyOptions.end());
    Refresh();
}

void NotifiableBase::OnDisable() { onChanged.Unsubscribe(this); }

void NotifiableBase::Refresh() {
    // Without options, the container stays hidden. It must not be this component's own object or a
    // parent of it: hiding that would end the subscription, and the mark couldn't return.
    notificationContainer->SetActive(
        std::any_of(notifyOptions.begin(), notifyOptions.end(), &NotifiableBase::IsNotified));
}
