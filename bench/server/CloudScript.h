#pragma once

#include "services/backend/protocol/Messages.h"
#include "tests/support/ScriptedPlayer.h"

#include <map>

/// A client for the cloud of a real server. It doesn't wait for replies, so one thread can have thousands of clients.
class CloudScript {
public:
    using Handler = std::function<void(const services::backend::Reply&)>;

    /// Connects from this loopback address.
    CloudScript(ScriptedPlayer::Stage& stage, const std::string& from);
    ~CloudScript();
    CloudScript(const CloudScript&) = delete;

    /// Calls `handler` with the reply. For a `Listen`, calls it again with every change.
    void Ask(services::backend::Question question, Handler handler = {});

    bool isClosed = false;

private:
    struct Waiting {
        Handler handler;
        bool listens;
    };
    std::shared_ptr<services::realtime::TlsChannel> channel;
    std::map<int, Waiting> waiting;
    int lastRequest = 0;
};
