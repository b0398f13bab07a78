#pragma once

#include "engine/scene/Component.h"
#include "game/ui/badges/BadgeSource.h"

#include <vector>

/// The badge of a button or tab. It adds up the `BadgeSource`s of all its options, so a tab's badge counts everything
/// that its page can announce. If something can be claimed, only claims are counted, not news. "ui/Badge" shows the
/// count, "ui/NewsDot" only the colour.
///
///     <NotifiableBase notifyOptions='["Quests", "QuestRedeemable"]' notificationContainer="#Badge"/>
class NotifiableBase : public engine::Component {
public:
    /// Marks something that isn't counted, such as unread update notes. The mark stays until this is called with
    /// `notify` = false, even while no badge is on the screen.
    static void SetNotification(NotifyOption option, bool notify = true);
    static bool IsNotified(NotifyOption option);
    /// Shows `count` on a badge. 0 hides the badge.
    static void ShowBadge(engine::SceneObject& badge, BadgeKind kind, int count);

    std::vector<std::string> notifyOptions;
    engine::Ref<engine::SceneObject> notificationContainer; ///< The object that shows the badge.
    /// Makes this badge also announce everything that `other` announces.
    void Join(const NotifiableBase& other);
    void Refresh();

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    int Count(BadgeKind kind) const;

    bool isStale = false;
};
