/*
 * Shows or hides each tab once, at the start. A lesson's override for the next match goes before
 * the general list of closed pages.
 */
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/ui/shell/StandardMenuPageManager.h"
#include "game/ui/shell/StandardMenuPageToggle.h"

#include <algorithm>

/// Manages a tab bar without a pager. Only decides which tabs are visible.
class StandardMenuScrollManager : public engine::Component {
public:
    void OnStart() override {
        const std::vector<StandardMenuPage> closed = StandardMenuPageManager::ClosedPages();
        const auto& lesson = NextMatchOverrides::Instance().overrideMenuCanvasContent;
        for (StandardMenuPageToggle* tab : object->GetComponentsInChildren<StandardMenuPageToggle>(true)) {
            const auto page = static_cast<std::size_t>(tab->toPage);
            // The page number is the index into the lesson's list. With three entries, page 2
            // follows the lesson, while page 3 lies outside and falls back to the closed pages.
            const bool hasLesson = lesson && page < lesson->isLive.size();
            tab->object->SetActive(hasLesson ? lesson->isLive[page] : std::ranges::count(closed, tab->toPage) == 0);
        }
    }
};

static const engine::Registered<StandardMenuScrollManager> registeredStandardMenuScrollManager;
