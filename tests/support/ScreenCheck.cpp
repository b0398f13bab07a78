/*
 * Measures controls and then labels, in one part or in everything that `FindAll` returns, and
 * compares their sizes in canvas units, so the limits don't depend on the resolution. Faults are
 * kept as messages in a set, so identical ones from repeated checks are stored once.
 */
#include "tests/support/ScreenCheck.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Control.h"
#include "game/battle/screens/overlays/UITextOverlayItem.h"

#include <fmt/core.h>

using namespace engine;

static constexpr float fingertip = 144;  // in units, equal to 48 dp
static constexpr float smallest = 0.69f; // smallest scale that a text may shrink to
static constexpr float readable = 27;    // in units, equal to 9 dp

template <class T> static std::vector<T*> AllOf(const SceneObject* part) {
    return part != nullptr ? part->GetComponentsInChildren<T>() : SceneManager::FindAll<T>();
}

void ScreenCheck::CheckScreen(const std::string& where, const SceneObject* part) {
    for (const Control* control : AllOf<Control>(part)) {
        const auto* face = control->GetComponent<Graphic>();
        // Controls that can't be used, or whose own graphic takes no touches, have no size to
        // check.
        if (!control->IsInteractable() || face == nullptr || !face->touchable) continue;
        // Dividing by the canvas's factor takes the screen's scaling out again, and the margin
        // counts on both sides. A face 100 wide with world scale 2, factor 2 and margin 22 gives
        // 100 + 44 = 144, which passes.
        const glm::vec2 size = face->Rect().Size() * glm::vec2(control->Transform().WorldScale()) /
                                   Canvas::Of(*control->object)->ScaleFactor() +
                               2 * face->touchMargin;
        if (std::min(size.x, size.y) < fingertip - 1)
            faults.insert(
                fmt::format("{} is too small for a finger: {:.0f} x {:.0f}", control->object->Path(), size.x, size.y));
    }
    for (const Label* label : AllOf<Label>(part)) {
        const glm::vec2 room = label->Rect().Size(), text = label->Block().Size();
        // A room 40 high accepts text up to 40 * 1.25 + 2 = 52 high. Text that fits only because
        // it shrank below the smallest scale is a fault too.
        if (text.x > room.x + 2 || text.y > room.y * 1.25f + 2 ||
            label->Block().Scale() < smallest) // lines are higher than their letters, hence 1.25
            faults.insert(fmt::format("{} doesn't fit {}: \"{}\" is {:.0f} x {:.0f} in {:.0f} x {:.0f}", where,
                                      label->object->Path(), label->VisibleText(), text.x, text.y, room.x, room.y));
        // For example, font size 40 shrunk to 0.7, with world scale and factor both 1.5, is read
        // at 28, just above the limit.
        const float size = label->FontSize() * label->Block().Scale() * label->Transform().WorldScale().x /
                           Canvas::Of(*label->object)->ScaleFactor();
        const auto* group = label->object->GetComponentInParent<CanvasGroup>();
        const bool isFading = (group != nullptr && group->alpha < 1) ||
                              label->object->GetComponentInParent<TDCore::UITextOverlayItem>(); // these fade out
        // Labels scaled to nothing, empty ones and fading ones are exempt from this limit, but not
        // from the check of their room.
        if (size > 0 && size < readable - 0.1f && !label->Text().empty() && !isFading)
            faults.insert(fmt::format("{} is too small to read: \"{}\" has {:.0f}", label->object->Path(),
                                      label->VisibleText(), size));
    }
}
