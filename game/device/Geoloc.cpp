/*
 * Finds the country with two web requests in a row: the first one returns the public IP address,
 * which the second one turns into a country code. `CountryCode` holds "Error" if either fails.
 * Both are awaited, so the code is only valid once the routine has finished.
 */
#include "game/device/Geoloc.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/core/settings/Deployment.h"
#include "services/web/Web.h"

#include <arpa/inet.h>

namespace {

constexpr int addressTimeoutSeconds = 5, countryTimeoutSeconds = 10;

// `inet_pton` stops at the first null character, so anything behind one would get into the request
// unchecked. An `in6_addr` has room for both kinds of address.
bool IsInternetAddress(const std::string& text) {
    in6_addr parsed;
    return text.find('\0') == std::string::npos &&
           (inet_pton(AF_INET, text.c_str(), &parsed) == 1 || inet_pton(AF_INET6, text.c_str(), &parsed) == 1);
}

// `result` is a reference and must outlive the routine. Trimming matters because a line break at
// the end would make the address check fail.
engine::Routine AskWeb(std::string address, int limitSeconds, services::Answer<std::string>& result) {
    const auto answer = services::Ask<std::string>([&](auto done) { services::Web::Get(address, limitSeconds, done); });
    const auto isThere = [answer] { return answer->has_value(); };
    co_await engine::Until(isThere);
    result = **answer;
    if (result) result.value = std::string(engine::text::Trim(*result.value));
}

} // namespace

engine::Routine Geoloc::SetCountry() {
    return SetCountry(Deployment::Text("country/addressService"), Deployment::Text("country/countryService"));
}

// Takes the strings by value, so that the routine owns copies. The overload above passes
// temporaries, which are gone when it returns.
engine::Routine Geoloc::SetCountry(std::string addressService, std::string countryService) {
    engine::Log::Info("Getting country code from IP..");
    services::Answer<std::string> address, country;
    co_await AskWeb(addressService, addressTimeoutSeconds, address);
    // The address becomes part of the next request's path.
    if (address && !IsInternetAddress(*address.value)) address = {std::nullopt, "The answer isn't an IP address"};
    if (!address) {
        // Without a service, the lookup is switched off. That isn't an error.
        engine::Log::Write(addressService.empty() ? engine::Log::Kind::Warning : engine::Log::Kind::Error,
                           address.error);
        CountryCode = "Error";
        co_return;
    }
    engine::Log::Warning("Got ip {}", *address.value);

    const std::string question = countryService.empty() ? "" : countryService + "/" + *address.value + "/country";
    co_await AskWeb(question, countryTimeoutSeconds, country);
    CountryCode = country.value.value_or("Error");
    if (country) co_return engine::Log::Info("Found country code: {}", CountryCode);
    engine::Log::Warning("{}", country.error);
    engine::Log::Warning("Error getting country code from IP, setting CountryCode to 'Error'");
}
