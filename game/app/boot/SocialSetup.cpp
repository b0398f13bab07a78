#include "game/app/boot/SocialSetup.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/core/testers/Option.h"
#include "services/social/SocialNetwork.h"

using services::SocialNetwork;

static const testers::Option socialDialogOption{"Overrides", "SocialDialogCoversGame",
                                                [] { return SocialNetwork::Instance().IsCovering(); },
                                                [](bool covers) { SocialNetwork::Instance().SetCovering(covers); }};

void SocialSetup::Begin() {
    SocialNetwork& network = SocialNetwork::Instance();
    if (network.IsInitialized()) return network.ActivateApp();
    network.Initialize(
        [&network](const services::Answer<services::Nothing>& answer) {
            if (answer) network.ActivateApp();
            else engine::Log::Warning("The social network can't be used: {}", answer.error);
        },
        [](bool isGameShown) { engine::Time::SetScale(isGameShown ? 1 : 0); });
}
