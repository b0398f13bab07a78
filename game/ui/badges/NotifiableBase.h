#pragma once

#include "engine/scene/Component.h"
#include "game/ui/badges/BadgeSource.h"

#include <vector>

/// The badge of a button or tab. It asks the `BadgeSource`s of all its options, so that of a tab names all that its
/// page can tell. What can be claimed goes before news; a "ui/Badge" shows the count, a "ui/NewsDot" only the colour.
///
///     <NotifiableBase notifyOptions='["Quests", "QuestRedeemable"]' notificationContainer="#Badge"/>
class NotifiableBase : public engine::Component {
public:
    /// For what happened once and can't be counted. Stays until it is taken back, also while no badge is on the screen.
    static void SetNotification(NotifyOption option, bool notify = true);
    static bool IsNotified(NotifyOption option);
    /// For a badge whose screen does its own counting. With 0 it hides.
    static void ShowBadge(engine::SceneObject& badge, BadgeKind kind, int count);

    std::vector<std::string> notifyOptions;
    engine::Ref<engine::SceneObject> notificationContainer; ///< The badge itself.
    /// From now on it tells also what the other one tells.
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
