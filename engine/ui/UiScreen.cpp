#include "engine/ui/UiScreen.h"

#include "engine/drawing/Painter.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasContent.h"
#include "engine/ui/layout/LayoutQueue.h"

#include <algorithm>

namespace engine {
namespace {

std::vector<CanvasContent> canvases; // from the lowest to the highest

void Sort() {
    const auto isBelow = [](const auto& a, const auto& b) { return a.canvas->order < b.canvas->order; };
    if (!std::is_sorted(canvases.begin(), canvases.end(), isBelow)) std::stable_sort(canvases.begin(), canvases.end(), isBelow);
}

} // namespace

void UiScreen::Add(Canvas& canvas) { canvases.emplace_back(canvas); }
void UiScreen::Remove(Canvas& canvas) {
    std::erase_if(canvases, [&](const CanvasContent& content) { return content.canvas == &canvas; });
}

void UiScreen::Prepare() {
    for (std::size_t i = 0; i < canvases.size(); ++i) canvases[i].canvas->FitScreen();
    LayoutQueue::Run();
    for (std::size_t i = 0; i < canvases.size(); ++i) {
        canvases[i].Refresh();
        canvases[i].TellControls();
    }
    Sort();
}

void UiScreen::Draw() {
    for (CanvasContent& canvas : canvases) {
        canvas.Refresh();
        canvas.Draw();
    }
}

SceneObject* UiScreen::ObjectAt(glm::vec2 screen) {
    Sort();
    for (std::size_t i = canvases.size(); i-- > 0;)
        if (SceneObject* found = canvases[i].ObjectAt(screen)) return found;
    return nullptr;
}

const bool UiScreen::hooked = [] {
    Loop::Add(Loop::Phase::Layout, &UiScreen::Prepare);
    Painter::AddLayer(100, &UiScreen::Draw);
    return true;
}();

} // namespace engine
