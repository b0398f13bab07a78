#include "services/realtime/protocol/TwinLine.h"

#include "services/realtime/protocol/Messages.h"

#include <utility>

namespace services::realtime {

static constexpr std::size_t maxDoubtfulBytes = 24 * 1024, maxDoubtfulMessages = 512; // limits what `Repeat` sends
/// Confirmations are sent together with the next message, which is at the latest a ping or its reply. If this number of
/// bytes arrives before that, a confirmation is sent alone.
static constexpr std::size_t confirmAfterBytes = 2 * 1024;

void TwinLine::Send(std::string_view message) {
    Confirm();
    write(Line::Main, message);
    ++sent;
    doubtfulBytes += doubtful.emplace_back(message).size();
    while (doubtfulBytes > maxDoubtfulBytes || doubtful.size() > maxDoubtfulMessages) ForgetBefore(Oldest() + 1);
    if (Is<Urgent>(message)) Repeat();
}

void TwinLine::Confirm() {
    if (std::exchange(unconfirmedBytes, 0) > 0) write(Line::Main, Pack(Taken{static_cast<int>(taken)}));
}

void TwinLine::Repeat() {
    Repeated repeated{static_cast<int>(taken), static_cast<int>(Oldest())};
    for (const std::string& message : doubtful) repeated.messages.push_back({message});
    write(Line::Spare, Pack(repeated));
    ForgetBefore(sent);
}

void TwinLine::ForgetBefore(Count number) {
    if (number - Oldest() > doubtful.size()) return; // already forgotten, or never sent
    for (; Oldest() != number; doubtful.pop_front()) doubtfulBytes -= doubtful.front().size();
}

std::size_t TwinLine::Receive(Line line, std::string_view bytes, const std::function<void(std::string_view)>& take) {
    std::size_t newBytes = 0;
    const auto offer = [&](Count number, std::string_view message) {
        if (number != taken) return; // already received, or after a gap: the main line will deliver everything
        ++taken;
        newBytes += message.size();
        unconfirmedBytes += message.size();
        take(message);
    };
    const auto onRepeated = [&](const Repeated& repeated) {
        if (repeated.messages.size() > maxDoubtfulMessages) throw BadMessage("too many repeated messages");
        ForgetBefore(static_cast<Count>(repeated.taken));
        auto number = static_cast<Count>(repeated.first);
        for (const Bytes& message : repeated.messages) offer(number++, message.data);
    };
    const auto onTaken = [&](const Taken& confirmed) { ForgetBefore(static_cast<Count>(confirmed.count)); };

    if (line == Line::Spare) {
        if (!Unpack<Repeated>(bytes, onRepeated)) throw BadMessage("unexpected message");
    } else if (!Unpack<Taken>(bytes, onTaken)) {
        offer(cameOnMain++, bytes);
    }
    if (unconfirmedBytes >= confirmAfterBytes) Confirm();
    return newBytes;
}

} // namespace services::realtime
