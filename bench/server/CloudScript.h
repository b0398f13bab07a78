#pragma once

#include "services/backend/protocol/Messages.h"
#include "tests/support/ScriptedPlayer.h"

#include <map>

/// A client of a real server's cloud that never waits, cheap enough to have thousands on one thread.
class CloudScript {
public:
    using Handler = std::function<void(const services::backend::Reply&)>;

    /// Comes from this loopback address.
    CloudScript(ScriptedPlayer::Stage& stage, const std::string& from);
    ~CloudScript();
    CloudScript(const CloudScript&) = delete;

    /// A listener's handler is called again and again.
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
