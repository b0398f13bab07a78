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
    void DismissAll() override {} // a desktop shows none of them

private:
    std::vector<Channel> channels;
};

} // namespace

Notifications& Notifications::Instance() {
    static LocalNotifications notifications;
    return notifications;
}

} // namespace services
