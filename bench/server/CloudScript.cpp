#include "bench/server/CloudScript.h"

CloudScript::CloudScript(ScriptedPlayer::Stage& stage, const std::string& from) {
    asio::ip::tcp::socket socket = stage.SocketAt(from);
    asio::error_code failsTheHandshake;
    socket.connect(stage.server, failsTheHandshake);
    channel = std::make_shared<services::realtime::TlsChannel>(std::move(socket), stage.tls);
    channel->longestMessage = channel->maxUnsent = services::backend::largestAnswer;
    channel->onMessage = [this](std::string_view bytes) {
        const services::backend::Reply reply = services::backend::UnpackReply(bytes);
        const auto asked = waiting.find(reply.id);
        if (asked == waiting.end()) return;
        if (asked->second.listens) asked->second.handler(reply);
        else waiting.extract(asked).mapped().handler(reply);
    };
    channel->onClosed = [this](const std::string&) { isClosed = true; };
    channel->StartAsClient("", stage.address.fingerprint, services::backend::serviceName);
}

CloudScript::~CloudScript() {
    channel->onClosed = [](const std::string&) {};
    channel->Close("closed");
}

void CloudScript::Ask(services::backend::Question question, Handler handler) {
    ++lastRequest;
    if (handler)
        waiting[lastRequest] = {std::move(handler), std::holds_alternative<services::backend::Listen>(question)};
    channel->Send(services::backend::Pack({lastRequest, std::move(question)}));
}
