#include "services/web/Web.h"

#include "engine/core/Task.h"
#include "engine/scene/Loop.h"

#include <curl/curl.h>
#include <fmt/core.h>
#include <list>

namespace services {
namespace {

constexpr std::size_t largestBody = 64 * 1024;

std::size_t AppendToBody(char* bytes, std::size_t, std::size_t count, void* target) {
    auto& body = *static_cast<std::string*>(target);
    if (body.size() + count > largestBody) return 0;
    body.append(bytes, count);
    return count;
}

Answer<std::string> FetchBody(const std::string& address, long limitSeconds) {
    if (address.empty()) return {std::nullopt, "The address is empty"};
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> request(curl_easy_init(), &curl_easy_cleanup);
    std::string body;
    curl_easy_setopt(request.get(), CURLOPT_URL, address.c_str());
    curl_easy_setopt(request.get(), CURLOPT_DEFAULT_PROTOCOL, "https");
    curl_easy_setopt(request.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request.get(), CURLOPT_TIMEOUT, limitSeconds);
    curl_easy_setopt(request.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(request.get(), CURLOPT_WRITEFUNCTION, &AppendToBody);
    curl_easy_setopt(request.get(), CURLOPT_WRITEDATA, &body);
    if (const CURLcode result = curl_easy_perform(request.get()); result != CURLE_OK)
        return {std::nullopt, curl_easy_strerror(result)};
    long status = 0;
    curl_easy_getinfo(request.get(), CURLINFO_RESPONSE_CODE, &status);
    if (status / 100 != 2) return {std::nullopt, fmt::format("HTTP status {}", status)};
    return {std::move(body)};
}

struct WebRequest {
    engine::TaskOf<Answer<std::string>> task;
    Callback<std::string> done;
};
std::list<WebRequest> webRequests;

void DeliverBodies() {
    const auto finished = std::ranges::find_if(webRequests, [](const WebRequest& each) { return each.task.IsDone(); });
    if (finished == webRequests.end()) return;
    const WebRequest request = std::move(*finished);
    webRequests.erase(finished);
    request.done(request.task.Result());
}

const bool deliversBodies = (engine::Loop::Add(engine::Loop::Phase::Messages, &DeliverBodies), true);

} // namespace

void Web::Get(const std::string& address, int limitSeconds, Callback<std::string> done) {
    const auto fetch = [address, limitSeconds] { return FetchBody(address, limitSeconds); };
    webRequests.push_back({engine::TaskOf<Answer<std::string>>::Run(fetch), std::move(done)});
}

} // namespace services
