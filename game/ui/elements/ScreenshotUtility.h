#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

/// Saves a screenshot: `on.click="ScreenshotUtility.TakeScreenshot"`.
class ScreenshotUtility : public engine::Component {
public:
    enum class ImageType { PNG, JPG };

    ImageType imageType = ImageType::JPG;
    std::string screenshotPath; ///< The folder for screenshots.
    std::string lastScreenshotPath;
    engine::Event<const std::string& /*path*/> imageSaved;

    void TakeScreenshot() { StartRoutine(Take()); }
    void Describe(engine::Fields& f) override;

private:
    engine::Routine Take();
};
