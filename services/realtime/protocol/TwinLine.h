#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <string_view>

namespace services::realtime {

enum class Line { Main, Spare };

/// One end of a stream of messages that uses two connections, so that a lost packet doesn't delay a player's action.
///
/// On a TCP connection, everything after a late message has to wait, and with ten messages a second something often is
/// late. So everything is sent over the main line, and an `Urgent` repeats what the other end may still lack over a
/// spare line that is otherwise idle. Both ends count the messages and take each from the line that delivers it first,
/// so all of them arrive once and in order. Without a spare line, they only arrive later.
class TwinLine {
public:
    using Write = std::function<void(Line line, std::string_view bytes)>;
    /// `write` must drop messages for a spare line that doesn't exist.
    explicit TwinLine(Write write) : write(std::move(write)) {}

    void Send(std::string_view message);
    /// Passes each new message in these bytes to `take`, and returns the size of the new ones. Throws `BadMessage`.
    std::size_t Receive(Line line, std::string_view bytes, const std::function<void(std::string_view)>& take);

private:
    using Count = std::uint32_t; ///< May wrap around.
    void Confirm();
    void Repeat();
    void ForgetBefore(Count number);
    Count Oldest() const { return sent - static_cast<Count>(doubtful.size()); }

    Write write;
    Count sent = 0;
    std::deque<std::string> doubtful; ///< The latest sent messages that were neither confirmed nor repeated.
    std::size_t doubtfulBytes = 0;

    Count taken = 0, cameOnMain = 0;
    std::size_t unconfirmedBytes = 0;
};

} // namespace services::realtime
