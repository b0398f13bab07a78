#include "services/backend/Functions.h"

#include "services/backend/Push.h"
#include "services/backend/RateLimiter.h"
#include "services/backend/RefusedRequest.h"
#include "services/backend/Secrets.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Paths.h"

#include <algorithm>
#include <fmt/format.h>

namespace services::backend {
namespace {

constexpr std::int64_t keptReports = 10'000;
constexpr std::size_t longestReport = 2000, longestNotification = 4000;
constexpr std::string_view notification = "/api/sendNotification";

constexpr std::string_view reportFunctions[] = {Functions::alert, "/api/trackEvent", "/api/battlePassCheck"};
std::string ListOfReports(std::string_view function) { return fmt::format("reports/{}", LastKey(function)); }

void KeepReport(Context& context, const Call& request) {
    const std::string text = json::Quoted(std::string_view(request.body).substr(0, longestReport));
    if (request.function == Functions::alert)
        context.limiter.Take(RateLimiter::Rate::Alerts, context.caller, 1, context.nowMs);
    // Reports are charged although only a limited number is kept, because each new one can push out an older one.
    context.limiter.Take(RateLimiter::Rate::Growth, context.caller,
                         RateLimiter::bytesPerRow + static_cast<double>(text.size()), context.nowMs);
    const std::string list = ListOfReports(request.function);
    const std::string report = json::Object(
        {{"at", std::to_string(context.nowMs)}, {"player", json::Quoted(context.caller.player)}, {"text", text}});
    // Numbering the reports would make all servers wait for each other.
    context.store.Put(fmt::format("{}/{}-{}", list, context.nowMs, RandomHex(8)), {report, list, context.nowMs});
}

void SendNotification(Context& context, const std::string& body) {
    Require(body.size() <= longestNotification, "The notification is too large");
    const std::string_view checked = json::Checked(body);
    // The fields may be wrapped in "data".
    const std::string_view fields = json::Find(checked, "data").value_or(checked);
    const auto field = [&](const char* name) { return json::AsString(json::Find(fields, name)).value_or(""); };
    Push::Notify(context, field("fcmToken"), field("title"), field("body"));
}

} // namespace

Reply Functions::Serve(Context& context, const Call& request) {
    if (std::ranges::count(reportFunctions, request.function) > 0) KeepReport(context, request);
    else if (request.function == notification) SendNotification(context, request.body);
    else throw RefusedRequest("There is no function at this path", Failure::Missing);
    return {};
}

void Functions::RemoveOldReports(Store& store) {
    constexpr std::int64_t removedAtOnce = 5000; // games send thousands in a second
    for (const std::string_view function : reportFunctions)
        store.KeepHighest(ListOfReports(function), keptReports, removedAtOnce);
}

std::vector<Functions::Report> Functions::NewestReports(Store& store, std::string_view function, std::int64_t count) {
    std::vector<Report> reports;
    for (const auto& [path, row] : store.Highest(ListOfReports(function), count)) {
        const auto text = [&](const char* name) { return json::AsString(json::Find(row.value, name)).value_or(""); };
        reports.push_back({json::AsInteger(json::Find(row.value, "at")).value_or(0), text("player"), text("text")});
    }
    std::ranges::reverse(reports);
    return reports;
}

} // namespace services::backend
