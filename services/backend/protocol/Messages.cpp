/*
 * Converts requests and replies to bytes and back. A request is an array of its id, the index of
 * its type in `Question` and the question itself, so that the reader knows the type before it
 * unpacks the rest.
 */
#include "services/backend/protocol/Messages.h"

#include "services/realtime/protocol/Unpacker.h"

namespace services::backend {
namespace {

using realtime::BadMessage;
using realtime::Packer;
using realtime::Unpacker;

// Counts up through the types until the index fits: for 2 it passes `Ping` and `Read`, then
// unpacks a `Write`. A negative or too large index reaches the end and throws.
template <std::size_t kind = 0> Question UnpackQuestion(Unpacker& in, int wanted) {
    if constexpr (kind == std::variant_size_v<Question>) throw BadMessage("unknown kind of request");
    else if (wanted != static_cast<int>(kind)) return UnpackQuestion<kind + 1>(in, wanted);
    else return in.Next<std::variant_alternative_t<kind, Question>>();
}

} // namespace

std::string Pack(const Request& request) {
    Packer out;
    out.Array(3);
    out.Write(request.id);
    out.Write(static_cast<int>(request.question.index()));
    std::visit([&](const auto& question) { out.Write(question); }, request.question);
    return std::move(out.bytes);
}

std::string Pack(const Reply& reply) {
    Packer out;
    out.Write(reply);
    return std::move(out.bytes);
}

Request UnpackRequest(std::string_view bytes) {
    Unpacker in(bytes);
    if (in.Array() != 3) throw BadMessage("invalid request");
    Request request{in.Next<int>()};
    request.question = UnpackQuestion(in, in.Next<int>());
    // Id 0 is taken by `Reply::signedOut`.
    if (request.id <= 0 || !in.AtEnd()) throw BadMessage("invalid request");
    return request;
}

Reply UnpackReply(std::string_view bytes) { return Unpacker(bytes).Next<Reply>(); }

} // namespace services::backend
