#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <string_view>

namespace services::realtime {

enum class Line { Main, Spare };

/// One end of a stream of messages that has two lines, so that one lost packet doesn't hold up a player's deed.
///
/// On a TCP connection all that is behind a late message waits, and with ten messages a second something often is
/// late. So all goes over the main line, and a `Hurry` sends what the other end may still lack once more, over a spare
/// line that is idle otherwise. Both ends count the messages and take each from the line that brings it first: what
/// comes out is what went in, once and in order. Without a spare line it is only slower.
class TwinLine {
public:
    using Write = std::function<void(Line line, std::string_view bytes)>;
    /// It must drop what is for a spare line that isn't there.
    explicit TwinLine(Write write) : write(std::move(write)) {}

    void Send(std::string_view message);
    /// Hands on each message in these bytes that is new, and answers their size. Throws `BadMessage`.
    std::size_t Receive(Line line, std::string_view bytes, const std::function<void(std::string_view)>& take);

private:
    using Count = std::uint32_t; ///< It may wrap around.
    void Confirm();
    void Repeat();
    void ForgetBefore(Count number);
    Count Oldest() const { return sent - static_cast<Count>(doubtful.size()); }

    Write write;
    Count sent = 0;
    std::deque<std::string> doubtful; ///< The last that were sent, as far as they are neither confirmed nor repeated.
    std::size_t doubtfulBytes = 0;

    Count taken = 0, cameOnMain = 0;
    std::size_t unconfirmedBytes = 0;
};

} // namespace services::realtime
