#include "services/notifications/NoticeCourier.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Folders.h"
#include "services/notifications/DesktopNotices.h"
#include "services/notifications/NoticeFiles.h"
#include "services/notifications/SessionTimer.h"

#include <algorithm>

namespace services {
namespace {

void DeliverDueNotices(const NoticeFiles& files) {
    const std::int64_t now = engine::Clock::SystemUtcTicks();
    const auto earlier = files.ReadDelivered();
    std::vector<NoticeFiles::Delivery> delivered;
    std::vector<Notice> due, waiting;
    for (const Notice& notice : files.ReadScheduled()) {
        const auto known = std::ranges::find_if(earlier, [&](const auto& each) { return each.IsOf(notice); });
        if (known != earlier.end()) delivered.push_back(*known);
        else (notice.deliveryUtcTicks <= now ? due : waiting).push_back(notice);
    }

    if (!due.empty()) {
        // After a long sleep several notices may be overdue, but only the newest still matters. All of them are marked
        // as delivered before it is shown: a lost reminder is better than one that keeps coming back.
        std::ranges::stable_sort(due, {}, &Notice::deliveryUtcTicks);
        for (const Notice& notice : due) delivered.push_back({notice.id, notice.deliveryUtcTicks});
        files.WriteDelivered(delivered);
        delivered.back().desktopId = DesktopNotices::Show(due.back().title, due.back().body, files.IconFile());
        if (delivered.back().desktopId != 0) files.WriteDelivered(delivered);
    }
    if (SessionTimer::IsAvailable()) SessionTimer::Set(files.Folder(), waiting, engine::Clock::SystemUtcTicks());
}

} // namespace

int NoticeCourier::Run() {
    try {
        const char* folder = std::getenv(SessionTimer::folderVariable);
        const NoticeFiles files(folder != nullptr ? std::filesystem::path(folder) : engine::Folders::Data());
        if (files.ReadAnswer().value_or(false)) DeliverDueNotices(files);
        return 0;
    } catch (...) {
        engine::Log::CurrentException("Reminders");
        return 1;
    }
}

} // namespace services
