/*
 * Polls a row of toggles in every frame instead of listening to them. OnUpdate stores the index of
 * the first toggle that is on; this decides which text is shown, which icon is raised and where
 * the bar glides. SetRect and the checks on the bar write only values that differ, so that nothing
 * moves once the bar has arrived.
 */
#include "game/ui/effects/SlidingHighlight.h"

#include "engine/ui/widgets/Toggle.h"

#include <glm/geometric.hpp>

static const engine::Registered<SlidingHighlight> registeredSlidingHighlight;

void SlidingHighlight::NavGroup::Describe(engine::Fields& f) {
    f("navRect", navRect)("navToggle", navToggle)("navIconContainer", navIconContainer)("navText", navText);
}

void SlidingHighlight::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("navGroups", navGroups);
}

// The numbers are insets from the anchored edges, hence the minus signs for the upper right
// corner. A top of -10 with a bottom of 10 makes both y offsets 10, which lifts the rectangle
// without resizing it.
void SlidingHighlight::SetRect(engine::RectTransform& rect, float left, float top, float right, float bottom) {
    const glm::vec2 min(left, bottom), max(-right, -top);
    if (rect.OffsetMin() != min || rect.OffsetMax() != max) rect.SetOffsets(min, max);
}

void SlidingHighlight::OnEnable() {
    constexpr std::size_t middleOfFive = 2;
    // With three or more tabs the third is current until a toggle is found on, otherwise the
    // first.
    currentNavIdx = navGroups.size() > middleOfFive ? middleOfFive : 0;
    for (const NavGroup& group : navGroups)
        if (group.navText) group.navText->SetActive(false);
}

void SlidingHighlight::OnUpdate() {
    if (navGroups.empty()) return;
    const auto on = std::ranges::find_if(navGroups, [](const NavGroup& group) { return group.navToggle->IsOn(); });
    // If no toggle is on, the last tab stays current.
    if (on != navGroups.end()) currentNavIdx = static_cast<std::size_t>(on - navGroups.begin());

    const NavGroup& current = navGroups[currentNavIdx];
    for (const NavGroup& group : navGroups) {
        const float raised = &group == &current ? 10 : 0;
        if (group.navText) group.navText->SetActive(&group == &current);
        SetRect(*group.navIconContainer, 0, -raised, 0, raised);
    }

    auto& bar = engine::RectTransform::Of(*object);
    if (bar.Width() != current.navRect->Width()) bar.SetSize(0, current.navRect->Width());
    const glm::vec2 place = bar.AnchoredPosition(), target = current.navRect->AnchoredPosition();
    if (place == target) return;
    const bool arrives = glm::distance(place, target) < 0.1f; // stops completely, so that the screen needn't be redrawn
    // At 60 frames per second, each frame covers a sixth of the remaining way. The limit of 1
    // keeps a long frame from overshooting.
    bar.SetAnchoredPosition(arrives ? target
                                    : glm::mix(place, target, std::min(10 * engine::Time::UnscaledDelta(), 1.0f)));
}
