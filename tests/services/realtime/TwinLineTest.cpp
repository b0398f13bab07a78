/*
 * Checks in memory, without sockets, how a main and a spare line together carry one stream of
 * messages. The first test joins two TwinLine ends by queues and moves messages at random. The
 * others drive a Switchboard through a fixture that is also its Outbox: it records whom the board
 * speaks to or cuts off, keeps the offered tokens and sets the time by hand.
 */
#include "services/realtime/rooms/Switchboard.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>
#include <random>

using namespace services::realtime;

TEST(TwinLine, DeliversMessagesOnceAndInOrder) {
    struct End {
        std::array<std::deque<std::string>, 2> underWay; ///< Messages that this end has sent, for each line.
        TwinLine twin{[this](Line line, std::string_view bytes) { underWay[line == Line::Spare].emplace_back(bytes); }};
        // Messages sent by this end that the other hasn't yet been given, oldest first.
        std::deque<std::string> owed;
    } ends[2];
    std::mt19937 random(1);
    int overtaken = 0;
    // Moves up to four messages along one line. Whatever the receiving twin passes on must be the
    // oldest owed message, so a lost, doubled or swapped one fails the comparison. A repeat of
    // something already passed on must not reach the callback.
    const auto deliver = [&](int from, Line line) {
        auto& queue = ends[from].underWay[line == Line::Spare];
        for (auto left = random() % 5; left > 0 && !queue.empty(); --left, queue.pop_front())
            ends[1 - from].twin.Receive(line, queue.front(), [&](std::string_view message) {
                ASSERT_EQ(message, ends[from].owed.at(0));
                ends[from].owed.pop_front();
                overtaken += line == Line::Spare;
            });
    };
    for (int i = 0; i < 20'000; ++i) {
        End& end = ends[random() % 2];
        const std::string filling = std::to_string(i) + std::string(random() % 100 == 0 ? 30'000 : 100, 'x');
        end.twin.Send(end.owed.emplace_back(random() % 8 == 0 ? Pack(Urgent{}) : Pack(Relay{.bytes = {filling}})));
        // The main line stalls for the first 101 of every 500 rounds, such as 500 to 600, while
        // the spare one keeps moving.
        if (i % 500 > 100) deliver(random() % 2, Line::Main);
        deliver(random() % 2, Line::Spare);
        if (random() % 200 == 0) end.underWay[1].clear(); // the spare line has broken
    }
    // Only the main line is drained, because it loses nothing: it must bring whatever the spare
    // line dropped.
    for (const int from : {0, 1})
        while (!ends[from].underWay[0].empty()) deliver(from, Line::Main);
    EXPECT_TRUE(ends[0].owed.empty() && ends[1].owed.empty());
    // Without this, the test would also pass if the spare line never got ahead.
    EXPECT_GT(overtaken, 1000);
}

namespace {

class SpareLines : public testing::Test, Outbox {
protected:
    using LineId = Switchboard::LineId;
    LineId Open(const std::string& firstMessage) {
        board.Connect(++lastLine, now);
        board.Receive(lastLine, firstMessage, now);
        return lastLine;
    }
    /// Connects a player's main line and sends a request. The token for the player's spare line is then in `offers`.
    LineId Enter(const auto& request) {
        // The line count so far makes a different secret, and so a different user, for each call.
        const std::string secret = std::to_string(lastLine);
        const LineId line = Open(Pack(Hello{protocolVersion, "1", UserIdOf(secret), secret}));
        board.Receive(line, Pack(request), now);
        return line;
    }

    void Send(LineId to, std::string_view message) override {
        spokenTo.insert(to);
        // The whole packed offer is kept, since sending it back as a line's first message is what
        // opens the spare line.
        if (Is<SpareLine>(message)) offers[to] = message;
    }
    void CutOff(LineId line, std::string_view) override { cutOff.insert(line); }

    Switchboard board{*this, "eu"};
    std::map<LineId, std::string> offers;
    std::set<LineId> spokenTo, cutOff;
    LineId lastLine = 0;
    double now = 0;
};

} // namespace

TEST_F(SpareLines, OpenWithTokenAndCloseWithMainLine) {
    const LineId main = Enter(Create{.name = "A"});
    std::string guess = offers.at(main);
    guess.back() ^= 1;
    // Initialised from left to right: with the main line as 1, these are 2, 3 and 4. A token works
    // once, so 2 (one bit off) and 4 (used again) are cut off.
    const LineId guessed = Open(guess), spare = Open(offers.at(main)), copied = Open(offers.at(main));
    EXPECT_EQ(cutOff, (std::set{guessed, copied}));

    // The ping renews only the main line, so the spare one has been silent for too long by the
    // usual limit when Expire runs.
    board.Receive(main, Pack(Ping{}), now += silenceSeconds + 1);
    board.service.Expire(now);
    EXPECT_FALSE(cutOff.contains(spare)) << "a spare line may be idle";
    board.Disconnect(main);
    EXPECT_TRUE(cutOff.contains(spare));
    EXPECT_EQ(board.service.ClientCount(), 0u);
}

TEST_F(SpareLines, MayBreakButNotFlood) {
    const LineId master = Enter(Create{.name = "A"}), guest = Enter(Join{.name = "A"});
    board.Disconnect(Open(offers.at(master)));
    const LineId spare = Open(offers.at(guest));
    const std::string old(1000, 'x');
    board.Receive(guest, Pack(Urgent{}), now);
    // The time stands still, so over 100,000 bytes count as sent at once. That costs the guest
    // both lines, while the master, whose spare line merely broke, keeps its main one.
    for (int i = 0; i < 100; ++i) board.Receive(spare, Pack(Repeated{.messages = {{old}}}), now);
    EXPECT_EQ(cutOff, (std::set{guest, spare}));
}

TEST_F(SpareLines, ForgedMessagesReachNoOtherRoom) {
    const LineId master = Enter(Create{.name = "Others"}), guest = Enter(Join{.name = "Others"});
    const LineId lastOfOthers = (Open(offers.at(master)), Open(offers.at(guest)));
    spokenTo.clear();
    std::mt19937 random(1);
    const auto small = [&] { return static_cast<int>(random() % 8) - 1; };
    const std::string right[] = {Pack(Urgent{}), Pack(Ping{}),   Pack(Relay{Receivers::All}),
                                 Pack(Leave{}),  Pack(Create{}), Pack(JoinRandom{})};
    const auto any = [&] { return std::string_view(right[random() % std::size(right)]); };
    for (int left = RepeatCount("KORVANE_MESSAGES", 30'000); left > 0; --left) {
        if (left % 10 == 0) Open(offers.at(Enter(Create{})));
        const std::string forms[] = {std::string(any()), Pack(Taken{small()}), offers.rbegin()->second,
                                     Pack(Repeated{small(), small(), {{any()}, {any()}}})};
        std::string message = forms[random() % std::size(forms)];
        if (random() % 4 == 0) message[random() % message.size()] = static_cast<char>(random());
        // Picks one of the four newest lines but never one of the first room's, which are 1 to 4:
        // if the newest is 6, a pick of 3 is raised to 5.
        const LineId line = std::max<LineId>(lastLine - random() % 4, lastOfOthers + 1);
        if (random() % 20 == 0) board.Disconnect(line);
        else board.Receive(line, message, now += 0.01);
    }
    // The sets are sorted, so checking the smallest id covers every line of the first room.
    EXPECT_GT(*spokenTo.begin(), lastOfOthers);
    EXPECT_GT(*cutOff.begin(), lastOfOthers);
    for (LineId line = lastOfOthers + 1; line <= lastLine; ++line) board.Disconnect(line);
    EXPECT_EQ(board.service.ClientCount(), 2u);
}
