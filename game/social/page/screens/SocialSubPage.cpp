/*
 * Switches the overview on for an empty name and each child on if its name matches, so an unknown
 * name leaves the overview and all children hidden.
 */
#include "game/social/page/screens/SocialSubPage.h"

static const engine::Registered<SocialSubPage> registeredSocialSubPage;

void SocialSubPage::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("topPage", topPage)("childPages", childPages);
    f.Method("ShowPage", this, &SocialSubPage::ShowPage).Method("ShowTopLevel", this, &SocialSubPage::ShowTopLevel);
}

void SocialSubPage::ShowPage(std::string page) {
    topPage->SetActive(page.empty());
    for (const auto& child : childPages) child->SetActive(child->name == page);
}
