#include "services/notifications/Notifications.h"

namespace services {
namespace {

class LocalNotifications final : public Notifications {
public:
    void Initialize(Callback<bool> done) override {
        Reply<bool>(std::move(done), [this] { return allowed; });
    }
    void RegisterChannel(const Channel& channel) override { channels.push_back(channel); }
    const std::vector<Channel>& Channels() const override { return channels; }
    void Schedule(Notice notice) override { scheduled.push_back(std::move(notice)); }
    void Cancel(const std::string& type) override {
        std::erase_if(scheduled, [&](const Notice& notice) { return notice.type == type; });
    }
    const std::vector<Notice>& Scheduled() const override { return scheduled; }
    void DismissAll() override {} // a desktop shows none of them

private:
    std::vector<Channel> channels;
    std::vector<Notice> scheduled;
};

} // namespace

Notifications& Notifications::Instance() {
    static LocalNotifications notifications;
    return notifications;
}

} // namespace services
