#include "game/core/diagnostics/LogCapture.h"

#include "engine/core/Log.h"
#include "game/core/diagnostics/FirebaseLog.h"

using engine::Log::Kind;

void LogCapture::Begin() {
    static bool capturing = false; // a crash report that fails writes to the log again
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
