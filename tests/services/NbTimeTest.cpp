#include "services/time/NbTime.h"

#define ASIO_STANDALONE
#include <asio.hpp>
#include <gtest/gtest.h>
#include <thread>

using engine::DateTime;

namespace {

std::string NtpReply(std::uint64_t stamp, std::uint32_t seconds, std::uint32_t fraction) {
    std::string reply(48, '\0');
    reply[0] = 0x1C; // marks a server's reply
    reply[1] = 2;
    for (int i = 0; i < 8; ++i) reply[24 + i] = static_cast<char>(stamp >> (56 - 8 * i));
    for (int i = 0; i < 4; ++i) reply[40 + i] = static_cast<char>(seconds >> (24 - 8 * i));
    for (int i = 0; i < 4; ++i) reply[44 + i] = static_cast<char>(fraction >> (24 - 8 * i));
    return reply;
}
constexpr std::uint32_t newYear2024 = 3'913'056'000; // seconds since 1900

} // namespace

TEST(NetworkTime, AcceptsOnlyValidNtpReplies) {
    const std::string sound = NtpReply(77, newYear2024, 1u << 31);
    EXPECT_EQ(NbTime::GetDateTimeFromNtpResponse(sound, 77), DateTime::Of(2024, 1, 1).AddSeconds(0.5));
    // The count of seconds starts again at 0 in 2036.
    EXPECT_EQ(NbTime::GetDateTimeFromNtpResponse(NtpReply(77, 100, 0), 77).Year(), 2036);

    std::string client = sound, unsynchronised = sound, strange = sound;
    client[0] = 0x1B;
    unsynchronised[0] = static_cast<char>(0xDC);
    strange[1] = 0;
    for (const std::string& wrong :
         {client, unsynchronised, strange, NtpReply(77, 0, 0), NtpReply(78, newYear2024, 0), std::string("short")})
        EXPECT_THROW(NbTime::GetDateTimeFromNtpResponse(wrong, 77), std::invalid_argument);
}

TEST(NetworkTime, ReadsDaytimeAndWebReplies) {
    EXPECT_EQ(NbTime::GetDateTimeFromNistResponse("\n60310 24-01-01 12:34:56 00 0 0 123.4 UTC(XY) *\n"),
              DateTime::Of(2024, 1, 1, 12, 34, 56));
    EXPECT_EQ(NbTime::GetDateTimeFromHttpResponse(
                  "HTTP/1.1 200 OK\r\nserver: x\r\ndate: Tue, 15 Nov 2022 12:45:26 GMT\r\n\r\n"),
              DateTime::Of(2022, 11, 15, 12, 45, 26));
    for (const char* wrong : {"", "60310 24-01-01 12:34:56 00 0", "60310 24-01-01 12:34:56 00 0 1 1 UTC *",
                              "60310 24-13-01 12:34:56 00 0 0 1 UTC *", "60310 24/01/01 12:34:56 00 0 0 1 UTC *"})
        EXPECT_THROW(NbTime::GetDateTimeFromNistResponse(wrong), std::invalid_argument) << wrong;
    for (const char* wrong : {"HTTP/1.1 200 OK\r\n\r\n", "date: now\r\n", "date: Tue, 15 Noz 2022 12:45:26 GMT\r\n"})
        EXPECT_THROW(NbTime::GetDateTimeFromHttpResponse(wrong), std::invalid_argument) << wrong;
    EXPECT_THROW(NbTime::GetTimeFromHttp("http://127.0.0.1/"), std::invalid_argument);
}

TEST(NetworkTime, TriesNextServerAfterFailure) {
    asio::io_context context;
    asio::ip::udp::socket server(context, {asio::ip::address_v4::loopback(), 0});
    std::thread answering([&] {
        std::array<char, 48> question{};
        asio::ip::udp::endpoint from;
        server.receive_from(asio::buffer(question), from);
        std::uint64_t stamp = 0;
        for (int i = 0; i < 8; ++i) stamp = stamp << 8 | static_cast<unsigned char>(question[40 + i]);
        server.send_to(asio::buffer(NtpReply(stamp, newYear2024, 0)), from);
    });
    const std::string address = "127.0.0.1:" + std::to_string(server.local_endpoint().port());
    EXPECT_EQ(NbTime::GetTimeFromNtpServer({"127.0.0.1:1", address}), DateTime::Of(2024, 1, 1));
    answering.join();
    EXPECT_EQ(NbTime::GetTimeFromNistServer({"127.0.0.1:1"}), DateTime());
    EXPECT_THROW(NbTime::GetTimeFromNtpServer({}), std::invalid_argument);
}
