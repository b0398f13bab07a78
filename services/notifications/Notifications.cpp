/*
 * Keeps the scheduled notices in memory and mirrors them to the data folder and to a session
 * timer. Calls that change the list mark it as changed, and `Store`, reached through `Update` and
 * `Close`, hands copies to a chain of background jobs so that the caller doesn't wait for the disk
 * or for other programs. Notices leave the list when they are cancelled, when the game on the
 * screen receives them, or when the courier's file says that they were handled. `Open` has to come
 * first, because it sets up the files that the other calls work with.
 */
#include "services/notifications/Notifications.h"

#include "engine/core/Time.h"
#include "engine/platform/Folders.h"
#include "engine/window/Window.h"
#include "services/eventlog/EventLog.h"
#include "services/notifications/DesktopNotices.h"
#include "services/notifications/NoticeFiles.h"
#include "services/notifications/SessionTimer.h"

#include <algorithm>
#include <future>

namespace services {
namespace {

class DesktopNotifications final : public Notifications {
public:
    void Open(bool mayUse) override {
        mayUseDesktop = mayUse;
        files.emplace(engine::Folders::Data());
        answer = files->ReadAnswer();
        scheduled = files->ReadScheduled();
        // New ids continue after the highest stored one: with 3 and 7 stored, the next notice gets
        // 8. This runs before `TakeDelivered`, so that the ids of notices it drops count too.
        for (const Notice& notice : scheduled) lastId = std::max(lastId, notice.id);
        TakeDelivered();
        // An empty value differs from every due time, even from the 0 that means no timer, so the
        // next `Store` that gets this far can't skip setting it.
        timerFor.reset();
        hasChanged = !scheduled.empty(); // sets the timer again, because a reboot may have removed it
    }

    void Close() override {
        Store();
        // Waiting for the last job is enough, because each job first waits for the one before it.
        if (work.valid()) work.get();
        files.reset();
    }

    bool IsAllowed() const override { return mayUseDesktop && answer.value_or(false); }

    void RequestPermission(std::function<void(bool)> answered) override {
        // Without an earlier answer this replies false and leaves `answer` empty, so a later
        // request can still raise the question.
        if (answer || !askPlayer || !mayUseDesktop || !CanSetTimer())
            return Later([this, answered] { answered(IsAllowed()); });
        askers.push_back(std::move(answered));
        // The first request has already raised the question. This one only waits for the same
        // answer.
        if (askers.size() > 1) return;
        askPlayer([this](bool allowed) {
            answer = allowed;
            InBackground([files = *files, allowed] { files.WriteAnswer(allowed); });
            // Until now `Store` has written the schedule without setting a timer, so it must run
            // again even if no notice has changed.
            hasChanged = true;
            for (const auto& asker : std::exchange(askers, {})) asker(allowed);
        });
    }

    void RegisterChannel(const Channel& channel) override {
        std::erase_if(channels, [&](const Channel& each) { return each.id == channel.id; });
        channels.push_back(channel);
    }
    const std::vector<Channel>& Channels() const override { return channels; }

    void SetIcon(const std::string& svg) override {
        InBackground([files = *files, svg] { files.WriteIcon(svg); });
    }

    int Schedule(Notice notice) override {
        notice.id = ++lastId;
        scheduled.push_back(std::move(notice));
        hasChanged = true;
        return lastId;
    }
    void CancelWhere(const std::function<bool(const Notice&)>& isMeant) override {
        if (std::erase_if(scheduled, isMeant) > 0) hasChanged = true;
    }
    const std::vector<Notice>& Scheduled() const override { return scheduled; }

    void DismissAll() override {
        // Taking the notices also removes them from the schedule, so a second call finds no match
        // and doesn't close them again.
        for (const std::uint32_t id : TakeDelivered()) InBackground([id] { DesktopNotices::Close(id); });
    }

    void Dismiss(int id) override {
        if (!files) return;
        for (const NoticeFiles::Delivery& delivery : files->ReadDelivered()) {
            // The id and the due time must both match a delivery, so a notice that the courier
            // hasn't handled yet stays scheduled.
            const auto isMeant = [&](const Notice& notice) { return notice.id == id && delivery.IsOf(notice); };
            if (std::erase_if(scheduled, isMeant) == 0) continue;
            hasChanged = true;
            if (delivery.desktopId != 0) InBackground([shown = delivery.desktopId] { DesktopNotices::Close(shown); });
        }
    }

    void Update(bool isOnScreen) override {
        // Receiving comes first, so that the same call also stores the shortened schedule and
        // moves the timer on.
        if (isOnScreen) ReceiveDue();
        Store();
    }

private:
    bool CanSetTimer() const {
        return (engine::Window::IsOpen() || setsTimerWithoutWindow) && SessionTimer::IsAvailable();
    }

    /// Forgets the notices that the courier has handled. Returns the desktop's ids of those that it has shown.
    std::vector<std::uint32_t> TakeDelivered() {
        std::vector<std::uint32_t> shown;
        if (!files) return shown;
        for (const NoticeFiles::Delivery& delivery : files->ReadDelivered()) {
            if (std::erase_if(scheduled, [&](const Notice& notice) { return delivery.IsOf(notice); }) == 0) continue;
            hasChanged = true;
            if (delivery.desktopId != 0) shown.push_back(delivery.desktopId);
        }
        return shown;
    }

    void ReceiveDue() {
        const auto isDue = [now = engine::Clock::SystemUtcTicks()](const Notice& notice) {
            return notice.deliveryUtcTicks <= now;
        };
        std::vector<Notice> due;
        std::ranges::copy_if(scheduled, std::back_inserter(due), isDue);
        // The notices are removed before the subscribers run, so these can schedule or cancel
        // others without disturbing the loop over the copies.
        if (!due.empty()) CancelWhere(isDue);
        for (const Notice& notice : due) {
            EventLog::Write("notice", notice.type, {{"title", notice.title}, {"body", notice.body}});
            onReceived(notice);
        }
    }

    void Store() {
        if (!files || !std::exchange(hasChanged, false)) return;
        InBackground([files = *files, notices = scheduled] { files.WriteScheduled(notices); });
        if (!answer.value_or(false)) return;

        // If the deployment no longer allows using the desktop, this also removes the timer of an earlier run.
        const std::vector<Notice> timed = mayUseDesktop ? scheduled : std::vector<Notice>();
        const std::int64_t earliest =
            timed.empty() ? 0 : std::ranges::min(timed, {}, &Notice::deliveryUtcTicks).deliveryUtcTicks;
        // Only the earliest due time matters to the timer. With one set for 400, adding a notice
        // for 900 changes nothing here, and no program is run.
        if (std::exchange(timerFor, earliest) == earliest || !CanSetTimer()) return;
        InBackground([folder = files->Folder(), timed, now = engine::Clock::SystemUtcTicks()] {
            SessionTimer::Set(folder, timed, now);
        });
    }

    /// Runs the jobs one after the other, in the order of the calls.
    void InBackground(std::function<void()> job) {
        // Each job takes over the future of the previous one, so a schedule is written before the
        // timer for it is set. Moving `work` out also matters here: assigning over a future of
        // `std::async` would wait for its job.
        work = std::async(std::launch::async, [before = std::move(work), job = std::move(job)]() mutable {
            if (before.valid()) before.get();
            // An exception that escaped would be thrown again by the next job's `before.get()`,
            // and that job would never do its own work.
            try {
                job();
            } catch (const std::exception& error) {
                engine::Log::Warning("Can't update the reminders: {}", error.what());
            }
        });
    }

    std::optional<NoticeFiles> files; // only while the service is open
    bool mayUseDesktop = false;
    std::optional<bool> answer;
    std::vector<std::function<void(bool)>> askers; // waiting for the player's answer
    std::vector<Channel> channels;
    std::vector<Notice> scheduled;
    int lastId = 0;
    bool hasChanged = false;
    std::optional<std::int64_t> timerFor; // due time of the notice that the timer is set for; 0 if there is none
    std::future<void> work;
};

} // namespace

Notifications& Notifications::Instance() {
    static DesktopNotifications notifications;
    return notifications;
}

} // namespace services
