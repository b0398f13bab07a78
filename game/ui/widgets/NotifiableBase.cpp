/*
 * Keeps one set of lit options for all badges and raises an event whenever an option is set or
 * taken back, on which each enabled badge decides anew whether to show.
 */
#include "game/ui/widgets/NotifiableBase.h"

static const engine::Registered<NotifiableBase> registeredNotifiableBase;

std::set<NotifyOption> NotifiableBase::lit;
engine::Event<> NotifiableBase::onChanged;

void NotifiableBase::SetNotification(NotifyOption option, bool notify) {
    // Options aren't counted: one call that takes an option back clears it, however often it was
    // set.
    if (notify) lit.insert(option);
    else lit.erase(option);
    onChanged();
}

void NotifiableBase::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("notifyOptions", notifyOptions)("notificationContainer", notificationContainer);
}

void NotifiableBase::OnEnable() {
    onChanged.Subscribe(this, &NotifiableBase::Refresh);
    // A disabled badge misses changes, so it reads the set again here.
    Refresh();
}
void NotifiableBase::Join(const NotifiableBase& other) {
    notifyOptions.insert(notifyOptions.end(), other.notifyOptions.begin(), other.notifyOptions.end());
    Refresh();
}

void NotifiableBase::OnDisable() { onChanged.Unsubscribe(this); }

void NotifiableBase::Refresh() {
    // A badge without options stays hidden, and an option listed twice after `Join` makes no
    // difference.
    notificationContainer->SetActive(
        std::any_of(notifyOptions.begin(), notifyOptions.end(), &NotifiableBase::IsNotified));
}
