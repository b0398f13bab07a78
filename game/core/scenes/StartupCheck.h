#pragma once

#include <functional>

/// Something that a feature looks after each time the menu opens: it lights a badge, or asks `PopupManager` for a
/// window. The feature enrols it in a file of its own, at its place in the order:
///
///     const StartupCheck checkInCheck{StartupCheck::Step::DailyCheckIn, &CheckDailyCheckInNotification};
class StartupCheck {
public:
    enum class Step {
        // As the menu starts. These ask for no window.
        Churn,
        Quests,
        CloudUpload,
        VipFeatures,
        PromoCodeNotification,
        CosmeticUnlocks,
        // A moment later, once a won chest and its reward have closed. All in one frame, so that the scheduler weighs
        // their windows against each other.
        VersionUpdate,
        Profile,
        SeasonEnd,
        PushGrant,
        DailyCheckIn,
        ExistingSales,
        SupportChest,
        PointEvent,
        RemoteConfigPopup,
        CustomPopup,
        RateDialog,
        AdCinema,
        MilestoneQuests
    };
    StartupCheck(Step step, std::function<void()> check);

    /// Runs these steps and all between them. A check that fails is logged, and stops no other.
    static void Run(Step first, Step last);

    /// A reason why the player wants no window now, such as a lesson. The checks still run, but the scheduler forgets
    /// what they ask for.
    struct Quiet {
        explicit Quiet(std::function<bool()> holds);
    };
    /// For a check that shows something by itself, or that must keep its news for the next menu.
    static bool MayShowWindows();
    /// Off in tests that don't ask for them: they would cover what the test taps.
    inline static bool showsWindows = true;
};
