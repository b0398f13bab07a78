#include "game/notifications/NotificationSetup.h"

#include "engine/core/Log.h"
#include "game/liveops/grants/PushGrants.h"
#include "services/cloud/CloudApp.h"
#include "services/notifications/Notifications.h"

#include <utility>
#include <vector>

using services::Answer;
using services::Notifications;
using services::PushMessages;

namespace {

bool ready = false;
std::vector<std::function<void()>> waiting;
std::string token;

void ListenToPushMessages() {
    PushMessages& messages = PushMessages::Instance();
    messages.onMessage.Subscribe(&PushGrants::Take);
    messages.onToken.Subscribe(+[](const std::string& renewed) { token = renewed; });
    messages.GetToken([](const Answer<std::string>& answer) {
        if (answer) token = *answer.value;
        else engine::Log::Warning("Notifications failed to get the token: {}", answer.error);
    });
}

} // namespace

void NotificationSetup::Begin() {
    for (const Notifications::Channel& channel :
         {Notifications::Channel{chestChannel, chestChannel, "Come and open your free chest."},
          {exchangeChannel, exchangeChannel, "Come and exchange your extra Towers for new ones!"},
          {reminderChannel, reminderChannel, reminderChannel}})
        Notifications::Instance().RegisterChannel(channel);

    Notifications::Instance().Initialize([](const Answer<bool>& allowed) {
        ready = true;
        for (const auto& action : std::exchange(waiting, {})) action();
        if (allowed.value.value_or(false) && services::CloudApp::Instance().IsInitialized()) ListenToPushMessages();
        else engine::Log::Info("No push messages: the player or the cloud doesn't allow them.");
    });
}

void NotificationSetup::OnReady(std::function<void()> action) {
    if (ready) action();
    else waiting.push_back(std::move(action));
}

const std::string& NotificationSetup::PushToken() { return token; }
