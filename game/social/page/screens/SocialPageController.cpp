#include "game/social/page/screens/SocialPageController.h"

#include "engine/ui/widgets/Toggle.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/cloud/CloudApp.h"

static const engine::Registered<SocialPageController> registeredSocialPageController;

static void TellFriendsOfPage(StandardMenuPage page) {
    NbPhotonFriends::Instance()->SetPageOpen(page == StandardMenuPage::Social);
}

void SocialPageController::SocialPageContainer::Describe(engine::Fields& f) {
    f("categoryContainer", categoryContainer)("containerToggle", containerToggle)("notifyOption", notifyOption);
}

void SocialPageController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("socialPageContainers", socialPageContainers)("startingPage", startingPage);
    f("withServer", withServer)("withoutServer", withoutServer)("guildTab", guildTab);
}

void SocialPageController::ShowGuild(bool isShown) {
    showsGuild = isShown;
    NotifiableBase::SetNotification(NotifyOption::Guild, isShown);
    auto* page = engine::SceneManager::FindFirst<SocialPageController>(true);
    if (page == nullptr) return;
    page->guildTab->SetActive(isShown);
    if (!isShown) page->socialPageContainers.at(page->startingPage).containerToggle->SetOn(true);
}

void SocialPageController::OnStart() {
    guildTab->SetActive(showsGuild);
    const bool isLocalOnly = services::CloudApp::IsLocalOnly();
    withoutServer->SetActive(isLocalOnly);
    withServer->SetActive(!isLocalOnly);
    if (isLocalOnly) return;

    for (const SocialPageContainer& tab : socialPageContainers)
        tab.containerToggle->onChanged.Subscribe(this, [this](bool) { TabToggleChanged(); });
    socialPageContainers.at(startingPage).containerToggle->SetOn(true);
    TabToggleChanged();
    StandardUIController::Instance()->OnPageChanged.Subscribe(this, &TellFriendsOfPage);
    TellFriendsOfPage(StandardUIController::Instance()->CurrentPage());
}

void SocialPageController::OnDestroy() {
    if (NbPhotonFriends::Available()) NbPhotonFriends::Instance()->SetPageOpen(false);
}

void SocialPageController::TabToggleChanged() {
    for (const SocialPageContainer& tab : socialPageContainers) {
        tab.categoryContainer->SetActive(tab.containerToggle->IsOn());
        if (tab.containerToggle->IsOn()) NotifiableBase::SetNotification(tab.notifyOption, false);
    }
}
