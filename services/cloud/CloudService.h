#pragma once

#include "services/Service.h"
#include "services/backend/protocol/Messages.h"

namespace services {

/// Base of the services that are a client of the backend.
class CloudService : public Service {
protected:
    using Handler = std::function<void(const backend::Reply&)>;

    /// As the trouble of the moment has it: late, not at all, or failing without reaching the backend.
    void Send(backend::Question question, Handler handler, double patienceSeconds = 10);

    /// Calls back with what `read` makes of the reply, or with the failure of either.
    template <class T, class Reader>
    void Request(backend::Question question, Callback<T> done, Reader read, double patienceSeconds = 10) {
        const auto take = [done = std::move(done), read](const backend::Reply& reply) {
            const Answer<T> answer = AnswerOf<T>(reply, read);
            if (done) done(answer);
        };
        Send(std::move(question), take, patienceSeconds);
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
            return {std::nullopt, "The server's answer can't be understood"};
        }
    }
    /// For a reader to throw.
    struct Failed {
        Failure failure;
        std::string why;
    };
};

} // namespace services
