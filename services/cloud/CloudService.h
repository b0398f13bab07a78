#pragma once

#include "services/Service.h"
#include "services/backend/protocol/Messages.h"

namespace services {

/// A base class for services that use the backend.
class CloudService : public Service {
protected:
    using Handler = std::function<void(const backend::Reply&)>;

    /// Sends a request. The simulated `faults` may delay it, drop it, or make it fail without reaching the backend.
    void Send(backend::Question question, Handler handler, double timeoutSeconds = 10);

    /// Sends a request. Calls `done` with what `read` returns for the reply, or with the failure of either step.
    template <class T, class Reader>
    void Request(backend::Question question, Callback<T> done, Reader read, double timeoutSeconds = 10) {
        const auto take = [done = std::move(done), read](const backend::Reply& reply) {
            const Answer<T> answer = AnswerOf<T>(reply, read);
            if (done) done(answer);
        };
        Send(std::move(question), take, timeoutSeconds);
    }
    void Request(backend::Question question, Callback<Nothing> done) {
        Request(std::move(question), std::move(done), [](const backend::Reply&) { return Nothing(); });
    }

    template <class T, class Reader> static Answer<T> AnswerOf(const backend::Reply& reply, const Reader& read) {
        if (!reply) return {std::nullopt, reply.text, reply.failure};
        try {
            return {std::optional<T>(std::in_place, read(reply))};
        } catch (const Failed& failed) {
            return {std::nullopt, failed.why, failed.failure};
        } catch (const std::exception&) { // its text may quote a token
            return {std::nullopt, "The server sent an invalid answer"};
        }
    }
    /// Thrown by readers to report a failure.
    struct Failed {
        Failure failure;
        std::string why;
    };
};

} // namespace services
