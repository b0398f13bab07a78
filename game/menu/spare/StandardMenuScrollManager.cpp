#include "game/menu/shell/StandardMenuPageManager.h"
#include "game/menu/shell/StandardMenuPageToggle.h"

#include <algorithm>

/// For a bar of tabs without a pager: hides the tabs of the pages that content has switched off, and nothing more.
class StandardMenuScrollManager : public engine::Component {
public:
    void OnStart() override {
        const std::vector<StandardMenuPage> closed = StandardMenuPageManager::ClosedPages();
        for (StandardMenuPageToggle* tab : object->GetComponentsInChildren<StandardMenuPageToggle>(true))
            tab->object->SetActive(std::ranges::count(closed, tab->toPage) == 0);
    }
};

static const engine::Registered<StandardMenuScrollManager> registeredStandardMenuScrollManager;
