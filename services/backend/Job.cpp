#include "services/backend/Job.h"

namespace services::backend {

bool Job::ChangesCaller() const {
    const auto* question = std::get_if<Question>(&task);
    return question != nullptr &&
           (std::holds_alternative<Introduce>(*question) || std::holds_alternative<SignInTo>(*question) ||
            std::holds_alternative<EndToken>(*question) || std::holds_alternative<ChangeAccount>(*question));
}

} // namespace services::backend
