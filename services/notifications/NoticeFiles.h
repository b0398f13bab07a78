#pragma once

#include "services/notifications/Notice.h"

#include <filesystem>
#include <optional>
#include <vector>

namespace services {

/// What the game and `NoticeCourier` share, in the player's data folder. Both may run at once, so each file has one
/// writer: the game writes the answer and the schedule, the courier what it has delivered.
/// Writing throws `std::system_error`. A file that can't be read counts as empty.
class NoticeFiles {
public:
    explicit NoticeFiles(std::filesystem::path folder) : folder(std::move(folder)) {}
    const std::filesystem::path& Folder() const { return folder; }

    /// Whether the player wants reminders. None until he was asked.
    std::optional<bool> ReadAnswer() const;
    void WriteAnswer(bool allowed) const;

    std::vector<Notice> ReadScheduled() const;
    void WriteScheduled(const std::vector<Notice>& notices) const;

    /// A notice that is dealt with, though the schedule may still list it.
    struct Delivery {
        int id = 0;
        std::int64_t deliveryUtcTicks = 0;
        std::uint32_t desktopId = 0; ///< 0: it was passed over.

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
