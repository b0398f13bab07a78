/*
 * Maps an empty address to the backend inside the game, for which `isWaitedFor` makes no
 * difference.
 */
#include "services/cloud/CloudLink.h"

#include "services/cloud/LocalLink.h"
#include "services/cloud/ServerLink.h"

namespace services {

std::unique_ptr<CloudLink> CloudLink::Open(const std::string& address, bool isWaitedFor) {
    if (address.empty()) return std::make_unique<LocalLink>();
    return std::make_unique<ServerLink>(address, isWaitedFor);
}

} // namespace services
