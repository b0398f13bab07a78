#include "game/ui/elements/ScreenshotUtility.h"

#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"

static const engine::Registered<ScreenshotUtility> registeredScreenshotUtility;

void ScreenshotUtility::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("screenshotPath", screenshotPath);
    f.Method("TakeScreenshot", this, &ScreenshotUtility::TakeScreenshot);
}

engine::Routine ScreenshotUtility::Take() {
    co_await engine::EndOfFrame();
    const glm::ivec2 size = engine::Window::Size();
    const std::string time = NbGameManager::GetUtcNow().ToLocal().Format("%Y-%m-%d_%H-%M-%S");
    lastScreenshotPath = fmt::format("{}/screen_{}x{}_{}.png", screenshotPath, size.x, size.y, time);
    engine::Window::SavePicture(lastScreenshotPath);
    imageSaved(lastScreenshotPath);
}
