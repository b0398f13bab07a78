#include "game/core/diagnostics/LogCapture.h"

#include "engine/core/Log.h"
#include "game/core/diagnostics/FirebaseLog.h"

using engine::Log::Kind;

void LogCapture::Begin() {
    // If a line can't be passed on, that is logged, too. This flag keeps the new line from being passed on.
    static bool capturing = false;
    static const int listener =
        engine::Log::ListenOnMainThread([](Kind kind, const std::string& text, const std::string& trace) {
            if (capturing) return;
            capturing = true;
            const char* mark = kind == Kind::Info ? "" : kind == Kind::Warning ? "[W] " : "[E] ";
            FirebaseLog::CrashlyticsLog(fmt::format("{}{}\n{}", mark, text, trace));
            capturing = false;
        });
    (void)listener;
}
