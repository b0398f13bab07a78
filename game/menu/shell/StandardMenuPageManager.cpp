/*
 * Keeps the tabs of the menu and its scrolling pager in step. OnCreate collects the tabs, removes
 * those that aren't live and picks the first page; OnStart then connects the events. A tab that is
 * switched on scrolls the pager, and a scroll marks the matching tab. Both directions use the
 * index in pages, so its order must match the pager's.
 */
#include "game/menu/shell/StandardMenuPageManager.h"

#include "engine/core/Json.h"
#include "game/core/bundles/AssetManager.h"
#include "game/menu/shell/StandardMenuPageToggle.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/ui/widgets/VrScrollRect.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

static const engine::Registered<StandardMenuPageManager> registeredStandardMenuPageManager;

namespace {

/// "MenuCanvasContent.json". Pages that it doesn't name are live.
struct MenuCanvasContents {
    struct Info {
        StandardMenuPage page = StandardMenuPage::MainMenu;
        bool isLive = true;
        void Describe(engine::Fields& f) { f("page", page)("isLive", isLive); }
    };
    std::vector<Info> menuCanvasContents;
    void Describe(engine::Fields& f) { f("menuCanvasContents", menuCanvasContents); }
};

} // namespace

void StandardMenuPageManager::OnCreate() {
    for (StandardMenuPageToggle* toggle : object->GetComponentsInChildren<StandardMenuPageToggle>(true))
        pages.push_back(toggle);
    // Must come before ChooseFirstPage, which stores an index. If the second of three pages is
    // removed, the third moves from index 2 to 1.
    CheckLivePages();
    ChooseFirstPage();
}

void StandardMenuPageManager::ChooseFirstPage() {
    // Taking the queued page out makes it count for one menu only. Without one, the tab that is
    // already on decides. If no tab matches, startingPage keeps its value.
    const auto queued = std::exchange(queuedPageChange, {});
    for (std::size_t i = 0; i < pages.size(); ++i)
        if (queued ? pages[i]->toPage == *queued : pages[i]->IsOn()) scrollSnapRect->startingPage = static_cast<int>(i);
}

void StandardMenuPageManager::CheckLivePages() {
    const auto text = AssetManager::LoadMenuCanvasContent();
    // Without the content text, all pages stay.
    if (!text) return;
    for (const auto& info : engine::FromJson<MenuCanvasContents>(*text).menuCanvasContents) {
        if (info.isLive) continue;
        std::erase_if(pages, [&](const engine::Ref<StandardMenuPageToggle>& toggle) {
            if (toggle->toPage != info.page) return false;
            engine::Destroy(toggle->page);
            engine::Destroy(toggle->object);
            return true;
        });
    }
}

void StandardMenuPageManager::OnStart() {
    VrTabBar::OnStart();
    scrollSnapRect->onScrollEnded.Subscribe(this, &StandardMenuPageManager::OnScrollToPage);
    scrollSnapRect->onScrollToPage.Subscribe(this, &StandardMenuPageManager::OnScrollToPage);
    // A negative current page means that the pager has none yet, so the starting page is marked
    // instead.
    OnScrollToPage(scrollSnapRect->CurrentPage() < 0 ? scrollSnapRect->startingPage : scrollSnapRect->CurrentPage());
    for (const auto& toggle : pages)
        toggle->onChanged.Subscribe(this, [this, page = toggle->toPage](bool on) {
            if (on) ChangePage(page);
        });
}

void StandardMenuPageManager::ChangePage(StandardMenuPage page) {
    for (std::size_t i = 0; i < pages.size(); ++i) {
        if (pages[i]->toPage != page) continue;
        // Lists go back to their start position, so the player doesn't return to a half-scrolled
        // page.
        for (VrScrollRect* list : pages[i]->page->GetComponentsInChildren<VrScrollRect>())
            list->SetNormalizedPosition(1, 1);
        scrollSnapRect->LerpToPage(static_cast<int>(i));
        // Marks the tab at once instead of waiting for the pager's events.
        OnScrollToPage(static_cast<int>(i));
        return;
    }
    engine::Log::Warning("The menu has no page {} now", static_cast<int>(page));
}

void StandardMenuPageManager::OnScrollToPage(int index) {
    // Silent, because onChanged would call ChangePage, which calls this method again. The index
    // must be within pages, or at() below throws.
    for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->SetOnSilently(static_cast<int>(i) == index);
    StandardUIController::Instance()->SetCurrentPage(pages.at(index)->toPage);
}
