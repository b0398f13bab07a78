#pragma once

#include "engine/core/DateTime.h"
#include "game/core/LoadingStage.h"
#include "game/core/singletons/Singleton.h"
#include "game/device/DeviceExclusionInfo.h"

#include <array>

/// Measures how long the start takes, and reports it. If the player leaves during the start, a later run reports that.
/// Also reports an unusually long start while it is running.
class StartupTracking : public Singleton<StartupTracking> {
public:
    /// Seconds spent in each stage except the last one.
    using StageSeconds = std::array<float, loadingStageCount - 1>;

    /// Call these during the start. The launch event is sent when all four parts are complete.
    void BeginStartup();
    void FirebaseStart() { cloud.began = Seconds(); }
    void FirebaseComplete(bool success);
    void AttributionPartnerStart() { attribution.began = Seconds(); }
    void AttributionPartnerStartupComplete();
    void UMPConsentComplete(bool answered);
    void EndStartup(bool offlineMode);

    void SetDeviceExclusionReason(DeviceExclusionReason reason);
    std::string deviceExclusionReasonStr; ///< The name of each reason, followed by "_".

    /// Called when a new stage of the start begins.
    void StageChanged(LoadingStage stage);

    /// Returns the hour (UTC) at which the player usually starts to play, or 12 if it isn't known.
    static int GetAverageStartupHour();
    /// Whether this is the first run of the day.
    inline static bool IsFirstDailyStartup = false;

    void OnUpdate() override;
    void OnAppFocus(bool focused) override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;

private:
    struct Part {
        double began = 0, ended = 0;
        bool complete = false;
        void End(double now) {
            ended = now;
            complete = true;
        }
        std::string Text() const;
    };
    double Seconds() const; ///< In the foreground, since the start.
    bool IsOver() const { return launchSent || quitSent; }
    void SendLaunch();
    void SendTooLongStartupEvent();
    std::string QuitPayload() const;
    void SendDeferredQuitEvent();
    void SendQuitOfEarlierRun(const std::string& payload);

    Part cloud, attribution, consent, scene;
    bool cloudSucceeded = false;
    bool offline = false;
    double startedAt = 0, backgroundSeconds = 0, backgroundSince = 0;
    int backgroundCount = 0;
    LoadingStage currentStage = LoadingStage::GameManagerInit;
    StageSeconds stageSeconds{};
    bool launchSent = false, quitSent = false, tooLongSent = false;
};
