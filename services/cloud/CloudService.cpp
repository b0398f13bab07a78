/*
 * Passes requests straight to the client, or through `Later` while a fault is simulated.
 */
#include "services/cloud/CloudService.h"

#include "services/cloud/CloudClient.h"

namespace services {

void CloudService::Send(backend::Question question, Handler handler, double timeoutSeconds) {
    if (!faults.silent && faults.delaySeconds <= 0 && faults.error.empty())
        return CloudClient::Instance().Send(std::move(question), std::move(handler), timeoutSeconds);
    Later([=, this, errorThen = faults.error] {
        // An error simulated at the time of sending counts even if it is cleared during the delay.
        // Otherwise, one set meanwhile does.
        const std::string& error = errorThen.empty() ? faults.error : errorThen;
        if (error.empty()) CloudClient::Instance().Send(question, handler, timeoutSeconds);
        else if (handler) handler({.failure = Failure::Unreachable, .text = error});
    });
}

} // namespace services
