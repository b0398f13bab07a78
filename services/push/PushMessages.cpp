#include "services/push/PushMessages.h"

#include "services/device/Device.h"

namespace services {
namespace {

class LocalPushMessages final : public PushMessages {
public:
    void GetToken(Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [] { return "push-" + Device::InstallationId(); });
    }
};

} // namespace

PushMessages& PushMessages::Instance() {
    static LocalPushMessages messages;
    return messages;
}

} // namespace services
