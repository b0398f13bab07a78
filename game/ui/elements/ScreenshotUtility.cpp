#include "game/ui/elements/ScreenshotUtility.h"

#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"

static const engine::Registered<ScreenshotUtility> registeredScreenshotUtility;

void ScreenshotUtility::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("screenshotPath", screenshotPath)("imageType", imageType);
    f.Method("TakeScreenshot", this, &ScreenshotUtility::TakeScreenshot);
}

engine::Routine ScreenshotUtility::Take() {
    co_await engine::EndOfFrame();
    const glm::ivec2 size = engine::Window::Size();
    const std::string time = NbGameManager::GetUtcNow().ToLocal().Format("%Y-%m-%d_%H-%M-%S");
    const bool isJpg = imageType == ImageType::JPG;
    lastScreenshotPath =
        fmt::format("{}/screen_{}x{}_{}.{}", screenshotPath, size.x, size.y, time, isJpg ? "jpg" : "png");
    if (isJpg) engine::Window::ReadPixels().SaveJpg(lastScreenshotPath);
    else engine::Window::SavePicture(lastScreenshotPath);
    imageSaved(lastScreenshotPath);
}
