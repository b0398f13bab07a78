#include "services/cloud/CloudLink.h"

#include "services/cloud/LocalLink.h"

namespace services {

std::unique_ptr<CloudLink> CloudLink::Open(const std::string&) { return std::make_unique<LocalLink>(); }

} // namespace services
