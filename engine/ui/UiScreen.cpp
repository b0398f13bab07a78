/*
 * Takes the canvases through layout, drawing and touch search. The static `hooked` registers
 * `Prepare` for the loop's layout phase and `Draw` as a painter layer. `Prepare` fits the canvases
 * to the screen before `LayoutQueue` runs, because layouts depend on those sizes, and then
 * prepares their content. `Draw` goes through the sorted list from bottom to top, `ObjectAt` from
 * top to bottom.
 */
#include "engine/ui/UiScreen.h"

#include "engine/drawing/Painter.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasContent.h"
#include "engine/ui/layout/LayoutQueue.h"

#include <algorithm>

namespace engine {
namespace {

// From bottom to top. Shared pointers, because a callback may close the canvas that is being processed.
std::vector<std::shared_ptr<CanvasContent>> canvases;

void Sort() {
    const auto isBelow = [](const auto& a, const auto& b) { return a->canvas->order < b->canvas->order; };
    // Canvases with equal order keep their sequence, so they don't swap places between frames.
    if (!std::is_sorted(canvases.begin(), canvases.end(), isBelow))
        std::stable_sort(canvases.begin(), canvases.end(), isBelow);
}

} // namespace

void UiScreen::Add(Canvas& canvas) { canvases.push_back(std::make_shared<CanvasContent>(canvas)); }
void UiScreen::Remove(Canvas& canvas) {
    std::erase_if(canvases, [&](const auto& content) { return content->canvas == &canvas; });
}

void UiScreen::Prepare() {
    for (std::size_t i = 0; i < canvases.size(); ++i) canvases[i]->canvas->FitScreen();
    LayoutQueue::Run();
    for (std::size_t i = 0; i < canvases.size(); ++i) {
        const std::shared_ptr<CanvasContent> content = canvases[i];
        content->Prepare();
    }
    Sort();
}

void UiScreen::Draw() {
    for (const auto& content : canvases) content->Draw();
}

SceneObject* UiScreen::ObjectAt(glm::vec2 screen) {
    // The order of a canvas may have changed since the last `Prepare`.
    Sort();
    for (std::size_t i = canvases.size(); i-- > 0;)
        if (SceneObject* found = canvases[i]->ObjectAt(screen)) return found;
    return nullptr;
}

const bool UiScreen::hooked = [] {
    Loop::Add(Loop::Phase::Layout, &UiScreen::Prepare);
    Painter::AddLayer(100, &UiScreen::Draw);
    return true;
}();

} // namespace engine
