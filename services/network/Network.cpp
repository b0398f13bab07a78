/*
 * Measures the round trip of one ICMP echo request, over IPv4 or IPv6 depending on the address.
 * Each step that fails returns -1, and the socket and the address list are released by their
 * owners on every way out.
 */
#include "services/network/Network.h"

#include "engine/core/Time.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <netdb.h>
#include <netinet/icmp6.h>
#include <netinet/ip_icmp.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

namespace services {
namespace {

struct Socket {
    int number;
    ~Socket() {
        if (number >= 0) close(number);
    }
};

} // namespace

int Network::Ping(const std::string& address, double timeoutSeconds) {
    addrinfo wanted{};
    // Accepts only numeric addresses, so no name lookup can block or distort the measurement.
    wanted.ai_flags = AI_NUMERICHOST;
    addrinfo* found = nullptr;
    if (getaddrinfo(address.c_str(), nullptr, &wanted, &found) != 0) return -1;
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> target(found, freeaddrinfo);

    // The system fills in the identifier and the checksum, and delivers only replies to this socket.
    const bool isV6 = target->ai_family == AF_INET6;
    const Socket socket{
        ::socket(target->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, isV6 ? int(IPPROTO_ICMPV6) : int(IPPROTO_ICMP))};
    // Splits the limit into seconds and microseconds: 1.5 becomes 1 and 500000. Both being 0 would
    // mean no limit at all, so the timeout must be positive.
    timeval limit{static_cast<time_t>(timeoutSeconds),
                  static_cast<suseconds_t>((timeoutSeconds - std::floor(timeoutSeconds)) * 1e6)};
    if (socket.number < 0 || setsockopt(socket.number, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof(limit)) != 0) return -1;

    // The echo headers of both protocols have the same layout, and only the type differs.
    icmphdr question{};
    question.type = isV6 ? ICMP6_ECHO_REQUEST : ICMP_ECHO;
    const double sent = engine::Clock::SteadySeconds();
    if (sendto(socket.number, &question, sizeof(question), 0, target->ai_addr, target->ai_addrlen) < 0) return -1;
    char answer[64];
    if (recv(socket.number, answer, sizeof(answer), 0) <= 0) return -1;
    // An answer after 0.3 ms would round to 0, but is reported as 1.
    return std::max(1, static_cast<int>(std::lround((engine::Clock::SteadySeconds() - sent) * 1000)));
}

} // namespace services
