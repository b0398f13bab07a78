#include "services/cloud/CloudLink.h"

#include "services/cloud/LocalLink.h"
#include "services/cloud/ServerLink.h"

namespace services {

std::unique_ptr<CloudLink> CloudLink::Open(const std::string& address) {
    if (address.empty()) return std::make_unique<LocalLink>();
    return std::make_unique<ServerLink>(address);
}

} // namespace services
