#include "game/ui/shell/StandardMenuPageManager.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "game/core/bundles/AssetManager.h"
#include "game/tutorial/lessons/MenuTutorial.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/shell/StandardMenuPageToggle.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/VrScrollRect.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

static const engine::Registered<StandardMenuPageManager> registeredStandardMenuPageManager;

namespace {

/// The contents of "MenuCanvasContent.json". Pages that aren't listed are live.
struct MenuCanvasContents {
    struct Info {
        StandardMenuPage page = StandardMenuPage::MainMenu;
        bool isLive = true;
        void Describe(engine::Fields& f) { f("page", page)("isLive", isLive); }
    };
    std::vector<Info> menuCanvasContents;
    void Describe(engine::Fields& f) { f("menuCanvasContents", menuCanvasContents); }
};

/// Returns whether a lesson has scrolled the collection to a card. The collection must then stay there.
bool DoesALessonShowACard() {
    return std::ranges::any_of(MenuTutorialController::ActiveTutorials(), [](const auto& lesson) {
        return std::ranges::any_of(lesson->CurrentStep()->tutorialEvents, [](const auto& event) {
            return event.eventType == TutorialDB::TutorialEventType::ScrollToCard;
        });
    });
}

} // namespace

void StandardMenuPageManager::OnCreate() {
    for (StandardMenuPageToggle* toggle : object->GetComponentsInChildren<StandardMenuPageToggle>(true))
        pages.push_back(toggle);
    CheckLivePages();
    ChooseFirstPage();
    // Lessons receive this event first, and may switch pages off.
    engine::SceneManager::onSceneLoaded.Subscribe(this, &StandardMenuPageManager::FollowLessons);
}

void StandardMenuPageManager::ChooseFirstPage() {
    const auto queued = std::exchange(queuedPageChange, {});
    for (std::size_t i = 0; i < pages.size(); ++i)
        if (queued ? pages[i]->toPage == *queued : pages[i]->IsOn()) scrollSnapRect->startingPage = static_cast<int>(i);
}

std::vector<StandardMenuPage> StandardMenuPageManager::ClosedPages() {
    constexpr const char* allLive = "No Menu content json or Empty content in MenuCanvasContent Json.";
    std::vector<StandardMenuPage> closed;
    const auto text = AssetManager::LoadMenuCanvasContent();
    if (!text) {
        engine::Log::Info(allLive);
        return closed;
    }
    try {
        for (const auto& info : engine::FromJson<MenuCanvasContents>(*text).menuCanvasContents)
            if (!info.isLive) closed.push_back(info.page);
    } catch (const std::exception&) {
        engine::Log::Warning(allLive);
    }
    return closed;
}

void StandardMenuPageManager::CheckLivePages() {
    for (const StandardMenuPage closed : ClosedPages())
        // The main page stays, because it has the button that starts a match.
        if (closed != StandardMenuPage::MainMenu) RemovePage(closed);
}

void StandardMenuPageManager::FollowLessons(engine::Scene&) {
    const auto& content = NextMatchOverrides::Instance().overrideMenuCanvasContent;
    const std::size_t before = pages.size();
    for (std::size_t page = 0; content && page < content->isLive.size(); ++page)
        if (!content->isLive[page]) RemovePage(static_cast<StandardMenuPage>(page));
    if (!content || (pages.size() == before && content->startingPage == 0))
        return; // keep the page that `QueuePageChange` has asked for
    queuedPageChange = static_cast<StandardMenuPage>(content->startingPage);
    scrollSnapRect->startingPage = 0;
    ChooseFirstPage();
}

void StandardMenuPageManager::RemovePage(StandardMenuPage page) {
    std::erase_if(pages, [page](const engine::Ref<StandardMenuPageToggle>& toggle) {
        if (toggle->toPage != page) return false;
        engine::Destroy(toggle->page);
        engine::Destroy(toggle->object);
        return true;
    });
}

void StandardMenuPageManager::OnStart() {
    VrTabBar::OnStart();
    scrollSnapRect->onScrollEnded.Subscribe(this, &StandardMenuPageManager::OnScrollToPage);
    scrollSnapRect->onScrollToPage.Subscribe(this, &StandardMenuPageManager::OnScrollToPage);
    OnScrollToPage(scrollSnapRect->CurrentPage() < 0 ? scrollSnapRect->startingPage : scrollSnapRect->CurrentPage());
    for (const auto& toggle : pages)
        toggle->onChanged.Subscribe(this, [this, page = toggle->toPage](bool on) {
            if (on) ChangePage(page);
        });
}

void StandardMenuPageManager::ChangePage(StandardMenuPage page) {
    for (std::size_t i = 0; i < pages.size(); ++i) {
        if (pages[i]->toPage != page) continue;
        if (page == StandardMenuPage::Inventory && !DoesALessonShowACard())
            for (VrScrollRect* list : pages[i]->page->GetComponentsInChildren<VrScrollRect>())
                list->SetNormalizedPosition(1, 1);
        scrollSnapRect->LerpToPage(static_cast<int>(i));
        OnScrollToPage(static_cast<int>(i));
        return;
    }
    engine::Log::Warning("The menu page {} is switched off", static_cast<int>(page));
}

void StandardMenuPageManager::OnScrollToPage(int index) {
    for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->SetOnSilently(static_cast<int>(i) == index);
    StandardUIController::Instance()->SetCurrentPage(pages.at(index)->toPage);
}
