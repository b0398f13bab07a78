#pragma once

#include <functional>

/// Something that a feature checks or does when the menu opens, such as asking `PopupManager` for a window.
/// The feature registers its check with its place in the order:
///
///     const StartupCheck checkInCheck{StartupCheck::Step::DailyCheckIn, &CheckDailyCheckInNotification};
class StartupCheck {
public:
    enum class Step {
        // These run when the menu starts. They don't ask for windows.
        Churn,
        Quests,
        CloudUpload,
        VipFeatures,
        PromoCodeNotification,
        CosmeticUnlocks,
        // These run a moment later, once no window is open. They all run in the same frame, so that `PopupManager` can
        // choose between their windows.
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

    /// Runs the checks of all steps from `first` to `last`. A check that fails is logged, and the others still run.
    static void Run(Step first, Step last);

    /// A reason not to show windows at the moment, such as a running lesson. The checks still run, but `PopupManager`
    /// drops the windows that they ask for.
    struct Quiet {
        explicit Quiet(std::function<bool()> holds);
    };
    /// Returns whether windows may be shown now. Checks that only ask `PopupManager` for windows don't need this.
    static bool MayShowWindows();
    /// False in most tests, because windows would cover what they tap.
    inline static bool showsWindows = true;
};
