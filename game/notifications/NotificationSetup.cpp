/*
 * Prepares notifications and holds back work that needs them. Actions passed to `OnReady` wait in
 * a list until `Begin` has initialized the manager and registered the channels; after that, they
 * run at once. `Begin` then also keeps the push token in `UserData` up to date, if the cloud is
 * available.
 */
#include "game/notifications/NotificationSetup.h"

#include "engine/core/Log.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/record/UserData.h"
#include "services/cloud/CloudApp.h"
#include "services/push/PushMessages.h"

#include <utility>
#include <vector>

using services::Answer;
using services::PushMessages;

namespace {

bool ready = false;
std::vector<std::function<void()>> waiting;

void ListenToPushMessages() {
    PushMessages& messages = PushMessages::Instance();
    // Subscribed before the request below, so that a renewal in the meantime isn't missed.
    messages.onToken.Subscribe(+[](const std::string& renewed) { UserData::pushToken = renewed; });
    messages.GetToken([](const Answer<std::string>& answer) {
        if (answer) UserData::pushToken = *answer.value;
        else engine::Log::Warning("Notifications failed to get the token: {}", answer.error);
    });
}

} // namespace

void NotificationSetup::Begin() {
    NotificationsManager::Instance()->Initialize({}, true);
    NotificationsManager::RegisterChannel(
        {{chestChannel, chestChannel, "Come and open your free chest."},
         {exchangeChannel, exchangeChannel, "Come and exchange your extra Towers for new ones!"},
         {reminderChannel, reminderChannel, reminderChannel}});
    // Set before the actions run: one that calls `OnReady` itself is then served at once, instead
    // of joining a list that has already been emptied.
    ready = true;
    for (const auto& action : std::exchange(waiting, {})) action();

    // Push messages are shown inside the game, so they don't need the player's permission for reminders.
    if (services::CloudApp::Instance().IsInitialized()) ListenToPushMessages();
    else engine::Log::Info("No push messages: the cloud isn't available.");
}

void NotificationSetup::OnReady(std::function<void()> action) {
    if (ready) action();
    else waiting.push_back(std::move(action));
}
