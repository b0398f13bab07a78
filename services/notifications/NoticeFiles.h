#pragma once

#include "services/notifications/Notice.h"

#include <filesystem>
#include <optional>
#include <vector>

namespace services {

/// The files in the player's data folder that the game and `NoticeCourier` share. Both may run at once, so each file
/// has only one writer: the game writes the schedule and whether the player wants reminders, and the courier writes
/// what it has delivered. Writing throws `std::system_error`. Unreadable files count as missing.
class NoticeFiles {
public:
    explicit NoticeFiles(std::filesystem::path folder) : folder(std::move(folder)) {}
    const std::filesystem::path& Folder() const { return folder; }

    /// Returns whether the player wants reminders, or nothing if they haven't answered yet.
    std::optional<bool> ReadAnswer() const;
    void WriteAnswer(bool allowed) const;

    std::vector<Notice> ReadScheduled() const;
    void WriteScheduled(const std::vector<Notice>& notices) const;

    /// A notice that the courier has handled, although the schedule may still list it.
    struct Delivery {
        int id = 0;
        std::int64_t deliveryUtcTicks = 0;
        std::uint32_t desktopId = 0; ///< 0 if the notice wasn't shown.

        bool IsOf(const Notice& notice) const { return id == notice.id && deliveryUtcTicks == notice.deliveryUtcTicks; }
        void Describe(engine::Fields& f);
    };
    std::vector<Delivery> ReadDelivered() const;
    void WriteDelivered(const std::vector<Delivery>& deliveries) const;

    std::filesystem::path IconFile() const;
    void WriteIcon(std::string_view svg) const;

private:
    std::filesystem::path folder;
};

} // namespace services
