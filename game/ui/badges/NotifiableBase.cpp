/*
 * Shows on a badge how many things are waiting under the names that it lists. The counts come from
 * the badge sources and from a map, shared by all badges, that `SetNotification` changes.
 * `Refresh` adds them up and passes the result to `ShowBadge`. A change by hand refreshes the
 * enabled badges at once, while a change in a source only marks them as stale until
 * `OnLateUpdate`.
 */
#include "game/ui/badges/NotifiableBase.h"

#include "engine/ui/Image.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <algorithm>
#include <map>

static const engine::Registered<NotifiableBase> registeredNotifiableBase;

namespace {

// A name is in the map only while it is lit. `std::less<>` lets `find` take a `string_view`
// without building a string.
std::map<std::string, BadgeKind, std::less<>> litByHand;
engine::Event<> onLitByHand;

BadgeKind KindOf(NotifyOption option) {
    using enum NotifyOption;
    const bool isClaim = option == QuestRedeemable || option == DailyCheckIn || option == Events || option == Referral;
    return isClaim ? BadgeKind::Claim : BadgeKind::News;
}

// Takes the greater number, not the sum: a lit name with 3 things waiting gives 3, and with none
// it gives 1. The light counts only for its own kind.
int WaitingFor(std::string_view option, BadgeKind kind) {
    const auto lit = litByHand.find(option);
    return std::max(BadgeSource::Count(option, kind), lit != litByHand.end() && lit->second == kind ? 1 : 0);
}

} // namespace

void NotifiableBase::SetNotification(NotifyOption option, bool notify) {
    const std::string name(engine::NameOf(option));
    if (notify) litByHand[name] = KindOf(option);
    else litByHand.erase(name);
    onLitByHand();
}

bool NotifiableBase::IsNotified(NotifyOption option) {
    const std::string name(engine::NameOf(option));
    return WaitingFor(name, BadgeKind::Claim) + WaitingFor(name, BadgeKind::News) > 0;
}

// The count on the label stops at 99, so 150 shows as "99". A badge without a picture or a label
// is still switched on and off.
void NotifiableBase::ShowBadge(engine::SceneObject& badge, BadgeKind kind, int count) {
    badge.SetActive(count > 0);
    if (count <= 0) return;
    if (auto* disc = badge.GetComponent<engine::Image>())
        disc->SetPicture(kind == BadgeKind::Claim ? "UI/badge" : "UI/badge_news");
    if (auto* label = badge.GetComponentInChildren<LocalizedTMPro>(true))
        label->SetText(std::to_string(std::min(count, 99)));
}

void NotifiableBase::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("notifyOptions", notifyOptions)("notificationContainer", notificationContainer);
}

void NotifiableBase::OnEnable() {
    onLitByHand.Subscribe(this, &NotifiableBase::Refresh);
    // Refreshes later in the frame, because the event may be raised in the middle of a claim, or several times.
    BadgeSource::onChanged.Subscribe(
        this, [this](const std::string& name) { isStale |= std::ranges::count(notifyOptions, name) > 0; });
    // Catches up with what changed while the badge was disabled and not subscribed.
    Refresh();
}

void NotifiableBase::OnDisable() {
    onLitByHand.Unsubscribe(this);
    BadgeSource::onChanged.Unsubscribe(this);
}

void NotifiableBase::OnLateUpdate() {
    if (isStale) Refresh();
}

// Skips names that are listed already, because `Count` would add a repeated name twice.
void NotifiableBase::Join(const NotifiableBase& other) {
    for (const std::string& option : other.notifyOptions)
        if (std::ranges::count(notifyOptions, option) == 0) notifyOptions.push_back(option);
    Refresh();
}

int NotifiableBase::Count(BadgeKind kind) const {
    int sum = 0;
    for (const std::string& option : notifyOptions) sum += WaitingFor(option, kind);
    return sum;
}

void NotifiableBase::Refresh() {
    isStale = false;
    // Claims hide news: 2 claims and 5 news show a claim badge with 2, not 7. The news are counted
    // only if there are no claims, and if both are 0 the badge is hidden.
    if (const int claims = Count(BadgeKind::Claim)) ShowBadge(*notificationContainer, BadgeKind::Claim, claims);
    else ShowBadge(*notificationContainer, BadgeKind::News, Count(BadgeKind::News));
}
