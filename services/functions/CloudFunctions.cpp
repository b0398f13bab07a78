/*
 * Sends calls to the backend by path and passes the text of each reply to the callback. Most go
 * through `Request`, but the time query has a path of its own: it is answered from the device's
 * clock if the cloud is local only, and otherwise sent with a short time limit.
 */
#include "services/functions/CloudFunctions.h"

#include "engine/core/Time.h"
#include "services/cloud/CloudApp.h"
#include "services/eventlog/EventLog.h"

namespace services {
namespace {

constexpr double timeQueryTimeoutSeconds = 1;
constexpr std::size_t longestPost = 8000; // in bytes; the backend stores less

std::string DeviceTime() {
    using engine::Clock;
    // Counts from the Unix epoch, so the text has the same unit and origin as the backend's
    // answer.
    return std::to_string((Clock::SystemUtcTicks() - Clock::ticksAtUnixEpoch) / Clock::ticksPerMillisecond);
}

std::string TextOfReply(const backend::Reply& reply) { return reply.text; }

} // namespace

CloudFunctions& CloudFunctions::Instance() {
    static CloudFunctions functions;
    return functions;
}

void CloudFunctions::Get(const std::string& path, Callback<std::string> done) {
    if (path != "/api/nowtime") return Request(backend::Call{path}, std::move(done), TextOfReply);
    if (CloudApp::IsLocalOnly()) return Reply<std::string>(std::move(done), DeviceTime);
    // `Send` hands over the bare reply, so `AnswerOf` has to turn it into the answer that `done`
    // expects.
    const auto answer = [done = std::move(done)](const backend::Reply& reply) {
        done(AnswerOf<std::string>(reply, TextOfReply));
    };
    Send(backend::Call{path}, answer, timeQueryTimeoutSeconds);
}

void CloudFunctions::Post(const std::string& path, const std::string& json, Callback<std::string> done) {
    // Notifications contain another player's token, so don't log them.
    if (path != "/api/sendNotification") EventLog::Write("cloud function", path, {{"body", json}});
    // Of a text of 9000 bytes, the first 8000 are sent. The event log gets all of it.
    Request(backend::Call{path, json.substr(0, longestPost)}, std::move(done), TextOfReply);
}

} // namespace services
