#pragma once

#include "engine/core/DateTime.h"
#include "game/core/LoadingStage.h"
#include "game/core/singletons/Singleton.h"
#include "game/device/DeviceExclusionInfo.h"

#include <array>

/// Measures the start of the game and reports it: once when the menu is open, or when the player left before that, or
/// when it takes unusually long. Time in the background doesn't count.
class StartupTracking : public Singleton<StartupTracking> {
public:
    /// Seconds spent in each stage but the last.
    using StageSeconds = std::array<float, loadingStageCount - 1>;

    /// Call these as the start goes on; the launch event leaves when all four parts are complete.
    void BeginStartup();
    void FirebaseStart() { cloud.began = Seconds(); }
    void FirebaseComplete(bool success);
    void AttributionPartnerStart() { attribution.began = Seconds(); }
    void AttributionPartnerStartupComplete();
    void UMPConsentComplete(bool answered);
    void EndStartup(bool offlineMode);

    void SetDeviceExclusionReason(DeviceExclusionReason reason);
    std::string deviceExclusionReasonStr; ///< Each reason's name and a "_".

    /// The start is now in this stage.
    void StageChanged(LoadingStage stage);

    /// The hour, in UTC, at which the player usually first plays on a day. 12 while nobody knows.
    static int GetAverageStartupHour();
    /// This run is the first of its day.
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
