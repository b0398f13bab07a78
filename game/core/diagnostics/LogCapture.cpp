#include "game/core/diagnostics/LogCapture.h"

#include "engine/core/Log.h"
#include "game/core/diagnostics/FirebaseLog.h"

using engine::Log::Kind;

void LogCapture::Begin() {
    // If a crash report fails, that is logged too. This flag keeps that log line from causing another report.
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
